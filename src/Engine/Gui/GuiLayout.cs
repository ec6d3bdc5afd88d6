using System.Numerics;

namespace Engine;

public enum Axis { Horizontal, Vertical }

/// <summary>
/// Brings the interface in order before each picture: whatever changed since the last one, and nothing else. Widths come
/// before heights, because a text's height depends on its width.
/// </summary>
public static class GuiLayout
{
    static readonly List<SceneObject> _changed = [];
    static readonly List<SceneObject> _moved = [];
    static bool _isArranging;

    /// <summary>Arranges everything on and below the object now, also while it is hidden.</summary>
    public static void Rebuild(SceneObject item)
    {
        _isArranging = true;
        try
        {
            Arrange(item, Axis.Horizontal);
            Arrange(item, Axis.Vertical);
        }
        finally
        {
            _isArranging = false;
        }
    }

    /// <summary>Does now what would else be done before the next picture.</summary>
    public static void Update()
    {
        // Whoever finds its size changed tells so.
        for (var i = 0; i < _moved.Count; i++)
            if (!_moved[i].IsDestroyed)
                _moved[i].EnsurePlaced();
        _moved.Clear();

        for (var i = 0; i < _changed.Count; i++)
        {
            _changed[i].IsLayoutChanged = false;
            try
            {
                if (_changed[i].IsActive)
                    Rebuild(_changed[i]);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
        _changed.Clear();
    }

    /// <summary>The room that an object would like, its minimum included. What has no wish gets what it has.</summary>
    public static float Preferred(SceneObject item, Axis axis)
    {
        var element = item.Get<LayoutElement>() is { Enabled: true } own ? own : null;
        var wish = element == null ? -1 : Of(element.Preferred, axis);
        if (wish < 0)
            wish = Wish(item, axis);
        return element == null ? wish : Math.Max(wish, Of(element.Minimum, axis));
    }

    static float Wish(SceneObject item, Axis axis)
    {
        foreach (var behaviour in item.Behaviours)
            if (behaviour is LayoutGroup { Enabled: true } group)
                return group.Measure(axis);
        var size = item.Gui!.Size;
        foreach (var behaviour in item.Behaviours)
            if (behaviour is INaturalSize { NaturalSize: var natural } measured && natural != Vector2.Zero)
                return axis == Axis.Horizontal ? natural.X : measured.HeightAt(size.X);
        return Of(size, axis);
    }

    internal static float Of(Vector2 vector, Axis axis) => axis == Axis.Horizontal ? vector.X : vector.Y;

    /// <summary>Remembers the outermost of the layouts that depend on each other.</summary>
    internal static void MarkChanged(SceneObject? item)
    {
        if (_isArranging || item is not { LayoutCount: > 0 })
            return;
        while (item.Parent is { LayoutCount: > 0 } above)
            item = above;
        if (item.IsLayoutChanged)
            return;
        item.IsLayoutChanged = true;
        _changed.Add(item);
    }

    internal static void MarkMoved(SceneObject item) => _moved.Add(item);

    internal static void Reset()
    {
        _changed.Clear();
        _moved.Clear();
    }

    static void Arrange(SceneObject item, Axis axis)
    {
        if (item.Gui != null)
        {
            if (item.Get<ContentSizeFitter>() is { Enabled: true } fitter)
                fitter.Fit(axis);
            foreach (var behaviour in item.Behaviours)
                if (behaviour is LayoutGroup { Enabled: true } group)
                    group.Arrange(axis);
            item.EnsurePlaced();
        }
        foreach (var child in item.Children)
            if (child.Active)
                Arrange(child, axis);
    }
}
