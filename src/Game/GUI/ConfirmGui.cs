using System.Numerics;
using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The buttons over an object that is being placed. They follow it.</summary>
public class ConfirmGui : Behaviour, IViewComponent
{
    /// <summary>How far the buttons stand over the object's front corner.</summary>
    const float Height = 2.4f;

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

    /// <summary>The object sways, the buttons don't.</summary>
    void Follow()
    {
        if (_entity.Match(out Move move) && Game.FieldView is { } field)
            Object.Position = new Vector3(field.FieldToWorldPosition(move.Position) + new Vector2(0, Height), Object.Position.Z);
    }

    void OnApplyClick() => Game.FieldView?.EndMove();

    void OnCancelClick() => Game.FieldView?.CancelMove();
}
