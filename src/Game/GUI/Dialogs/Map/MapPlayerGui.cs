namespace VazuZududuv;

/// <summary>The player's boat on the chart, on its way to the island of the story.</summary>
public sealed class MapPlayerGui : Behaviour, IGuiBehaviour
{
    public CanvasTarget Target { get; set; } = null!;

    protected override void OnCreated() => Target = Object.GetOrAdd<CanvasTarget>();
}
