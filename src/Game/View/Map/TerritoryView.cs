namespace VazuZududuv;

/// <summary>A part of a map that can be taken: green when it is, red when it is not, plain while it belongs to nothing.</summary>
public class TerritoryView : Behaviour, IViewComponent
{
    public static readonly Color Red = Utils.ParseColor("d6180499");
    public static readonly Color Green = Utils.ParseColor("44b400bf");

    [Field] Guid territory;
    [Field] Sprite? mask;

    MeshRenderer? _mesh;

    public Guid Guid => territory;
    public Sprite? Mask => mask;
    public Entity Entity { get; private set; }
    public Rect LocalBounds { get; private set; }
    public Rect Bounds { get; private set; }

    /// <summary>Where the territory is marked.</summary>
    public SceneObject Pivot { get; private set; } = null!;

    public void Init(Entity entity)
    {
        Entity = entity;
        entity.Set(this);
        entity.Raise<FastView>();
        _mesh = Object.Get<MeshRenderer>();
        LocalBounds = _mesh?.Mesh?.Bounds ?? default;
        Bounds = LocalBounds with { X = LocalBounds.X + Object.Position.X, Y = LocalBounds.Y + Object.Position.Y };
        Pivot = Object.GetInChildren<PivotView>()?.Object ?? Object;
    }

    /// <param name="init">The colour is there at once.</param>
    public void Refresh(bool init)
    {
        if (_mesh == null)
            return;
        var belongs = Entity.Match(out Parent parent) && Game.HomeWorld.TryGet(parent.Value, out _);
        _mesh.SetColor(!belongs ? Color.White : Entity.Has<IsOccupied>() ? Green : Red, init);
    }
}

/// <summary>The line round a territory.</summary>
public class TerritoryBorderView : Behaviour
{
    [Field] Sprite? mask;
    [Field] bool hasHole;
    [Field] Cell holePosition;

    MeshRenderer? _mesh;

    public Sprite? Mask => mask;
    public bool HasHole => hasHole;
    public Cell HolePosition => holePosition;

    public Color Color => Initialize()?.OwnMaterial.Color ?? default;

    /// <summary>Finds its mesh, at the first use.</summary>
    public MeshRenderer? Initialize() => _mesh ??= Object.Get<MeshRenderer>();

    public void SetColor(Color color, bool fast) => Initialize()?.SetColor(color, fast);
}

/// <summary>The light over a territory that was chosen.</summary>
public class TerritoryHighlightView : Behaviour
{
    MeshRenderer? _mesh;

    public Color Color => _mesh?.OwnMaterial.Color ?? default;

    protected override void OnCreated() => Init();

    public void Init() => _mesh = Object.Get<MeshRenderer>();

    public void SetColor(Color color, bool fast) => _mesh?.SetColor(color, fast);
}
