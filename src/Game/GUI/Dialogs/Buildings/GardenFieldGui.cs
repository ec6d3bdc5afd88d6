using System.Numerics;

namespace VazuZududuv;

/// <summary>The seeds for an empty bed, or the sickle for a ripe one. Either is dragged across as many beds as the player likes.</summary>
public class GardenFieldGui : WindowBehaviour, IFieldGui
{
    /// <summary>The share of the screen in which the middle of a bed has to lie, so that it can be seen between the advice and the seeds.</summary>
    static readonly Rect RoomForBed = new(0.08f, 0.29f, 0.84f, 0.29f);

    [Field] Label _buildingName = null!;
    [Field] Cloth _cloth = null!;
    [Field] SceneObject _items = null!;
    [Field] GardenFieldItem _collector = null!;

    /// <summary>Says what to do, while no seed is pressed.</summary>
    [Field] Label _advice = null!;

    /// <summary>Says that the crop still grows.</summary>
    [Field] SceneObject _deal = null!;
    [Field] SceneObject _recipeTransform = null!;
    [Field] Label _recipeName = null!;
    [Field] Label _recipeTimer = null!;
    [Field] Vector2 _cameraOffset = new(0, 0.75f);

    /// <summary>Lies on the bed.</summary>
    [Field] CanvasTarget _target = null!;

    readonly List<GardenFieldItem> _gardenItems = [];
    readonly TutorialHand _hand = new();
    Entity _entity;
    bool _wasOpened, _isFakeHidden, _needSave;

    public override bool NeedBlur => false;

    /// <summary>Unlike Escape, a tap on the field closes it in a lesson, too.</summary>
    protected override bool CloseOnTap => true;

    protected override void OnCreated()
    {
        _items.GetAllInChildren(_gardenItems, includeInactive: true);
        _gardenItems.Remove(_collector);
    }

    public void Show(Entity entity)
    {
        _entity = entity;
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        _wasOpened = true;
        CloseOnEscape = Game.Tutorial?.IsTutorialActive() != true;
        FieldPanel.OnOpen(this);
        _buildingName.Text = Strings.Name(_entity);
        var (isSown, isBusy) = (_entity.Has<GardenFieldSession>(), _entity.Has<Timer>());
        (_items.Active, _deal.Active) = (!isBusy, isBusy);
        _advice.Text = Strings.Get(isSown ? "gui/garden/harvest" : "gui/garden/sow");
        HideRecipe();

        _collector.Object.Active = isSown;
        _collector.Initialize(_entity);
        _collector.InitializeGui(this);
        SetActiveSeeds(!isSown);
        _cloth.RebuildLayout();

        if (_entity.Match(out Position position, out Size size))
        {
            var bed = Game.FieldView!.MiddleOf(position, size);
            _target.SetTarget(new TargetVector3Position(new Vector3(bed, 0)));
            // Whoever drags a seed on to the next bed knows already where that lies.
            Game.Camera!.Stop();
            if (!Game.Camera.Shows(bed, RoomForBed))
                Game.Camera.MoveTo(new Vector3(bed + _cameraOffset, 0), Animation.DefaultDuration, null);
        }
        StartTutorial();
    }

    /// <summary>Lays out a seed for each of the bed's crops, or none.</summary>
    public void SetActiveSeeds(bool isActive)
    {
        var crops = isActive && _entity.Match(out BuildingBalance balance) ? ProductionWindow.SortByLevel(balance.ProductionItems) : [];
        foreach (var (index, seed) in _gardenItems.Index())
            if (seed.Object.Active = index < crops.Count)
                seed.Initialize(_entity, crops[index], this);
    }

    public void StartTutorial()
    {
        if (Game.Tutorial?.IsTutorialActiveStarted() == false)
            _hand.Begin((_collector.Object.Active ? _collector : _gardenItems[0]).Object, _target.Object);
    }

    public void HideTutorial() => _hand.End();

    public void ShowRecipe(ResourceDescription crop)
    {
        _recipeName.Text = Strings.Name(crop.AssetGuid);
        _recipeTimer.Text = Strings.Time(TimeSpan.FromSeconds(crop.Time), shortMode: false);
        (_recipeTransform.Active, _advice.Object.Active) = (true, false);
    }

    public void HideRecipe() => (_recipeTransform.Active, _advice.Object.Active) = (false, !_deal.Active);

    /// <summary>Clears the view for a drag: of the panel only what is in the hand stays.</summary>
    public void FakeHide()
    {
        if (_isFakeHidden)
            return;
        _isFakeHidden = true;
        foreach (var part in Object.Children)
            if (part.Get<GardenFieldItem>() == null)
                part.GetOrAdd<CanvasGroup>().FadeTo(0);
        Game.FieldView!.Gui!.ShowVignette(false);
        Game.FieldView.Gui.Show();
    }

    /// <summary>Something was sown or harvested.</summary>
    public void ActionOccurred() => _needSave = true;

    public void Hide() => FieldPanel.Hide(this, _wasOpened);

    protected override void OnClosing()
    {
        HideTutorial();
        // The window manager is about to show the buttons that it hid, and they count every call.
        if (_isFakeHidden)
            Game.FieldView!.Gui!.Hide(includeResource: false);
        FieldPanel.OnClosing(_entity);
        if (_needSave)
            Game.Save();
    }
}
