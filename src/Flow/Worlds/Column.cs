using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>One component type's values in a chunk, a row for each entity.</summary>
abstract class Column(World.ComponentTypeInfo info)
{
    SavedText[]? texts;

    public World.ComponentTypeInfo Info { get; } = info;
    public int Capacity { get; private set; }

    /// <summary>The value as it was last saved. Kept until the value is set or removed.</summary>
    public SavedText GetSavedText(int row) => texts == null ? default : texts[row];

    public void SetSavedText(int row, SavedText text)
    {
        if (!text.IsEmpty)
            texts ??= new SavedText[Capacity];
        if (texts != null)
            texts[row] = text;
    }

    public virtual void Resize(int capacity)
    {
        Capacity = capacity;
        if (texts != null)
            Array.Resize(ref texts, capacity);
    }

    /// <summary>Moves a value into a row of another column of its type, or drops it.</summary>
    public abstract void Transfer(int row, Column? target, int targetRow);

    /// <summary>Moves a value out and the last one into its place.</summary>
    public abstract void Leave(int row, int last, Column? target, int targetRow);

    public abstract object? GetObject(int row);

    /// <summary>Gives another entity a copy of the value; objects are shared.</summary>
    public abstract void CopyTo(World.EntityManager manager, Entity entity, int row);

    /// <summary>Hands the view to the action that takes views of its type off the screen.</summary>
    public abstract void TearDown(Delegate action, Entity entity, int row);

    protected void TransferText(int row, Column? target, int targetRow)
    {
        if (texts == null)
            return;
        if (!texts[row].IsEmpty)
            target?.SetSavedText(targetRow, texts[row]);
        texts[row] = default;
    }
}

class Column<T>(World.ComponentTypeInfo info) : Column(info) where T : IComponent
{
    /// <summary>The components, each at the row of its entity.</summary>
    public T[] Values = [];

    public override void Resize(int capacity)
    {
        base.Resize(capacity);
        Array.Resize(ref Values, capacity);
    }

    public override void Transfer(int row, Column? target, int targetRow)
    {
        if (target == null)
            Drop(row);
        else
            Unsafe.As<Column<T>>(target).Values[targetRow] = Values[row];
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            Values[row] = default!;
        TransferText(row, target, targetRow);
    }

    public override void Leave(int row, int last, Column? target, int targetRow)
    {
        Transfer(row, target, targetRow);
        if (row != last)
            Transfer(last, this, row);
    }

    public override object? GetObject(int row) => Values[row];

    public override void CopyTo(World.EntityManager manager, Entity entity, int row) => manager.AddComponent(entity, Values[row]);

    public override void TearDown(Delegate action, Entity entity, int row)
    {
        if (action is Action<Entity, T> withEntity)
            withEntity(entity, Values[row]);
        else
            ((Action<T>)action)(Values[row]);
    }

    protected virtual void Drop(int row)
    {
    }
}

/// <summary>Each <see cref="Multi{T}"/> in it brings its elements along.</summary>
sealed class MultiColumn<T>(World.ComponentTypeInfo info) : Column<Multi<T>>(info) where T : IMultiComponent
{
    static readonly Stack<SnapshotList<T>> spareLists = [];

    public static SnapshotList<T> TakeList() => spareLists.Count > 0 ? spareLists.Pop() : new SnapshotList<T>();

    public override void CopyTo(World.EntityManager manager, Entity entity, int row)
    {
        foreach (var element in Values[row].Elements!)
            manager.AddMultiComponent(entity, element);
    }

    protected override void Drop(int row)
    {
        Values[row].Elements!.Clear();
        spareLists.Push(Values[row].Elements!);
    }
}
