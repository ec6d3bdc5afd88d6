using Flow;

namespace VazuZududuv;

/// <summary>The hints that wait for something to happen. None is there yet.</summary>
public static class Hints
{
    public static ResourceHint Resource { get; } = new();

    public sealed class ResourceHint
    {
        /// <summary>Shows the hint that waits for this object to change, if any.</summary>
        public void ShowHint(Entity entity) { }
    }
}
