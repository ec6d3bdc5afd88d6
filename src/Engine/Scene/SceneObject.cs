using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A node of the scene tree: a name, a place, children and the behaviours that give it a look and a life.
/// An object below an inactive one is not drawn, not hit and not called.
/// </summary>
public sealed partial class SceneObject : Living
{
    readonly List<SceneObject> _children = [];
    readonly List<Behaviour> _behaviours = [];
    SceneObject? _parent;
    bool _active = true;

    public SceneObject(string name = "", SceneObject? parent = null)
        : this(name, parent, parent is { IsTemplate: true })
    {
    }

    SceneObject(string name, SceneObject? parent, bool isTemplate)
    {
        Name = name;
        IsTemplate = isTemplate;
        if (parent?.Gui != null)
            MakeGui();
        var above = parent ?? (isTemplate ? null : Stage.Root);
        above?.Attach(this, above._children.Count);
        IsActive = !isTemplate && above!.IsActive;
    }

    public string Name { get; set; }

    /// <summary>A number for hit tests and cameras: 0 by default, see <see cref="ObjectLayer"/>.</summary>
    public int Layer { get; set; }

    /// <summary>Templates lie outside the scene: their behaviours are set up but never called. Copies of them live.</summary>
    public bool IsTemplate { get; private set; }

    /// <summary>Stays when one scene replaces another.</summary>
    public bool KeepAcrossScenes { get; set; }

    /// <summary>The object's own switch. Whether it takes part in the scene also depends on everything above it: <see cref="IsActive"/>.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed)
                return;
            _active = value;
            RefreshActive();
            _parent?.ArrangementChanged();
        }
    }

    /// <summary>This object and all above it are switched on.</summary>
    public bool IsActive { get; private set; }

    public override string ToString() => Name;

    // ---- tree

    /// <summary>The object above; null at the top of the scene. Setting it keeps the local placement.</summary>
    public SceneObject? Parent
    {
        get => _parent == Stage.Root ? null : _parent;
        set => SetParent(value, keepWorldPlacement: false);
    }

    public int ChildCount => _children.Count;

    /// <summary>The children in their order: later ones are drawn in front. Not to be kept while the tree changes.</summary>
    public ReadOnlySpan<SceneObject> Children => CollectionsMarshal.AsSpan(_children);

    public SceneObject GetChild(int index) => _children[index];

    public int SiblingIndex
    {
        get => _parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (_parent == null)
                return;
            var siblings = _parent._children;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Stage.TreeChanged();
            _parent.ArrangementChanged();
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    public void MoveToBack() => SiblingIndex = 0;

    public void SetParent(SceneObject? parent, bool keepWorldPlacement)
    {
        var target = parent ?? (IsTemplate ? null : Stage.Root);
        if (IsDestroyed || target == _parent)
            return;
        for (var above = target; above != null; above = above._parent)
            if (above == this)
                throw new InvalidOperationException($"\"{Name}\" can't be put below itself.");

        var place = keepWorldPlacement ? LocalToWorld : default;
        Detach();
        target?.Attach(this, target._children.Count);
        if (keepWorldPlacement)
            PlaceInWorld(place);
        MarkMoved();
        ForgetScope();
        RefreshActive();
    }

    void Attach(SceneObject child, int index)
    {
        _children.Insert(index, child);
        child._parent = this;
        Stage.TreeChanged();
        ArrangementChanged();
    }

    void Detach()
    {
        var parent = _parent;
        if (parent == null)
            return;
        parent._children.Remove(this);
        _parent = null;
        Stage.TreeChanged();
        parent.ArrangementChanged();
    }

    // ---- life

    void RefreshActive()
    {
        var active = _active && !IsTemplate && !IsDestroyed && (_parent == null || _parent.IsActive);
        if (active == IsActive)
            return;
        IsActive = active;

        ForEach(_behaviours, static behaviour => behaviour.RefreshEnabled());
        if (IsActive == active)
            ForEach(_children, static child => child.RefreshActive());
    }

    /// <summary>
    /// For actions that may change the list, and that do nothing when they come a second time: where an item is no longer
    /// in its place, the list is walked anew, so that nobody is passed over.
    /// </summary>
    static void ForEach<T>(List<T> items, Action<T> action) where T : class
    {
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            action(item);
            if (i >= items.Count || items[i] != item)
                i = -1;
        }
    }

    /// <summary>Ends the object with everything on and below it, now. Doing it twice is harmless.</summary>
    public void Destroy()
    {
        if (IsDestroyed || this == Stage.Root)
            return;
        _active = false;
        RefreshActive();
        End();
        Detach();
    }

    void End()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        while (_children.Count > 0)
        {
            var last = _children[^1];
            last.End();
            _children.Remove(last);
            last._parent = null;
        }
        // One that ends may take others along.
        for (var i = _behaviours.Count - 1; i >= 0; i = Math.Min(i, _behaviours.Count) - 1)
            _behaviours[i].End();
        _behaviours.Clear();
    }

    /// <summary>Destroys every child, the last one first.</summary>
    public void DestroyChildren()
    {
        while (_children.Count > 0)
            _children[^1].Destroy();
    }

    // ---- behaviours

    public ReadOnlySpan<Behaviour> Behaviours => CollectionsMarshal.AsSpan(_behaviours);

    /// <summary>Adds a behaviour; its created callback has run when this returns.</summary>
    public T Add<T>() where T : Behaviour, new()
    {
        var behaviour = new T();
        Add(behaviour);
        return behaviour;
    }

    public Behaviour Add(Type type)
    {
        var behaviour = (Behaviour)Activator.CreateInstance(type)!;
        Add(behaviour);
        return behaviour;
    }

    void Add(Behaviour behaviour)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"\"{Name}\" is destroyed.");
        if (behaviour is IGuiBehaviour)
            MakeGui();
        _behaviours.Add(behaviour);
        behaviour.Bind(this);
        if (behaviour is IGuiScope)
            ForgetScope();
        if (!IsTemplate)
        {
            behaviour.Create();
            behaviour.RefreshEnabled();
        }
    }

    internal void Forget(Behaviour behaviour)
    {
        _behaviours.Remove(behaviour);
        if (behaviour is IGuiScope)
            ForgetScope();
    }

    /// <summary>The behaviour of this type on the object itself, added when it is missing.</summary>
    public T GetOrAdd<T>() where T : Behaviour, new() => Get<T>() ?? Add<T>();

    /// <summary>The first behaviour of a type, or of an interface, on the object itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var behaviour in Behaviours)
            if (behaviour is T found)
                return found;
        return null;
    }

    // ---- searches: depth first, own object first

    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActive)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Children)
            if (child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>Fills <paramref name="found"/> with every behaviour of the type on and below this object.</summary>
    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !IsActive)
            return;
        foreach (var behaviour in Behaviours)
            if (behaviour is T match)
                found.Add(match);
        foreach (var child in Children)
            child.GetAllInChildren(found, includeInactive);
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var at = this; at != null; at = at._parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>A direct child by its exact name.</summary>
    public SceneObject? FindChild(string name)
    {
        foreach (var child in Children)
            if (child.Name == name)
                return child;
        return null;
    }

    public bool IsBelow(SceneObject above)
    {
        for (var at = this; at != null; at = at._parent)
            if (at == above)
                return true;
        return false;
    }

    // ---- the root

    internal static SceneObject CreateRoot() => new();

    SceneObject()
    {
        Name = "";
        IsActive = true;
    }

    internal int TreeIndex;

    internal int NumberTree(int next)
    {
        TreeIndex = next++;
        foreach (var child in Children)
            next = child.NumberTree(next);
        return next;
    }
}
