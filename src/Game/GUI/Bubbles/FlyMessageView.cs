using System.Numerics;

namespace VazuZududuv;

/// <summary>A short text that rises from an object and fades. An object has one at a time.</summary>
public class FlyMessageView : OwnedBubble<FlyMessageView>
{
    const float ReadingSeconds = 2;

    /// <summary>A name is read at a glance.</summary>
    public const float NameSeconds = 1;
    const float StartHeight = 0.15f;
    const float RiseSpeed = 0.225f;

    [Field] Label _messageText = null!;

    ITarget? _anchor;
    Vector2 _pos;
    float _time;

    /// <returns>False while the object's last message is still there.</returns>
    public static bool ShowOver(Entity entity, string message, float seconds = ReadingSeconds)
    {
        if (entity.Has<FlyMessageView>())
            return false;
        var view = Pool.GetInstance(Game.Gui!.FlyMessageView, GameBehaviour.GuiContainer);
        view.Init(entity, message, seconds);
        entity.Add(view);
        return true;
    }

    void Init(Entity entity, string message, float seconds)
    {
        FadeIn(entity);
        _canvas.BlocksRaycasts = false;
        HideAfter(seconds);
        (_messageText.Text, _time, _anchor) = (message, 0, null);
        if (!entity.Match(out PrefabView view, out Size size))
            return;
        var middle = Game.FieldView!.MiddleOf(size);
        (_anchor, _pos) = (new TargetTransform(view.Object), middle with { Y = Math.Max(2 * middle.Y, HeightOfFigure(view)) });
        OnUpdate();
    }

    /// <summary>People and animals are taller than their cell is deep, and words at its far corner would lie on their heads.</summary>
    static float HeightOfFigure(PrefabView view) =>
        view.Object.GetInChildren<ViewWithWeightAnimations>()?.Object.GetInChildren<Collider>() is { } figure ? figure.Bounds.Top - view.Object.Position.Y : 0;

    protected override void OnUpdate()
    {
        if (_anchor != null)
            _target.SetTarget(_anchor, new Vector3(_pos.X, _pos.Y + StartHeight + RiseSpeed * _time, 0));
        _time += Time.Delta;
        _target.Lift = HeightToClearPrice();
    }

    /// <summary>What is in the way shows its price at once, and the words that say so must not lie under that.</summary>
    float HeightToClearPrice()
    {
        var (lift, middle, foot) = (0f, Object.LocalPosition.X, Object.LocalPosition.Y - _target.Lift);
        foreach (var (_, bubble) in Game.CurrentWorld.Group<Select>().Enumerate<ObstacleBubble>())
        {
            var paper = bubble.Paper.WorldRect.Transform(Object.Parent!.WorldToLocalMatrix);
            if (Math.Abs(paper.Center.X - middle) < (paper.Width + _messageText.NaturalSize.X) / 2 && foot + Object.Gui!.Size.Y > paper.Y)
                lift = Math.Max(lift, paper.Top - foot);
        }
        return lift;
    }
}
