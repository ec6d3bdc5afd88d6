using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// Reads object templates. An element is an object with the behaviour of that name; <c>Object</c> and <c>Group</c> are
/// bare ones, <c>Has.Something</c> adds a further behaviour to the object round it, and the name of a file in
/// "templates/Pieces" puts a copy of that piece there. Attributes fill the object's placement and the behaviour's marked
/// fields; <c>name="_caption"</c> also puts the element into the field of that name of the nearest behaviour above that
/// has one. What can't be read is reported and left out; the rest stands.
/// <para>
/// The named parts that a style or a piece brings along are reached with a dot: <c>icon.sprite="icons/wood"</c>,
/// <c>close.active="false"</c>, and <c>title.name="_caption"</c> to have the part in a field. The children of
/// <c>&lt;In.content&gt;</c> go into the part "content".
/// </para>
/// </summary>
public sealed class TemplateReader
{
    const string Pieces = "Pieces/";

    readonly string _file;

    /// <summary>The object whose style is being read. The names of a style's parts mean nothing above it.</summary>
    SceneObject? _styled;

    TemplateReader(string file) => _file = file;

    internal static object? Read(string key, string path)
    {
        if (XmlFile.Read(path) is not { } root)
            return null;
        var template = new TemplateReader(path).ReadObject(root, null);
        if (template.Name.Length == 0)
            template.Name = Path.GetFileNameWithoutExtension(key);
        return template;
    }

    /// <summary>The name of a template's root element, without building the template; null when the file can't be read.</summary>
    public static string? RootOf(string key) => Assets.PathOf(key) is { } path ? XmlFile.Read(path)?.Name.LocalName : null;

    /// <summary>Reads a template from text; <paramref name="source"/> is named in reports.</summary>
    public static SceneObject Parse(string text, string source) => new TemplateReader(source).ReadObject(XElement.Parse(text, LoadOptions.SetLineInfo), null);

    SceneObject ReadObject(XElement element, SceneObject? parent)
    {
        var type = element.Name.LocalName;
        SceneObject target;
        var isPiece = false;
        if (Assets.CorrectKey(Pieces + type + ".prefab") is { } piece && Assets.Load<SceneObject>(piece) is { } original)
        {
            target = SceneObject.CopyTemplate(original, parent);
            isPiece = true;
        }
        else
        {
            target = SceneObject.CreateTemplate("", parent);
            if (type == "Group")
                target.MakeGui();
            else if (ContentTypes.FindBehaviour(type) is { } behaviour)
                target.Add(behaviour);
            else if (type != "Object")
                Report(element, $"There is no behaviour or piece \"{type}\".");
        }

        // Styles come first, children included, so that an element's own attributes can change what they brought.
        var styles = Styles.Of(element, _file);
        var outer = _styled;
        _styled = target;
        foreach (var style in styles)
            foreach (var child in style.Elements())
                ReadChild(child, target);
        _styled = outer;

        var attributes = new Dictionary<string, XAttribute>();
        foreach (var source in styles.Append(element))
            foreach (var attribute in source.Attributes())
                if (attribute.Name.LocalName != "style" && (source == element || attribute.Name.LocalName != "name"))
                    attributes[attribute.Name.LocalName] = attribute;
        var parts = TakePartPlacements(target, attributes);
        foreach (var (name, attribute) in attributes)
        {
            if (Placement.Contains(name) && !IsOwn(target, name))
                continue;
            if (!TryFillTree(target, attribute, name))
                Report(attribute, $"<{element.Name}> has no field \"{name}\".");
            attributes.Remove(name);
        }
        Place(target, attributes, isPiece);

        foreach (var child in element.Elements())
            ReadChild(child, target);

        foreach (var (part, placement) in parts)
        {
            Place(part, placement, isPiece: true);
            GiveName(part, placement.GetValueOrDefault("name"));
        }
        GiveName(target, element.Attribute("name"));
        return target;
    }

    void GiveName(SceneObject target, XAttribute? name)
    {
        if (name == null)
            return;
        target.Name = name.Value;
        PutIntoField(target, name.Value);
    }

    /// <summary>Takes attributes like "icon.size" out, and sorts them by the part that they place.</summary>
    Dictionary<SceneObject, Dictionary<string, XAttribute>> TakePartPlacements(SceneObject target, Dictionary<string, XAttribute> attributes)
    {
        var parts = new Dictionary<SceneObject, Dictionary<string, XAttribute>>();
        foreach (var (name, attribute) in attributes)
        {
            var dot = name.LastIndexOf('.');
            if (dot < 0 || !Placement.Contains(name[(dot + 1)..]))
                continue;
            attributes.Remove(name);
            if (FindPart(target, name[..dot], attribute) is not { } part)
                continue;
            parts.TryAdd(part, []);
            parts[part][name[(dot + 1)..]] = attribute;
        }
        return parts;
    }

    /// <summary>The first part of that name; "left.title" is the title within the part "left".</summary>
    SceneObject? FindPart(SceneObject target, string path, XObject at)
    {
        var part = path.Split('.').Aggregate((SceneObject?)target, static (within, name) => within == null ? null : Search(within, name));
        if (part == null)
            Report(at, $"There is no part \"{path}\".");
        return part;

        static SceneObject? Search(SceneObject within, string name) =>
            within.Name == name ? within : within.Children.ToArray().Select(child => Search(child, name)).FirstOrDefault(static found => found != null);
    }

    void ReadChild(XElement element, SceneObject parent)
    {
        const string further = "Has.", inside = "In.";
        var name = element.Name.LocalName;
        if (name.StartsWith(inside))
        {
            if (FindPart(parent, name[inside.Length..], element) is { } part)
                foreach (var child in element.Elements())
                    ReadChild(child, part);
            return;
        }
        if (!name.StartsWith(further))
        {
            ReadObject(element, parent);
            return;
        }
        if (ContentTypes.FindBehaviour(name[further.Length..]) is not { } type)
        {
            Report(element, $"There is no behaviour \"{name[further.Length..]}\".");
            return;
        }
        // What a style brings along may be there already: <Image style="slot" /> has one image, not two.
        var behaviour = parent.Behaviours.ToArray().FirstOrDefault(known => known.GetType() == type) ?? parent.Add(type);
        foreach (var attribute in element.Attributes())
            if (attribute.Name.LocalName == "name")
                PutIntoField(parent, attribute.Value);
            else if (!TryFill(behaviour, attribute, attribute.Name.LocalName))
                Report(attribute, $"{type.Name} has no field \"{attribute.Name}\".");
    }

    // ---- fields

    /// <summary>
    /// Fills the field on the object itself, else on the first part that its style or piece brought along.
    /// "icon.sprite" means the part called "icon".
    /// </summary>
    bool TryFillTree(SceneObject target, XAttribute attribute, string name)
    {
        var dot = name.IndexOf('.');
        if (dot > 0 && target.Name != name[..dot])
        {
            foreach (var child in target.Children)
                if (TryFillTree(child, attribute, name))
                    return true;
            return false;
        }

        name = name[(dot + 1)..];
        foreach (var behaviour in target.Behaviours)
            if (TryFill(behaviour, attribute, name))
                return true;
        foreach (var child in target.Children)
            if (TryFillTree(child, attribute, name))
                return true;
        return false;
    }

    bool TryFill(Behaviour behaviour, XAttribute attribute, string name)
    {
        if (name == "enabled")
        {
            behaviour.Enabled = attribute.Value != "false";
            return true;
        }
        if (FieldSlot.Find(behaviour.GetType(), name) is not { } slot)
            return false;

        object? value;
        if (slot.Type == typeof(TemplateCall))
            value = TemplateCall.Find(behaviour.Object, attribute.Value);
        else
            FieldText.TryParse(slot.Type, attribute.Value, out value);

        if (value == null)
        {
            Report(attribute, $"\"{attribute.Value}\" is no {slot.Type.Name} for \"{attribute.Name}\".");
            return true;
        }
        foreach (var key in value as string[] ?? [attribute.Value])
            KeyUse.Report(slot, key, XmlFile.PathOf(attribute) ?? _file, ((IXmlLineInfo)attribute).LineNumber);
        try
        {
            slot.Set(behaviour, value);
        }
        catch (TargetInvocationException exception)
        {
            Report(attribute, exception.InnerException!.Message);
        }
        return true;
    }

    /// <summary>Finds the nearest behaviour above with a field of this name that can hold the object or something on it.</summary>
    void PutIntoField(SceneObject target, string name)
    {
        for (var at = target.Parent; at != null && at != _styled?.Parent; at = at.Parent)
            foreach (var behaviour in at.Behaviours)
                foreach (var slot in FieldSlot.Of(behaviour.GetType()))
                    if (slot.Name == name && TryPut(behaviour, slot, target))
                        return;
    }

    static bool TryPut(Behaviour owner, FieldSlot slot, SceneObject target)
    {
        var isList = slot.Type.IsArray || slot.Type.IsGenericType && slot.Type.GetGenericTypeDefinition() == typeof(List<>);
        var itemType = slot.Type.IsArray ? slot.Type.GetElementType()! : isList ? slot.Type.GetGenericArguments()[0] : slot.Type;
        var value = PartOf(target, itemType);
        if (value == null)
            return false;
        if (!isList)
        {
            slot.Set(owner, value);
        }
        else if (slot.Type.IsArray)
        {
            var old = (Array?)slot.Get(owner);
            var array = Array.CreateInstance(itemType, (old?.Length ?? 0) + 1);
            old?.CopyTo(array, 0);
            array.SetValue(value, array.Length - 1);
            slot.Set(owner, array);
        }
        else
        {
            var list = (IList)(slot.Get(owner) ?? Activator.CreateInstance(slot.Type)!);
            list.Add(value);
            slot.Set(owner, list);
        }
        return true;
    }

    static object? PartOf(SceneObject target, Type type)
    {
        if (type == typeof(SceneObject))
            return target;
        foreach (var behaviour in target.Behaviours)
            if (type.IsInstanceOfType(behaviour))
                return behaviour;
        return null;
    }

    // ---- placement

    static readonly HashSet<string> Placement =
        ["name", "active", "layer", "position", "angle", "angles", "scale", "anchor", "pivot", "size", "margin"];

    /// <summary>What stands in the world has no rectangle: the size of a camera or of particles is their own.</summary>
    static bool IsOwn(SceneObject target, string name) =>
        name == "size" && target.Behaviours.Length > 0 && target.Behaviours[0] is ParticleSystem or Camera;

    void Place(SceneObject target, Dictionary<string, XAttribute> attributes, bool isPiece)
    {
        if (target.Gui == null && (attributes.ContainsKey("anchor") || attributes.ContainsKey("size") || attributes.ContainsKey("margin")))
            target.MakeGui();
        if (target.Gui is { } gui)
            PlaceGui(target, gui, attributes, isPiece);
        else if (Get<Vector3>("position") is { } position)
            target.LocalPosition = position;

        if (Get<float>("angle") is { } angle)
            target.LocalAngle = angle;
        if (Get<Vector3>("angles") is { } angles)
            target.LocalAngles = angles;
        if (Get<Vector3>("scale") is { } scale)
            target.LocalScale = scale with { Z = scale.Z == 0 ? 1 : scale.Z };
        if (Get<bool>("active") is { } active)
            target.Active = active;
        if (attributes.TryGetValue("layer", out var layer))
            target.Layer = int.TryParse(layer.Value, out var number) ? number : ObjectLayer.FromName(layer.Value);

        T? Get<T>(string name) where T : struct => Value<T>(attributes, name);
    }

    void PlaceGui(SceneObject target, GuiRect gui, Dictionary<string, XAttribute> attributes, bool isPiece)
    {
        if (attributes.TryGetValue("anchor", out var anchor))
        {
            if (Anchors.TryParse(anchor.Value, out var min, out var max, out var pivot))
                (gui.AnchorMin, gui.AnchorMax, gui.Pivot) = (min, max, pivot);
            else
                Report(anchor, $"\"{anchor.Value}\" is no anchor.");
        }
        if (Value<Vector2>(attributes, "pivot") is { } ownPivot)
            gui.Pivot = ownPivot;

        var stretches = gui.AnchorMax - gui.AnchorMin;
        if (Value<Vector2>(attributes, "size") is { } size)
            gui.SizeDelta = size;
        else if (stretches != Vector2.Zero && (!isPiece || anchor != null))
            gui.SizeDelta = new Vector2(stretches.X > 0 ? 0 : gui.SizeDelta.X, stretches.Y > 0 ? 0 : gui.SizeDelta.Y);
        else if (!isPiece && target.Get<INaturalSize>() is { NaturalSize: var natural } && natural != Vector2.Zero)
            gui.SizeDelta = natural;

        if (Value<Vector2>(attributes, "position") is { } position)
            gui.AnchoredPosition = position;
        if (attributes.TryGetValue("margin", out var attribute))
        {
            // One number for all sides, or left, top, right and bottom. They count on the axes that stretch.
            if (FieldText.Numbers(attribute.Value) is not { Length: 1 or 4 } margin)
            {
                Report(attribute, "A margin is one number or four.");
                return;
            }
            var (left, top, right, bottom) = margin.Length == 1 ? (margin[0], margin[0], margin[0], margin[0]) : (margin[0], margin[1], margin[2], margin[3]);
            if (stretches.X > 0)
            {
                gui.OffsetMin = gui.OffsetMin with { X = left };
                gui.OffsetMax = gui.OffsetMax with { X = -right };
            }
            if (stretches.Y > 0)
            {
                gui.OffsetMin = gui.OffsetMin with { Y = bottom };
                gui.OffsetMax = gui.OffsetMax with { Y = -top };
            }
        }
    }

    T? Value<T>(Dictionary<string, XAttribute> attributes, string name) where T : struct
    {
        if (!attributes.TryGetValue(name, out var attribute))
            return null;
        if (FieldText.TryParse(typeof(T), attribute.Value, out var value))
            return (T)value!;
        Report(attribute, $"\"{attribute.Value}\" can't be read as \"{name}\".");
        return null;
    }

    /// <summary>What a style got wrong is named in the style's file.</summary>
    void Report(XObject at, string text) => ContentProblem.Report(XmlFile.PathOf(at) ?? _file, ((IXmlLineInfo)at).LineNumber, text);
}
