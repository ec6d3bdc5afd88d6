namespace Engine;

/// <summary>A behaviour that everything below it draws under.</summary>
public interface IGuiScope : IGuiBehaviour;

/// <summary>What an object inherits from the interface above it. Objects that inherit the same share one.</summary>
sealed record GuiScope(Canvas? Canvas, Camera? OwnCamera, CanvasGroup? Group, RectMask? Mask)
{
    static readonly GuiScope _none = new(null, null, null, null);

    /// <summary>The camera that shows the interface here.</summary>
    public Camera? Camera => OwnCamera.Exists() ? OwnCamera : Camera.Main;


    public static GuiScope Of(SceneObject item)
    {
        var scope = item.Parent?.Scope ?? _none;
        foreach (var behaviour in item.Behaviours)
            scope = behaviour switch
            {
                Canvas canvas when scope.Canvas == null => scope with { Canvas = canvas, OwnCamera = canvas.Camera },
                Canvas { OverrideSorting: true } canvas => scope with { Canvas = canvas },
                CanvasGroup group => scope with { Group = group },
                RectMask mask => scope with { Mask = mask },
                _ => scope,
            };
        return scope;
    }
}
