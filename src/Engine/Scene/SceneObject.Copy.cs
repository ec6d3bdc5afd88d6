namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// A living copy of a template, or of a living object, with everything below it. It keeps the local placement of the
    /// original, is active whatever the original is, and all its created callbacks have run when this returns.
    /// </summary>
    public static SceneObject Copy(SceneObject original, SceneObject? parent = null)
    {
        var copy = CopyTemplate(original, null);
        copy._active = true;
        (parent ?? Stage.Root).Attach(copy, (parent ?? Stage.Root)._children.Count);
        copy.JoinScene();
        copy.Awaken();
        copy.RefreshActive();
        return copy;
    }

    /// <summary>A copy that is itself a template, or a part of one.</summary>
    internal static SceneObject CopyTemplate(SceneObject original, SceneObject? parent)
    {
        var copies = new TreeCopy();
        var copy = Build(original, copies);
        FillFields(original, copy, copies);
        parent?.Attach(copy, parent._children.Count);
        return copy;
    }

    /// <summary>Copies the object that holds <paramref name="original"/> and gives the copy's behaviour of that type.</summary>
    public static T Copy<T>(T original, SceneObject? parent = null) where T : Behaviour =>
        Copy(original.Object, parent).Get<T>()!;

    /// <summary>An object outside the scene, to be filled and then copied.</summary>
    public static SceneObject CreateTemplate(string name = "", SceneObject? parent = null) => new(name, parent, isTemplate: true);

    static SceneObject Build(SceneObject original, TreeCopy copies)
    {
        var copy = new SceneObject
        {
            Name = original.Name,
            IsTemplate = true,
            IsActive = false,
            Layer = original.Layer,
            _active = original._active,
            _position = original._position,
            _angles = original._angles,
            _scale = original._scale,
        };
        copies.Link(original, copy);
        if (original.Gui != null)
        {
            copy.Gui = new GuiRect(copy);
            copy.Gui.CopyFrom(original.Gui);
        }
        foreach (var behaviour in original._behaviours)
        {
            var twin = (Behaviour)Activator.CreateInstance(behaviour.GetType())!;
            copies.Link(behaviour, twin);
            copy._behaviours.Add(twin);
            twin.Bind(copy);
            twin.Enabled = behaviour.Enabled;
        }
        foreach (var child in original._children)
        {
            var twin = Build(child, copies);
            twin._parent = copy;
            copy._children.Add(twin);
        }
        return copy;
    }

    static void FillFields(SceneObject original, SceneObject copy, TreeCopy copies)
    {
        for (var i = 0; i < original._behaviours.Count; i++)
            copies.CopyFields(original._behaviours[i], copy._behaviours[i]);
        for (var i = 0; i < original._children.Count; i++)
            FillFields(original._children[i], copy._children[i], copies);
    }

    /// <summary>Copies what lies below the template to the top of the scene.</summary>
    internal static void CopyContents(SceneObject template)
    {
        var copy = CopyTemplate(template, null);
        var parts = copy._children.ToArray();
        copy._children.Clear();
        foreach (var part in parts)
        {
            part._parent = null;
            Stage.Root.Attach(part, Stage.Root._children.Count);
            part.JoinScene();
        }
        foreach (var part in parts)
            part.Awaken();
        foreach (var part in parts)
            part.RefreshActive();
    }

    void JoinScene()
    {
        IsTemplate = false;
        foreach (var child in _children)
            child.JoinScene();
    }

    /// <summary>Runs the created callbacks, parents before children. They may already change the tree.</summary>
    void Awaken()
    {
        ForEach(_behaviours, static behaviour => behaviour.Create());
        ForEach(_children, static child => child.Awaken());
    }
}
