namespace VazuZududuv;

// Places for readouts that the game doesn't show: each switches its object off.

public sealed class Fps : Behaviour
{
    protected override void OnCreated() => Object.Active = false;

    protected override void OnFrame() => Object.Active = false;
}

public sealed class MemoryGui : Behaviour
{
    protected override void OnCreated() => Object.Active = false;
}
