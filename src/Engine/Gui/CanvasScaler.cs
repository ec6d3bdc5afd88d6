using System.Numerics;

namespace Engine;

/// <summary>
/// Holds a canvas in front of its camera and fits it to the window: the interface is drawn for the design size, shrinks
/// with smaller windows and grows a little with larger ones. Whatever shape the window has, the canvas fills it.
/// </summary>
public sealed class CanvasScaler : Behaviour, IGuiBehaviour
{
    const float Largest = 1.3f;

    static readonly List<CanvasScaler> _running = [];

    /// <summary>Leaves the canvas where and as it is.</summary>
    [Field] public bool IgnoreScale { get; set; }

    /// <summary>Window pixels for one unit of the canvas.</summary>
    public static float ScaleFactor
    {
        get
        {
            var (x, y) = (Screen.Width / Screen.DesignSize.X, Screen.Height / Screen.DesignSize.Y);
            if (x < 1 || y < 1)
                return Math.Min(x, Math.Min(y, 1));
            return x > 1 && y > 1 ? Math.Min(x, Math.Min(y, Largest)) : 1;
        }
    }

    /// <summary>Before the end-of-frame callbacks and before each picture.</summary>
    internal static void ApplyAll()
    {
        foreach (var scaler in _running)
            scaler.Apply();
    }

    protected override void OnEnabled()
    {
        _running.Add(this);
        Apply();
    }

    protected override void OnDisabled() => _running.Remove(this);

    void Apply()
    {
        if (IgnoreScale || Object.Scope.Camera is not { IsDestroyed: false } camera)
            return;
        var factor = ScaleFactor;
        Object.Gui!.SetSize(new Vector2(Screen.Width, Screen.Height) / factor);
        Object.LocalScale = new Vector3(factor * 2 * camera.Size / Screen.Height);
        Object.Position = new Vector3(camera.Object.Position.XY(), Object.Position.Z);
    }
}
