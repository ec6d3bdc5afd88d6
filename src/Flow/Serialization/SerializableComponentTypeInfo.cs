using System.Text;

namespace Flow;

/// <summary>How one saved component type is written and read.</summary>
public abstract class SerializableComponentTypeInfo(Type type)
{
    /// <summary>The member name in a saved entity.</summary>
    public string Name { get; } = type.Name;

    /// <summary>Writes the whole member of the entity in that row.</summary>
    internal abstract void Write(World.Serializer serializer, Column column, int row);

    /// <summary>Adds what the serializer is reading to the entity.</summary>
    internal abstract void Read(World.Serializer serializer, Entity entity);

    internal static SerializableComponentTypeInfo Create(World.ComponentTypeInfo info)
    {
        var kind = info.IsMulti ? typeof(SavedList<>)
            : typeof(ISerializable).IsAssignableFrom(info.Type) ? typeof(SavedValue<>)
            : typeof(SavedTag<>);
        return (SerializableComponentTypeInfo)Activator.CreateInstance(kind.MakeGenericType(info.Type))!;
    }
}

/// <summary>Being there is all that it says.</summary>
sealed class SavedTag<T>() : SerializableComponentTypeInfo(typeof(T)) where T : struct, IComponent
{
    readonly byte[] member = Encoding.UTF8.GetBytes($"\"{typeof(T).Name}\":null");

    internal override void Write(World.Serializer serializer, Column column, int row) => serializer.Text.Raw(member);

    internal override void Read(World.Serializer serializer, Entity entity) => entity.Add(new T());
}

/// <summary>A value that is only ever replaced whole keeps its text for the next save.</summary>
sealed class SavedValue<T>() : SerializableComponentTypeInfo(typeof(T)) where T : struct, IComponent, ISerializable
{
    internal override void Write(World.Serializer serializer, Column column, int row)
    {
        var keep = column.Info.IsReadOnly;
        if (keep && column.GetSavedText(row) is { } saved)
        {
            serializer.Text.Raw(saved);
            return;
        }

        var value = ((Column<T>)column).Values[row];
        var start = serializer.Text.Length;
        serializer.Text.Name(Name);
        serializer.WriteValue(ref value, keep);
        if (keep)
            column.SetSavedText(row, serializer.Text.Since(start).TrimStart((byte)',').ToArray());
    }

    internal override void Read(World.Serializer serializer, Entity entity)
    {
        var value = new T();
        value.Serialize(serializer);
        entity.Add(value);
    }
}

/// <summary>All elements in one array.</summary>
sealed class SavedList<T>() : SerializableComponentTypeInfo(typeof(T)) where T : struct, IMultiComponent, ISerializable
{
    internal override void Write(World.Serializer serializer, Column column, int row)
    {
        var text = serializer.Text;
        var keep = column.Info.IsReadOnly;
        if (keep && column.GetSavedText(row) is { } saved)
        {
            text.Raw(saved);
            return;
        }

        var start = text.Length;
        text.Name(Name);
        text.Open('[');
        foreach (var element in ((Column<Multi<T>>)column).Values[row].Elements!.Span)
        {
            var value = element;
            serializer.WriteValue(ref value, keep);
        }
        text.Close(']');
        if (keep)
            column.SetSavedText(row, text.Since(start).TrimStart((byte)',').ToArray());
    }

    internal override void Read(World.Serializer serializer, Entity entity)
    {
        foreach (var _ in serializer.Elements())
        {
            var element = new T();
            element.Serialize(serializer);
            entity.Add(element);
        }
    }
}
