using System.Numerics;
using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The buttons over an object that is being placed. They follow it.</summary>
public class ConfirmGui : Behaviour, IViewComponent
{
    /// <summary>How far the buttons stand over the object's front corner.</summary>
    const float Height = 2.4f;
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
        if (!_entity.Match(out Move move) || Game.FieldView is not { } field)
            return;
        Object.Position = new Vector3(field.FieldToWorldPosition(move.Position) + new Vector2(0, Height), Object.Position.Z);
        _apply.Alpha = field.CanAddMovingEntity() ? 1 : RefusedAlpha;
    }

    void OnApplyClick()
    {
        if (Game.FieldView is { } field && !field.EndMove())
            Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
    }

    void OnCancelClick() => Game.FieldView?.CancelMove();
}
