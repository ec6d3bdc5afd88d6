using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// A vertical list of any length of which only the rows in view exist. It sits beside a <see cref="ScrollView"/> whose
/// content hangs from the top and has no layout of its own. It follows a <see cref="BindingList{T}"/> by itself.
/// </summary>
public sealed partial class OptimizedScroll : Behaviour, IGuiBehaviour, IPoolRecycleHandler
{
    /// <summary>Left, top, right, bottom.</summary>
    [Field] Vector4 padding;
    [Field] Vector2 spacing;

    /// <summary>How many items stand side by side.</summary>
    [Field] int itemsInGroup = 1;

    /// <summary>How many items beyond the one that is needed are measured with it.</summary>
    [Field] int virtualizeItems;
    [Field] bool startFromEnd;

    /// <summary>Spreads the making of heavy rows over frames. 0 makes all that are in view at once.</summary>
    [Field] int rowsPerFrame;

    ScrollView? scrollRect;
    ItemsController? itemsController;

    public ScrollView ScrollRect => scrollRect ??= Object.Get<ScrollView>()!;

    public int GetActiveItemsCount => itemsController?.ActiveItemsCount ?? ScrollRect.Content!.ChildCount;

    /// <summary>How many items had passed the filter when the list last heard of them.</summary>
    public int ItemsCount => itemsController?.ItemsCount ?? 0;

    /// <param name="onUpdated">Called after each change of a list that is followed.</param>
    public void Init<TParent, TItem>(TParent parent, IReadOnlyList<TItem>? items, IOptimizedScrollItem<TParent, TItem> template,
        Action? onUpdated = null, Predicate<TItem>? filter = null)
    {
        Release();
        itemsController = new ItemsController<TParent, TItem>(this, parent, items ?? [], template, onUpdated, filter);

        // Drags that begin between the rows must reach the list, too.
        if (ScrollRect.Viewport!.Get<Image>() == null)
            ScrollRect.Viewport.Add<Image>().Color = Color.White.WithAlpha(0);
        if (Object.IsActive && rowsPerFrame == 0)
            itemsController.Update();
    }

    /// <summary>Fills the rows in view anew.</summary>
    public void Refresh()
    {
        itemsController?.ClearContainers();
        itemsController?.Update();
    }

    /// <summary>Brings the line of a row to the top of the view, as far as the list reaches, and gives that row.</summary>
    public SceneObject JumpTo(int row) => itemsController!.JumpTo(row);

    public void Sort<TItem>(Comparison<TItem>? sortFunc) => Sort(1, sortFunc);

    /// <param name="state">Ascending from 1 up, else descending.</param>
    public void Sort<TItem>(int state, Comparison<TItem>? sortFunc) => (itemsController as ItemsController<TItem>)?.Sort(state, sortFunc);

    protected override void OnFrameEnd() => itemsController?.Update();

    public void OnPoolRecycled() => Release();

    protected override void OnDestroyed() => itemsController?.Unbind();

    void Release()
    {
        itemsController?.Unbind();
        itemsController?.ClearContainers();
        itemsController = null;
    }

    /// <summary>What the list needs of its rows without knowing their types.</summary>
    abstract class ItemsController
    {
        public abstract int ItemsCount { get; }
        public abstract int ActiveItemsCount { get; }

        public abstract void Update();

        public abstract SceneObject JumpTo(int row);

        /// <summary>Stops following the list of items.</summary>
        public abstract void Unbind();

        /// <summary>Gives every row back to the pool.</summary>
        public abstract void ClearContainers();
    }
}
