/*
 * Copies fields from originals to their copies: once the caller has paired them through Link,
 * CopyFields translates each value, so that references among linked objects lead to the copies and
 * not back to the originals.
 */
using System.Collections;

namespace Engine;

/// <summary>Makes living copies of templates and of living objects.</summary>
sealed class TreeCopy
{
    readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    /// <summary>
    /// Throws when the same original is linked twice.
    /// </summary>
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
            // With only a linked, [a, b] becomes [copy of a, b]. An int[] falls through to the
            // default and stays shared with the original.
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
            // Groups aren't entered in _copies, so one held by two fields becomes two separate
            // copies.
            case IFieldGroup group:
                {
                    var copy = Activator.CreateInstance(group.GetType())!;
                    CopyFields(group, copy);
                    return copy;
                }
            default:
                // What was never linked is shared, not copied.
                return _copies.GetValueOrDefault(value, value);
        }
    }
}
