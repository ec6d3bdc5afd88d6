namespace VazuZududuv;

/// <summary>The player's mark on the chart.</summary>
public sealed class MapPlayerGui : Behaviour, IGuiBehaviour
{
    public CanvasTarget Target { get; set; } = null!;

    protected override void OnCreated() => Target = Object.GetOrAdd<CanvasTarget>();
}
