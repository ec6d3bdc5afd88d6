namespace Engine;

/// <summary>
/// Brings back to the stage whoever awaited something in a frame: it goes on in a later one, and what fails there is
/// reported like any other exception.
/// </summary>
sealed class StageContext : SynchronizationContext
{
    public static readonly StageContext Instance = new();

    public override void Post(SendOrPostCallback callback, object? state) => Stage.Post(() => callback(state));
}
