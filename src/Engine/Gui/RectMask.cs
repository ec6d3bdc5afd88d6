namespace Engine;

/// <summary>Everything below its object is only seen, and only hit, within its rectangle.</summary>
public sealed class RectMask : Behaviour, IGuiScope
{
    Rect _own;
    int _placement = -1;

    /// <summary>What may be seen of the world through this mask and all above it; null while none of them is on.</summary>
    internal Rect? Clip
    {
        get
        {
            var above = Object.Parent?.Scope.Mask?.Clip;
            if (!IsRunning)
                return above;
            Object.EnsurePlaced();
            if (_placement != Object.PlacementVersion)
            {
                _placement = Object.PlacementVersion;
                _own = Object.Gui!.WorldRect;
            }
            return above is { } outer ? _own.Intersect(outer) : _own;
        }
    }
}
