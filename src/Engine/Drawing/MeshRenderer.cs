namespace Engine;

/// <summary>
/// Draws a mesh. Its materials bring texture and colour; sub-meshes beyond the given materials take the last one.
/// </summary>
public sealed class MeshRenderer : WorldRenderer
{
    readonly List<Material?> _materials = [];
    int _version = -1;

    [Field] public Mesh? Mesh { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>A camera saw its bounds in the last picture.</summary>
    public bool IsVisible { get; private set; }

    public override Rect Bounds => Mesh != null ? Mesh.Bounds.Transform(Object.LocalToWorld) : default;

    /// <summary>One material for each sub-mesh.</summary>
    public void SetMaterials(params ReadOnlySpan<Material?> materials)
    {
        Material = materials.IsEmpty ? null : materials[0];
        _materials.Clear();
        _materials.AddRange(materials);
        MarkChanged();
    }

    /// <summary>The material of a sub-mesh.</summary>
    public Material? GetMaterial(int subMesh) => subMesh == 0 || _materials.Count == 0 ? Material : _materials[Math.Min(subMesh, _materials.Count - 1)];

    internal override bool IsOutdated => Mesh != null && Mesh.Version != _version;

    protected override void OnEnabled() => DrawWatch.Add(this);

    protected override void Describe(QuadList quads)
    {
        if (Mesh == null)
            return;
        _version = Mesh.Version;
        var subMeshes = Mesh.SubMeshes;
        for (var i = 0; i < subMeshes.Length; i++)
            Mesh.Describe(subMeshes[i], GetMaterial(i), Color, quads);
    }

    internal bool IsWatched { get; set; }

    /// <summary>Tells the object's behaviours which cameras are about to draw it, or that none does any longer.</summary>
    internal void Watch()
    {
        var wasVisible = IsVisible;
        IsVisible = false;
        var cameras = Camera.Running;
        for (var i = 0; i < cameras.Count && IsRunning; i++)
        {
            var camera = cameras[i];
            if (!camera.Shows(Object.Layer, Bounds))
                continue;
            IsVisible = true;
            foreach (var behaviour in Object.Behaviours)
                if (behaviour is IDrawWatcher watcher && behaviour.IsRunning)
                    watcher.OnWillDraw(camera);
        }
        if (IsVisible || !wasVisible)
            return;
        foreach (var behaviour in Object.Behaviours)
            if (behaviour is IDrawWatcher watcher && behaviour.IsRunning)
                watcher.OnLeftView();
    }
}
