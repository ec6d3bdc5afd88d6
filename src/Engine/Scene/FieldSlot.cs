/*
 * Finds the members marked with FieldAttribute by reflection and reads or writes them alike, be
 * they fields or properties. Of builds a type's slots once and caches them; Find searches that
 * list by name. A slot holds no owner, so Get and Set take one.
 */
using System.Reflection;

namespace Engine;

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
        // DeclaredOnly covers a single level, so the recursion brings in inherited slots,
        // including private ones that reflection on the derived type leaves out.
        if (type.BaseType != null && type.BaseType != typeof(object))
            found.AddRange(Of(type.BaseType));
        // GetMembers promises no order; sorting by token keeps it steady.
        foreach (var member in type.GetMembers(own).OrderBy(m => m.MetadataToken))
            if (member.IsDefined(typeof(FieldAttribute)))
                found.Add(new FieldSlot(member));
        // Callers share this cached array and must not change it.
        return _known[type] = [.. found];
    }

    /// <summary>The slot that a template means by this name: "_caption" itself, or "caption" for "_caption" and "Caption".</summary>
    public static FieldSlot? Find(Type type, string name)
    {
        var slots = Of(type);
        // Exact names win first: with "_caption" and "Caption" both marked, the looser pass would
        // return whichever is listed earlier.
        foreach (var slot in slots)
            if (slot.Name == name)
                return slot;
        foreach (var slot in slots)
            if (slot.Name.AsSpan().TrimStart('_').Equals(name.AsSpan().TrimStart('_'), StringComparison.OrdinalIgnoreCase))
                return slot;
        return null;
    }
}
