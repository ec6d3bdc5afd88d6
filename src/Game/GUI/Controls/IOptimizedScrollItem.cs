using System.Numerics;

namespace VazuZududuv;

/// <summary>A row of an <see cref="OptimizedScroll"/>. Rows are reused, so <see cref="Init"/> sets all that the row shows.</summary>
public interface IOptimizedScrollItem<in TParent, in TItem>
{
    /// <param name="index">The row's place in the list as it is shown.</param>
    void Init(TParent parent, TItem item, int index);
}

/// <summary>A row whose height depends on its item. The list asks its template, once for each item.</summary>
public interface IOptimizedScrollItemDynamicSize<in TItem>
{
    Vector2 GetSize(TItem item, Vector2 parentSize);
}
