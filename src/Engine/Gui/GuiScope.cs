namespace Engine;

/// <summary>A behaviour that everything below it draws under.</summary>
public interface IGuiScope : IGuiBehaviour;

/// <summary>What an object inherits from the interface above it. Objects that inherit the same share one.</summary>
sealed record GuiScope(Canvas? Canvas, CanvasGroup? Group, RectMask? Mask)
{
    static readonly GuiScope _none = new(null, null, null);

    public static GuiScope Of(SceneObject item)
    {
        var scope = item.Parent?.Scope ?? _none;
        foreach (var behaviour in item.Behaviours)
            scope = behaviour switch
            {
                Canvas canvas when canvas.OverrideSorting || scope.Canvas == null => scope with { Canvas = canvas },
                CanvasGroup group => scope with { Group = group },
                RectMask mask => scope with { Mask = mask },
                _ => scope,
            };
        return scope;
    }
}
