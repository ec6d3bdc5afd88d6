namespace Engine;

/// <summary>
/// A behaviour beside a <see cref="MeshRenderer"/> that wants to know when it is seen: to build the mesh only then. What
/// counts are the mesh's bounds, whether or not it has any triangles yet.
/// </summary>
public interface IDrawWatcher
{
    /// <summary>In every frame, for every camera that sees it, just before the picture.</summary>
    void OnWillDraw(Camera camera);

    /// <summary>Once, when no camera sees it any longer.</summary>
    void OnLeftView();
}

/// <summary>Follows which meshes are seen. Runs without a window, too: the watchers' work is part of the frame.</summary>
static class DrawWatch
{
    static readonly List<MeshRenderer> _renderers = [];

    internal static void Add(MeshRenderer renderer)
    {
        if (renderer.IsWatched)
            return;
        renderer.IsWatched = true;
        _renderers.Add(renderer);
    }

    internal static void Step()
    {
        for (var i = 0; i < _renderers.Count; i++)
            _renderers[i].Watch();
        _renderers.RemoveAll(static renderer => !(renderer.IsWatched = renderer.IsRunning));
    }
}
