/*
 * Plays the opening of the Flask in stages: a wait, the rattling, the cup flying off while the
 * reward appears, and last the button that closes the window. Open stores the reward before it
 * queues the window, and OnOpen starts the show through Restart. The stages are driven partly by
 * timers in _rewardSequence and partly by the end of a tween, so Restart has to stop both before
 * it resets the widgets.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The Flask is opened. The player has its energy already; the counter gets it when the window closes, in whatever way.</summary>
public class PiggyBankRewardWindow : WindowBehaviour
{
    /// <summary>Seconds until the Flask begins to rattle.</summary>
    const float PiggyDelay = 1;
    const int Shakes = 10;

    [Field] Image _raysImage = null!;
    [Field] CanvasGroup _rewardImage = null!;
    [Field] Label _rewardAmount = null!;
    [Field] CanvasGroup _continueCanvasGroup = null!;
    [Field] Button _continueButton = null!;
    [Field] SceneObject _flask = null!;
    [Field] SceneObject _cup = null!;

    /// <summary>Where the cup lands.</summary>
    [Field] Vector2 _cupAside;
    [Field] SoundSettings _rattleSound;
    [Field] SoundSettings _openSound;
    [Field] float _ribbonShowDuration = 1;
    [Field] float _rayShowDuration = 0.3f;
    [Field] float _rayShowScale = 1.2f;
    [Field] float _iconShowScale = 1.3f;
    [Field] float _rewardSequenceDelay = 1.55f;

    /// <summary>
    /// Holds the pending timers of the current show, so that Restart can cancel them together.
    /// </summary>
    readonly CompositeDisposable _rewardSequence = new();
    IReadOnlyDictionary<Guid, int> _reward = null!;
    Vector2 _cupOnTop;

    public static void Open(IReadOnlyDictionary<Guid, int> reward)
    {
        var window = SingletonWindowBehaviour.GetInstance<PiggyBankRewardWindow>();
        window._reward = reward;
        window.Enqueue(WindowPriority.Low);
    }

    protected override void OnCreated()
    {
        _continueButton.Init(Close, addDefaultSound: true);
        // Read once, before a show has moved the cup, because Initialize puts it back here.
        _cupOnTop = _cup.Gui!.AnchoredPosition;
        Own(_rewardSequence);
    }

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        Restart();
    }

    /// <summary>Shows the opening from its beginning.</summary>
    public void Restart()
    {
        // Clear cancels the waiting calls but leaves the collection usable. After Dispose, calls
        // added later would be cancelled at once.
        _rewardSequence.Clear();
        // The window itself is in the list because the cup's flight runs on it. Images and their
        // objects are listed separately, since fades run on the one and scaling on the other.
        foreach (var moving in (Living[])[this, _flask, _cup, _raysImage, _raysImage.Object, _rewardImage, _rewardImage.Object, _continueCanvasGroup])
            Tween.StopAll(moving);
        Initialize();
        _rewardSequence.Add(Game.CallAfterSecondsOld(PiggyDelay, Rattle));
        // Both delays count from now: with the default values the rattle starts after 1 second and
        // the reward after 2.55.
        _rewardSequence.Add(Game.CallAfterSecondsOld(PiggyDelay + _rewardSequenceDelay, ShowReward));
    }

    void Initialize()
    {
        // Only the first amount is written, or 0 for an empty reward, while OnClosing lets all
        // entries fly.
        _rewardAmount.Text = Strings.Number(_reward.Values.FirstOrDefault());
        (_rewardImage.Alpha, _continueCanvasGroup.Alpha, _raysImage.Color) = (0, 0, _raysImage.Color.WithAlpha(0));
        (_flask.LocalAngle, _cup.LocalAngle, _cup.Gui!.AnchoredPosition) = (0, 0, _cupOnTop);
        _rewardImage.Object.LocalScale = _raysImage.Object.LocalScale = Vector3.One;
        _continueButton.Object.Active = false;
    }

    void Rattle()
    {
        _rattleSound.Play();
        _flask.LocalAngle = -4;
        // One swing takes 1.55 / 11, about 0.14 seconds by default, so ten end after about 1.41
        // and the Flask stands upright before ShowReward. It is set upright by hand because an
        // even number of swings ends back at -4.
        _flask.TurnTo(4, _rewardSequenceDelay / (Shakes + 1)).Ease(EaseKind.SineInOut).Loops(Shakes, LoopMode.BackAndForth).WhenDone(() => _flask.LocalAngle = 0);
    }

    void ShowReward()
    {
        _openSound.Play();
        var cup = _cup.Gui!;
        // Each axis has its own tween so that each can have its own ease, which bends the path.
        // The setters start from the current position, so neither undoes the other's part.
        this.To(() => cup.AnchoredPosition.X, x => cup.AnchoredPosition = cup.AnchoredPosition with { X = x }, _cupAside.X, 0.6f).Ease(EaseKind.Linear);
        this.To(() => cup.AnchoredPosition.Y, y => cup.AnchoredPosition = cup.AnchoredPosition with { Y = y }, _cupAside.Y, 0.6f).Ease(new Engine.Ease(EaseKind.BackIn, Amplitude: 4));
        _cup.TurnTo(180, 0.6f);

        _raysImage.FadeTo(1, _rayShowDuration).Ease(EaseKind.Linear);
        _raysImage.Object.ScaleTo(_rayShowScale, _rayShowDuration).Ease(EaseKind.SineOut).Loops(2, LoopMode.BackAndForth);
        _rewardImage.FadeTo(1, _rayShowDuration).Delay(0.2f).Ease(EaseKind.SineOut);
        // Two loops go up and back to the starting scale, and only then does the button come.
        _rewardImage.Object.ScaleTo(_iconShowScale, _rayShowDuration).Ease(EaseKind.SineInOut).Loops(2, LoopMode.BackAndForth).WhenDone(ShowButton);
    }

    void ShowButton()
    {
        _continueButton.Object.Active = true;
        _continueCanvasGroup.FadeTo(1, _ribbonShowDuration).Delay(0.5f).Ease(EaseKind.SineOut);
        // Pulses without end, until the tweens are stopped.
        _raysImage.FadeTo(0.7f, 0.75f).Ease(EaseKind.Linear).Loops(-1, LoopMode.BackAndForth);
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        foreach (var (resource, count) in _reward)
            Game.Gui?.DropProfit.Fly(_rewardImage.Object.Position, resource, count);
    }
}
