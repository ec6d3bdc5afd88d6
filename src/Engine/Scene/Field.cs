using System.Collections;
using System.Reflection;

namespace Engine;

/// <summary>
/// Marks a field or property that templates may fill and that a copy of the object takes over. References to objects
/// inside the copied tree lead to their copies.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FieldAttribute : Attribute;

/// <summary>One marked field or property of a type.</summary>
public sealed class FieldSlot
{
    static readonly Dictionary<Type, FieldSlot[]> _known = [];

    readonly FieldInfo? _field;
    readonly PropertyInfo? _property;

    FieldSlot(MemberInfo member)
    {
        Member = member;
        _field = member as FieldInfo;
        _property = member as PropertyInfo;
        Type = _field?.FieldType ?? _property!.PropertyType;
        Name = member.Name;
    }

    public MemberInfo Member { get; }
    public string Name { get; }
    public Type Type { get; }

    public object? Get(object owner) => _field != null ? _field.GetValue(owner) : _property!.GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (_field != null)
            _field.SetValue(owner, value);
        else
            _property!.SetValue(owner, value);
    }

    /// <summary>Every slot of a type, those of its base types first.</summary>
    public static FieldSlot[] Of(Type type)
    {
        if (_known.TryGetValue(type, out var slots))
            return slots;

        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var found = new List<FieldSlot>();
        if (type.BaseType != null && type.BaseType != typeof(object))
            found.AddRange(Of(type.BaseType));
        foreach (var member in type.GetMembers(own).OrderBy(m => m.MetadataToken))
            if (member.IsDefined(typeof(FieldAttribute)))
                found.Add(new FieldSlot(member));
        return _known[type] = [.. found];
    }

    /// <summary>The slot that a template means by this name: "_caption" itself, or "caption" for "_caption" and "Caption".</summary>
    public static FieldSlot? Find(Type type, string name)
    {
        var slots = Of(type);
        foreach (var slot in slots)
            if (slot.Name == name)
                return slot;
        foreach (var slot in slots)
            if (slot.Name.AsSpan().TrimStart('_').Equals(name.AsSpan().TrimStart('_'), StringComparison.OrdinalIgnoreCase))
                return slot;
        return null;
    }
}

/// <summary>A plain class or struct whose marked fields belong to the behaviour that holds it.</summary>
public interface IFieldGroup;

/// <summary>Makes living copies of templates and of living objects.</summary>
sealed class TreeCopy
{
    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    public void Link(object original, object copy) => _copies.Add(original, copy);

    public void CopyFields(object original, object copy)
    {
        foreach (var slot in FieldSlot.Of(original.GetType()))
            slot.Set(copy, Translate(slot.Get(original)));
    }

    object? Translate(object? value)
    {
        switch (value)
        {
            case null or string or ValueType and not IFieldGroup:
                return value;
            case Array array when !array.GetType().GetElementType()!.IsPrimitive:
            {
                var copy = (Array)array.Clone();
                for (var i = 0; i < copy.Length; i++)
                    copy.SetValue(Translate(copy.GetValue(i)), i);
                return copy;
            }
            case IList list and not Array:
            {
                var copy = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list)
                    copy.Add(Translate(item));
                return copy;
            }
            case IFieldGroup group:
            {
                var copy = Activator.CreateInstance(group.GetType())!;
                CopyFields(group, copy);
                return copy;
            }
            default:
                return _copies.GetValueOrDefault(value, value);
        }
    }
}
