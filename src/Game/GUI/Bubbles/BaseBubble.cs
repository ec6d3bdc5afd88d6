/*
 * Hangs a bubble over an entity, with a name and a countdown where those labels exist. BaseShow
 * sets it up, then OnFrame keeps the time current and runs the OnUpdate hook. Closing goes through
 * the inherited Hide, which fades it into the pool.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A bubble that may show its object's name and countdown.</summary>
public class BaseBubble : AnchoredBubble, IFieldGuiScaler
{
    [Field] protected SceneObject? _scaleTransform;
    [Field] protected Label? _timerText;
    [Field] protected Label? _nameText;

    TimeText _remain;

    public float Scale => (_scaleTransform ?? Object).LocalScale.X;

    public void BaseShow(Entity entity, Vector3 offset = default)
    {
        // Has to precede SetAutoCLosing, because it clears the pending disposables and would
        // cancel a closing already scheduled.
        FadeIn(entity);
        _remain = default;
        if (_nameText != null)
            SetName(Strings.Name(entity));
        if (entity.Has<GardenFieldSession>())
            SetAutoCLosing();
        SetPosition(offset);
        ShowRemainingTime();
    }

    public void SetAutoCLosing() => HideAfter(AutoCloseSeconds);

    public void SetName(string text) => _nameText?.Text = text;

    public virtual void UpdateScale(float scale) => Object.LocalScale = new Vector3(scale);

    protected override void OnFrame()
    {
        // Without a Timer the bubble stays up, unless its entity carries a haste or timer bubble.
        if (Entity.Has<Timer>())
            ShowRemainingTime();
        else if (Entity.Has<HasteBubble>() || Entity.Has<TimerBubble>())
            Hide();
        OnUpdate();
    }

    void ShowRemainingTime()
    {
        if (_timerText != null && Entity.Match(out Timer timer))
            _remain.Show(_timerText, timer.Remain);
    }

    protected virtual void OnUpdate() { }
}
