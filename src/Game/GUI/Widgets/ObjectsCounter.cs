/*
 * Polls a counting function every frame and touches the label and the alpha only when the result
 * differs from the count last shown. Init sets the function and must come after OnCreated, since
 * it already uses the canvas group. Apart from the count, an endless tween can make the badge
 * swell and tilt while it is enabled.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A badge on a button. It counts anew every frame and is invisible at 0.</summary>
public sealed class ObjectsCounter : Behaviour, IGuiBehaviour
{
    [Field] Label? text;

    /// <summary>Without it the badge shows "!".</summary>
    [Field] bool _showCount = true;
    [Field] bool _showAnimation;
    [Field] int _playerLevelRequired;

    CanvasGroup canvas = null!;
    int countInstance;
    Func<int>? counterFunc;
    Func<int, string>? textFunc;
    Tween? _highlightSequence;

    public bool IsVisible => countInstance != 0;

    protected override void OnCreated()
    {
        canvas = Object.GetOrAdd<CanvasGroup>();
        // The badge must not take taps meant for the button.
        canvas.BlocksRaycasts = false;
        canvas.Alpha = 0;
    }

    /// <param name="textFunc">Asked only when the count has changed.</param>
    public void Init(Func<int> counterFunc, Func<int, string>? textFunc = null)
    {
        (this.counterFunc, this.textFunc) = (counterFunc, textFunc);
        // Forgets the old count, so a new textFunc is asked even if the new count equals the old
        // one.
        Refresh(0);
        UpdateCounter();
    }

    public void InitExclamation(Func<int> counterFunc)
    {
        _showCount = false;
        Init(counterFunc);
    }

    /// <summary>Counts the entities of that world that pass the filter.</summary>
    public void Init<T>(Func<Flow.World> getWorld, Func<int, string>? textFunc = null) where T : IFilter =>
        Init(() => getWorld().Group<T>().GetCount(), textFunc);

    protected override void OnFrame() => UpdateCounter();

    public void UpdateCounter()
    {
        // Below the required level the counter isn't even called, and the badge stays as it was.
        if (counterFunc != null && Game.PlayerProfile.GetPlayerLevel() >= _playerLevelRequired && counterFunc() is var count && count != countInstance)
            Refresh(count);
    }

    void Refresh(int count)
    {
        countInstance = count;
        canvas.Alpha = IsVisible ? 1 : 0;
        // The "!" wins over textFunc, and a null from textFunc falls back to the number.
        if (IsVisible)
            text?.Text = !_showCount ? "!" : textFunc?.Invoke(count) ?? Strings.Number(count);
    }

    protected override void OnEnabled()
    {
        if (!_showAnimation)
            return;
        // The last run may have been stopped halfway through a pulse.
        Object.LocalScale = Vector3.One;
        Object.LocalAngle = 0;
        _highlightSequence = TweenSequence.Start(this)
            .Pause(4)
            .Append(Object.ScaleTo(1.3f, 0.4f).Ease(EaseKind.SineOut))
            .Join(Object.TurnTo(-15, 0.35f).Ease(EaseKind.CubicInOut).Loops(2, LoopMode.BackAndForth).Delay(0.2f))
            .Append(Object.ScaleTo(1, 0.4f).Ease(EaseKind.SineOut))
            .Loops(-1);
    }

    /// <summary>
    /// The sequence never ends by itself, and OnEnabled would start another beside it.
    /// </summary>
    protected override void OnDisabled() => _highlightSequence?.Stop();
}
