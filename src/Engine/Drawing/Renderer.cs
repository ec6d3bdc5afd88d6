namespace Engine;

/// <summary>
/// Anything that is drawn. It describes its look once, in its object's own space; the stage keeps that until
/// <see cref="MarkChanged"/> and follows the object by itself.
/// </summary>
public abstract class Renderer : Behaviour
{
    Color _color = Color.White;
    Material? _material;
    bool _ownsMaterial;

    internal QuadList Quads { get; } = new();
    internal bool IsChanged { get; private set; } = true;

    /// <summary>It stands in the drawing list; it may stay there for a while after it stopped.</summary>
    internal bool IsListed { get; set; }

    int _placement = -1;
    float _alpha;
    Rect? _clip;

    /// <summary>The tint; alpha included.</summary>
    [Field]
    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            MarkChanged();
        }
    }

    /// <summary>May be shared with others; what is set in it then shows on all of them.</summary>
    [Field]
    public Material? Material
    {
        get => _material;
        set
        {
            if (_material == value)
                return;
            _material = value;
            _ownsMaterial = false;
            MarkChanged();
        }
    }

    /// <summary>The material for this renderer alone: a copy, made when it is first asked for.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (!_ownsMaterial)
            {
                Material = new Material(_material ?? Material.Plain);
                _ownsMaterial = true;
            }
            return _material!;
        }
    }

    /// <summary>The id of its sorting layer.</summary>
    public abstract int SortingLayerId { get; set; }

    public abstract int Order { get; set; }

    /// <summary>
    /// The alpha that comes from the canvas groups above. It is multiplied into everything it draws, also into things of the
    /// world that stand in the interface.
    /// </summary>
    public float InheritedAlpha => Object.Scope.Group?.WholeAlpha ?? 1;

    /// <summary>The part of the world outside of which nothing of it may be seen; null when no mask lies above.</summary>
    internal virtual Rect? Clip => Object.Scope.Mask?.Clip;

    /// <summary>The rectangle in the world that its drawing stays within.</summary>
    public abstract Rect Bounds { get; }

    /// <summary>Has the look described anew before the next picture.</summary>
    public void MarkChanged() => IsChanged = true;

    /// <summary>Fills the list with the look in the object's own space.</summary>
    protected abstract void Describe(QuadList quads);

    /// <summary>Something that it draws changed without a call of <see cref="MarkChanged"/>.</summary>
    internal virtual bool IsOutdated => false;

    internal void Enlist()
    {
        if (IsListed)
            return;
        IsListed = true;
        DrawingList.Add(this);
    }

    /// <summary>Brings <see cref="Quads"/> up to date with look, place and inherited alpha.</summary>
    internal void Refresh()
    {
        if (IsOutdated)
            MarkChanged();
        var matrix = Object.LocalToWorld;
        var alpha = InheritedAlpha;
        var clip = Clip;
        if (!IsChanged && _placement == Object.PlacementVersion && _alpha == alpha && _clip == clip)
            return;
        if (IsChanged)
        {
            IsChanged = false;
            Quads.Clear();
            TryDescribe();
        }
        _placement = Object.PlacementVersion;
        _alpha = alpha;
        _clip = clip;
        Quads.Place(matrix, alpha, clip);
    }

    /// <summary>What can't be described is not drawn until it changes; the rest of the picture is.</summary>
    void TryDescribe()
    {
        try
        {
            Describe(Quads);
            foreach (var behaviour in Object.Behaviours)
                if (behaviour is ILookEditor editor && behaviour.IsRunning)
                    editor.Edit(Quads);
        }
        catch (Exception exception)
        {
            Quads.Clear();
            Log.Exception(exception);
        }
    }
}

/// <summary>A behaviour beside a renderer that has the last word on its look: it may move corners and add quads.</summary>
public interface ILookEditor
{
    void Edit(QuadList quads);
}
