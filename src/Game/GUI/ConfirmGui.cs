using System.Numerics;

namespace VazuZududuv;

// Not built yet.
/// <summary>The buttons over an object that is being placed. They follow it.</summary>
public class ConfirmGui : Behaviour, IViewComponent
{
    /// <summary>How far the buttons stand over the object.</summary>
    const float Gap = 0.7f;

    const float RefusedAlpha = 0.5f;

    [Field] CanvasGroup _apply = null!;

    Entity _entity;

    /// <summary>A building, a decoration or a bomb is being placed.</summary>
    public static bool IsMovingEntityWindow { get; private set; }

    public void Show(Entity entity)
    {
        _entity = entity;
        IsMovingEntityWindow = entity.Has<BuildingBalance>() || entity.Has<DecorBalance>() || entity.Has<BombWithCost>();
        Follow();
    }

    public void Close()
    {
        IsMovingEntityWindow = false;
        Pool.RecycleInstance(this);
    }

    protected override void OnFrameEnd()
    {
        // The field takes the buttons off an object that it puts down.
        if (_entity.Has<ConfirmGui>())
            Follow();
        else
            Close();
    }

    /// <summary>The object sways, the buttons don't. Where it can't stand, one of them is pale.</summary>
    void Follow()
    {
        if (!_entity.Match(out Move move, out Size size) || Game.FieldView is not { } field)
            return;
        var place = field.FieldToWorldPosition(move.Position);
        var (left, right, back) = (field.FieldToWorldPosition(new Vector2(0, size.y)), field.FieldToWorldPosition(new Vector2(size.x, 0)), field.FieldToWorldPosition(new Vector2(size.x, size.y)));
        var height = _entity.Match(out PrefabView view) && view.Object.GetInChildren<Collider>() is { } shape ? shape.Bounds.Top - view.Object.Position.Y : 0;
        Object.Position = new Vector3(place + new Vector2((left.X + right.X) / 2, MathF.Max(back.Y, height) + Gap), Object.Position.Z);
        _apply.Alpha = field.CanAddMovingEntity() ? 1 : RefusedAlpha;
    }

    void OnApplyClick()
    {
        if (Game.FieldView is { } field && !field.EndMove())
            Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
    }

    void OnCancelClick() => Game.FieldView?.CancelMove();

    public static void Forget() => IsMovingEntityWindow = false;
}
