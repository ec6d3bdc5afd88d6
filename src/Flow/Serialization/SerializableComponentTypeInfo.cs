/*
 * Turns single components into members of a saved entity and back, with one object per component
 * type, which Create picks by the kind of type. SaveWriter calls Write, which puts down the name
 * and leaves the value to WriteValue, or repeats text kept from an earlier save. SaveReader sets
 * the serializer's Component and then calls Read, which fills the row in the column. Single values
 * and list elements go through their own Serialize method, which serves both directions.
 */
using System.Text;

namespace Flow;

/// <summary>How one saved component type is written and read.</summary>
public abstract class SerializableComponentTypeInfo(Type type, bool isTag = false)
{
    /// <summary>The member name in a saved entity.</summary>
    public string Name { get; } = type.Name;

    /// <summary>
    /// SaveReader compares this with the raw bytes of a member's name, without decoding them.
    /// </summary>
    internal byte[] Utf8Name { get; } = Encoding.UTF8.GetBytes(type.Name);

    internal static SerializableComponentTypeInfo Create(World.ComponentTypeInfo info)
    {
        // Lists come first because their elements are ISerializable too and would otherwise be
        // taken for single values. A type that is neither is saved by its presence alone.
        var kind = info.IsMulti ? typeof(SavedList<>)
            : typeof(ISerializable).IsAssignableFrom(info.Type) ? typeof(SavedValue<>)
            : typeof(SavedTag<>);
        // MakeGenericType throws if the type breaks the constraints, as a list component without
        // ISerializable does.
        return (SerializableComponentTypeInfo)Activator.CreateInstance(kind.MakeGenericType(info.Type))!;
    }

    /// <summary>
    /// Writes the whole member of the entity in that row. Where values are only ever replaced whole, the text is kept for
    /// the next save.
    /// </summary>
    internal void Write(World.Serializer serializer, Column column, int row)
    {
        var text = serializer.Text;
        var keep = column.Info.IsReadOnly && !isTag;
        if (keep && column.GetSavedText(row) is { IsEmpty: false } saved)
        {
            text.Raw(saved.Span);
            return;
        }
        // Taken before the name, so the kept text is the whole member.
        var start = text.Length;
        text.Name(Name);
        WriteValue(serializer, column, row);
        // A comma in front belongs to the place in this entity, not to the member: the same text
        // may come first next time, so it is kept without one.
        if (keep)
            column.SetSavedText(row, serializer.KeptTexts.Keep(text.Since(start).TrimStart((byte)',')));
    }

    /// <summary>Gives the entity in that row what the serializer is reading.</summary>
    internal abstract void Read(World.Serializer serializer, Column column, int row, Entity entity);

    private protected abstract void WriteValue(World.Serializer serializer, Column column, int row);
}

/// <summary>Being there is all that it says.</summary>
sealed class SavedTag<T>() : SerializableComponentTypeInfo(typeof(T), isTag: true) where T : struct, IComponent
{
    /// <summary>
    /// The saved value isn't looked at, so any kind will do.
    /// </summary>
    internal override void Read(World.Serializer serializer, Column column, int row, Entity entity) =>
        ((Column<T>)column).Values[row] = default;

    private protected override void WriteValue(World.Serializer serializer, Column column, int row) => serializer.Text.Null();
}

sealed class SavedValue<T>() : SerializableComponentTypeInfo(typeof(T)) where T : struct, IComponent, ISerializable
{
    internal override void Read(World.Serializer serializer, Column column, int row, Entity entity)
    {
        // By reference, so that Serialize fills the row itself and not a copy.
        ref var value = ref ((Column<T>)column).Values[row];
        // Serialize leaves alone what the save lacks, so without this the row's former content
        // would show through.
        value = default;
        value.Serialize(serializer);
    }

    /// <summary>
    /// The value is passed as a copy, so whatever Serialize stores back while writing doesn't reach
    /// the component.
    /// </summary>
    private protected override void WriteValue(World.Serializer serializer, Column column, int row) =>
        serializer.WriteValue(((Column<T>)column).Values[row], column.Info.IsReadOnly);
}

/// <summary>All elements in one array.</summary>
sealed class SavedList<T>() : SerializableComponentTypeInfo(typeof(T)) where T : struct, IMultiComponent, ISerializable
{
    internal override void Read(World.Serializer serializer, Column column, int row, Entity entity)
    {
        var list = MultiColumn<T>.TakeList();
        ((Column<Multi<T>>)column).Values[row] = new Multi<T>(entity, list);
        // The enumerator holds the array itself, so Component can be set to each element in turn
        // without disturbing the loop.
        foreach (var json in serializer.Component.EnumerateArray())
        {
            T element = default;
            serializer.Component = json;
            element.Serialize(serializer);
            list.Add(element);
        }
    }

    private protected override void WriteValue(World.Serializer serializer, Column column, int row)
    {
        serializer.Text.Open('[');
        // Without elements this gives an empty array, which SaveReader takes as no component at
        // all.
        foreach (var element in ((Column<Multi<T>>)column).Values[row].Elements!.Span)
            serializer.WriteValue(element, column.Info.IsReadOnly);
        serializer.Text.Close(']');
    }
}
