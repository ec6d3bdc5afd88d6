/*
 * Runs the roulette against an obstacle: OnSpinButton asks Roulette for a spin, whose sector is
 * settled before the wheel turns, and the wheel reports back to ApplyDamage when it rests. That
 * shows the new points and fills the bar, after which WaitOrFinish either frees the button or
 * starts the farewell that ends in Skip. _state and the obstacle's points together decide whether
 * a spin is allowed. Open must find a description, or OnOpen does nothing.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Wears an obstacle down spin by spin. The obstacle has the points at once; the window shows them when the wheel rests.</summary>
public class RouletteWindow : WindowBehaviour
{
    /// <summary>
    /// Spinning lasts from an accepted spin until the wheel rests, ApplyDamage until the bar has
    /// filled; a new spin can start only in Wait.
    /// </summary>
    public enum State { Wait, Spinning, ApplyDamage }

    const float FillSeconds = 1;
    const float RestSeconds = 2;
    const float FarewellSeconds = 1.5f;

    [Field] RouletteWheel _wheel = null!;
    [Field] Button _spin = null!;
    [Field] Breathe _buttonAnimator = null!;
    [Field] EntityImage _resourceIcon = null!;
    [Field] Label _spinCost = null!;
    [Field] EntityImage _opponent = null!;
    [Field] Label _line = null!;
    [Field] Image _progressBar = null!;
    [Field] Label _collectedPoints = null!;
    [Field] Label _totalPoints = null!;

    /// <summary>They light up one by one as the points grow.</summary>
    [Field] List<SceneObject> _letters = [];
    [Field] SoundSettings soundStart;
    [Field] SoundSettings soundEnd;
    [Field] SoundSettings soundFinal;

    Entity _obstacleEntity;
    RouletteDescription? _description;
    State _state;
    /// <summary>
    /// The amount the button was last painted for; OnFrame repaints when the amount held differs.
    /// It starts at -1, so an amount of 0 counts as a change too.
    /// </summary>
    int _shownHeld = -1;

    public bool CanSpin => IsOpen && _description != null && _state == State.Wait && !IsBeaten;

    /// <summary>
    /// Reads the obstacle itself, so it turns true as soon as the winning spin is accepted, while
    /// the wheel is still turning.
    /// </summary>
    bool IsBeaten => _description != null && Roulette.PointsOf(_obstacleEntity) >= _description.RemoveCost;
    bool CostsEnergy => _description?.SpinResource == Game.Settings.Resources.Energy;

    protected override void OnCreated() => _spin.Init(OnSpinButton, addDefaultSound: false);

    public void Open(Entity obstacle)
    {
        _obstacleEntity = obstacle;
        if (obstacle.Match(out RemoveByRoulette roulette))
            _description = Game.BalanceManager.RouletteBalance.GetDescription(roulette.BalanceName);
        Enqueue(WindowPriority.Low);
    }

    public void Hide() => Close();

    protected override void OnOpen()
    {
        if (_description == null)
            return;
        if (!IsBeaten)
            Resource.AddMissing(_obstacleEntity, _description.SpinResource, _description.SpinCost, findPath: true, []);
        HealthBubble.TakeOff(_obstacleEntity);
        var counters = Game.FieldView!.Gui!.Resources;
        if (CostsEnergy)
            counters.ShowOnlyEnergyPanel();
        else
            counters.Hide();

        _opponent.Init(_obstacleEntity);
        _resourceIcon.Init(_description.SpinResource);
        _totalPoints.Text = "/" + Strings.Number(_description.RemoveCost);
        _progressBar.FillAmount = ShowPoints(_description);
        _wheel.Show(_description.PointInSectors);
        _wheel.StartEndlessRotate();
        // Also covers an obstacle that is already beaten on opening: the farewell then starts at
        // once.
        WaitOrFinish();
    }

    /// <summary>Gives their share of what is needed.</summary>
    float ShowPoints(RouletteDescription description)
    {
        var points = Roulette.PointsOf(_obstacleEntity);
        _collectedPoints.Text = Strings.Number(points);
        // Integer division rounds down: 35 of 100 points with 10 letters light 3. Letters already
        // lit are skipped, so that only the new ones pop.
        foreach (var letter in _letters.Take(points * _letters.Count / description.RemoveCost).Where(static letter => !letter.Active))
        {
            letter.Active = true;
            Motion.Pop([letter.GetOrAdd<CanvasGroup>()]);
        }
        // The cast comes before the division; between integers, any share below 1 would become 0.
        return (float)points / description.RemoveCost;
    }

    /// <summary>Energy comes back while the window is open.</summary>
    protected override void OnFrame()
    {
        if (IsOpen && _description != null && _shownHeld != Resource.GetValue(_description.SpinResource))
            UpdateSpinButton();
    }

    void UpdateSpinButton()
    {
        var (cost, sprites) = (_description!.SpinCost, Game.Settings.Sprites);
        _shownHeld = Resource.GetValue(_description.SpinResource);
        _spin.Interactable = CanSpin;
        // Gray means no spin is possible now, green that it can be paid for, orange that it is
        // allowed but the resource falls short; a tap on orange still goes through TrySpin.
        _spin.Object.Get<Image>()!.Sprite = !CanSpin ? sprites.GrayButton : _shownHeld >= cost ? sprites.GreenButton : sprites.OrangeButton;
        _buttonAnimator.Enabled = CanSpin && _shownHeld >= cost;
        _spinCost.Text = CostsEnergy ? Strings.Number(cost) : $"{Strings.Number(cost)}/{Strings.Number(_shownHeld)}";
    }

    // ---- a spin

    public void OnSpinButton()
    {
        if (!CanSpin)
            return;
        if (!Roulette.TrySpin(_obstacleEntity, _description!, out var sector))
        {
            OfferMissing(_description!);
            return;
        }
        _state = State.Spinning;
        _line.Text = Strings.Get("gui/wheel/spinning");
        soundStart.Play();
        // Must follow the change of _state, because CanSpin reads it to gray the button.
        UpdateSpinButton();
        _wheel.Spin(sector, ApplyDamage);
    }

    void OfferMissing(RouletteDescription description)
    {
        // For energy this window gives way to the purchase dialog. For other resources it stays
        // open and hands over OnSpinButton, which checks CanSpin again whenever it is called.
        if (CostsEnergy)
        {
            Close();
            SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        }
        else
            SingletonWindowBehaviour.GetInstance<NoResourcesDialog>().Open(
                "roulette", new Dictionary<Guid, int> { [description.SpinResource] = description.SpinCost }, OnSpinButton, null, removeOnBuy: false);
    }

    void ApplyDamage(RouletteSector? sector)
    {
        // The wheel's tween can end after the window has closed. Nothing is lost, as the points
        // already belong to the obstacle.
        if (!IsOpen)
            return;
        _state = State.ApplyDamage;
        sector?.Highlight();
        _line.Text = sector == null ? "" : Strings.Get(sector.Line);
        soundEnd.Play();
        Motion.Refuse(_opponent.Object);
        _progressBar.FillTo(ShowPoints(_description!), FillSeconds).WhenDone(WaitOrFinish);
        // The bar takes 1 second and this delay 2, so the state is normally Wait again by now.
        // CanSpin keeps the idle turn from stopping a spin begun in between, and leaves the wheel
        // still for a beaten obstacle.
        Own(Game.CallAfterSecondsOld(RestSeconds, () =>
        {
            if (CanSpin)
                _wheel.StartEndlessRotate();
        }));
    }

    void WaitOrFinish()
    {
        _state = State.Wait;
        UpdateSpinButton();
        // With points still missing, the window just waits for the next spin.
        if (!IsOpen || !IsBeaten)
            return;
        _line.Text = Strings.Get("gui/wheel/convinced");
        soundFinal.Play();
        _opponent.Object.ScaleTo(new Vector3(1.2f, 0.15f, 1), FarewellSeconds).Ease(EaseKind.QuadIn);
        Own(Game.CallAfterSecondsOld(FarewellSeconds, Skip));
    }

    /// <summary>The obstacle gives in, whatever its points.</summary>
    public void Skip()
    {
        Roulette.RemoveObstacle(_obstacleEntity);
        Close();
    }

    protected override void OnClosing()
    {
        _obstacleEntity.Remove<Select>();
        // Closing early, during the last spin or the farewell, must not leave a beaten obstacle
        // standing.
        if (IsBeaten)
            Roulette.RemoveObstacle(_obstacleEntity);
        // Undoes either choice of OnOpen, the energy panel alone or no counters at all.
        var counters = Game.FieldView!.Gui!.Resources;
        counters.ShowPanels();
        counters.Show();
    }
}
