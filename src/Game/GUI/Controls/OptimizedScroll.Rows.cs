/*
 * Turns a list of items into pooled rows under a scroll view's content, so that only the rows in
 * or near the view exist. Update drives it: it finds the range of rows to show from Offset, gives
 * back rows outside that range, corrects the content's size, scrolls to the end if asked and then
 * makes the missing rows. If the template has a dynamic size, positions come from measured items
 * in itemsCache; otherwise they are plain arithmetic on templateSize. Changes of a followed list
 * only adjust the filter, cache and flags and drop the rows, which the next Update makes anew.
 */
using System.Numerics;

namespace VazuZududuv;

public sealed partial class OptimizedScroll
{
    /// <summary>Keeps a row under each item that is in view.</summary>
    sealed class ItemsController<TParent, TItem> : ItemsController<TItem>
    {
        readonly TParent parent;
        readonly Action? onUpdated;
        /// <summary>
        /// Null when the items are no BindingList; nothing is followed then.
        /// </summary>
        readonly BindingList<TItem>? bindingItems;
        /// <summary>
        /// Keyed by row number. A row has at most one entry, because AddRow is called only after
        /// ContainsKey has said no.
        /// </summary>
        readonly Dictionary<int, GuiRect> containers = [];

        /// <summary>The first measured item in view.</summary>
        int currentIndex;

        /// <summary>The last item is in view, so the list follows what is appended.</summary>
        bool isLastElement;
        /// <summary>
        /// Raised by OnAdded and used up by the next Update.
        /// </summary>
        bool needScrollToEnd;

        /// <summary>The frame in which a list is filled also makes its dialog, so rows that are spread over frames begin after it.</summary>
        bool isFirstFrame = true;

        /// <summary>The next way to the end is a jump.</summary>
        bool hardScroll;
        /// <summary>
        /// A count and not a flag, because a new glide may begin before an earlier one has reported
        /// its end.
        /// </summary>
        int scrollToEndAnimation;

        public ItemsController(OptimizedScroll list, TParent parent, IReadOnlyList<TItem> items, IOptimizedScrollItem<TParent, TItem> template,
            Action? onUpdated, Predicate<TItem>? filter) : base(list, items, (Behaviour)template, filter)
        {
            (this.parent, this.onUpdated) = (parent, onUpdated);
            // Measuring and sizing go by ItemsCount, so the filter has to be applied first.
            UpdateFilter();
            bindingItems = items as BindingList<TItem>;
            bindingItems?.OnChanged += OnListChanged;
            if (templateDynamicSize != null)
                MeasureFirstView();
            UpdateContentSize();
        }

        public override int ActiveItemsCount => containers.Count;

        /// <summary>How far the list is scrolled down.</summary>
        float Offset
        {
            get => Content.AnchoredPosition.Y;
            set => Content.AnchoredPosition = Content.AnchoredPosition with { Y = value };
        }

        float ViewHeight => list.ScrollRect.Viewport!.Gui!.Size.Y;

        /// <summary>
        /// Zero when the content is shorter than the view: 900 in a view of 600 gives 300, but 400
        /// gives 0.
        /// </summary>
        float EndOffset => Math.Max(Content.Size.Y - ViewHeight, 0);

        /// <summary>Measures from the last item backwards: all of them, or just a view full when the list opens at its end.</summary>
        void MeasureFirstView()
        {
            // The cache starts behind the last item, so items measured backwards get starts below
            // zero. Once an item starts a view's height above zero, the view is full.
            // UpdateContentCache then shifts them all down to Top.
            cacheIndex = ItemsCount;
            for (var index = ItemsCount - 1; index >= 0; index--)
            {
                currentIndex = index;
                if (-GetItemCache(index).Start >= ViewHeight && list.startFromEnd)
                    break;
            }
            UpdateContentCache();
            Offset = list.startFromEnd ? EndOffset : 0;
        }

        public override void Unbind() => bindingItems?.OnChanged -= OnListChanged;

        /// <summary>
        /// No row number lies between 0 and -1, so all rows go.
        /// </summary>
        public override void ClearContainers() => KeepRows(0, -1);

        // ---- each frame

        public override void Update()
        {
            SortIfNeeded();
            // Both range searches need at least one item; Math.Clamp throws if its upper bound of
            // -1 is below 0.
            if (ItemsCount == 0)
                return;
            var (first, last) = templateDynamicSize == null ? FindFixedRange() : FindMeasuredRange();
            // Kept for OnAdded, which runs between updates and needs to know whether the end was
            // in view before the new item came.
            isLastElement = last == ItemsCount - 1;
            KeepRows(first, last);
            // Waits for the end of a drag, as it may move Offset. The flag stays up until then.
            if (needCacheUpdate && !list.ScrollRect.IsDragging)
                UpdateContentCache();
            if (needScrollToEnd && !list.ScrollRect.IsDragging)
                ScrollToEnd();
            // Cleared during a drag, too: that request to scroll is dropped, not postponed.
            needScrollToEnd = false;
            // With rowsPerFrame 2 and five rows in view, successive updates make 0, 2, 2 and 1
            // rows.
            var allowed = list.rowsPerFrame == 0 ? int.MaxValue : isFirstFrame ? 0 : list.rowsPerFrame;
            isFirstFrame = false;
            for (var row = first; row <= last && allowed > 0; row++)
                if (!containers.ContainsKey(row))
                {
                    AddRow(row);
                    allowed--;
                }
        }

        public override SceneObject JumpTo(int row)
        {
            SortIfNeeded();
            list.ScrollRect.StopMotion();
            // Both ways measure from the first line, so Top stays visible above the target. With
            // Top 10, a step of 100 and one column, row 3 is placed at 310 and Offset becomes 300.
            var start = templateDynamicSize == null ? row / itemsInGroup * (templateSize.Y + Gap) : GetItemCache(row).Start - Top;
            Offset = Math.Clamp(start, 0, EndOffset);
            // Made at once, whatever rowsPerFrame allows, because the caller gets the object back.
            if (!containers.ContainsKey(row))
                AddRow(row);
            return containers[row].Object;
        }

        (int First, int Last) FindFixedRange()
        {
            var (top, step) = (Offset - Top, templateSize.Y + Gap);
            var first = itemsInGroup * (int)MathF.Floor(top / step);
            var oneAhead = itemsInGroup * (int)MathF.Ceiling((top + ViewHeight - Top - Bottom) / step);
            var endOfLastLine = itemsInGroup * (int)MathF.Ceiling((top + ViewHeight) / step) - 1;
            return (Math.Clamp(first, 0, ItemsCount - 1), Math.Clamp(Math.Max(oneAhead, endOfLastLine), 0, ItemsCount - 1));
        }

        (int First, int Last) FindMeasuredRange()
        {
            // The list may have shrunk since the last search. The search then walks on from the
            // old place: with ends at 100, 200 and 300, Offset 250 leads to item 2, and going back
            // to 150 leads to item 1.
            currentIndex = Math.Min(currentIndex, ItemsCount - 1);
            while (currentIndex < ItemsCount - 1 && EndOf(currentIndex) < Offset)
                currentIndex++;
            while (currentIndex > 0 && EndOf(currentIndex - 1) >= Offset)
                currentIndex--;
            var last = currentIndex;
            while (last < ItemsCount - 1 && GetItemCache(last + 1).Start <= Offset + ViewHeight)
                last++;
            return (currentIndex, last);
        }

        void KeepRows(int first, int last)
        {
            // Dictionary allows Remove during its own enumeration, so no copy of the keys is
            // needed.
            foreach (var (row, rect) in containers)
                if (row < first || row > last)
                {
                    containers.Remove(row);
                    Pool.RecycleInstance(rect.Object);
                }
        }

        /// <summary>Makes room for items that were measured above the content's top, without moving what is seen.</summary>
        void UpdateContentCache()
        {
            if (itemsCache.Count > 0 && Top - itemsCache[0].Start is var lack and > 0)
            {
                // Cache, Offset and rows move by the same amount, which keeps the picture still.
                // With Top 10 and a first start of -290, all move by 300.
                ShiftCache(0, lack);
                Offset = Math.Max(Offset + lack, 0);
                foreach (var (row, rect) in containers)
                    Place(row, rect);
            }
            UpdateContentSize();
            needCacheUpdate = false;
        }

        void ScrollToEnd()
        {
            list.ScrollRect.StopMotion();
            if (hardScroll)
            {
                (Offset, hardScroll) = (EndOffset, false);
                return;
            }
            scrollToEndAnimation++;
            Content.Object.DOMoveAnchoredY(EndOffset).FinishCallback(() => scrollToEndAnimation--);
        }

        void AddRow(int row)
        {
            var instance = Pool.GetInstance(template.Object, Content.Object);
            instance.Active = true;
            var rect = instance.Gui!;
            rect.AnchorMin = rect.AnchorMax = Vector2.UnitY;
            // The size must be set before Place, which reads SizeDelta to allow for the pivot.
            rect.SizeDelta = templateDynamicSize == null ? templateSize : new Vector2(Content.Size.X, GetItemCache(IndexInRow(row)).Size);
            Place(row, rect);
            containers.Add(row, rect);
            instance.Get<IOptimizedScrollItem<TParent, TItem>>()!.Init(parent, GetItem(IndexInRow(row)), row);
        }

        void Place(int row, GuiRect rect)
        {
            var (line, column) = Math.DivRem(row, itemsInGroup);
            var (x, y) = templateDynamicSize == null
                ? (column * (templateSize.X + list.spacing.X), Top + line * (templateSize.Y + Gap))
                : (0, GetItemCache(row).Start);
            rect.AnchoredPosition = new Vector2(list.padding.X + x + rect.SizeDelta.X * rect.Pivot.X, -y - rect.SizeDelta.Y * (1 - rect.Pivot.Y));
        }

        // ---- changes of the items

        void OnListChanged(BindingChangedType type, int index)
        {
            // A changed item that was shown and no longer passes the filter is treated as removed.
            var isSeen = type switch
            {
                BindingChangedType.Added => OnAdded(index),
                BindingChangedType.Changed => ToFilteredIndex(index) >= 0 && (Passes(index) || OnRemoved(index)),
                BindingChangedType.Removed => OnRemoved(index),
                _ => OnCleared(),
            };
            // Changes that concern only items outside the filter end here, without a call of
            // onUpdated.
            if (!isSeen)
                return;
            Sort();
            // Update returns early for an empty list and would not shrink the content, so it is
            // done here.
            if (templateDynamicSize == null || ItemsCount == 0)
                UpdateContentSize();
            // Row numbers may stand for other items now, so no row is reused in place.
            ClearContainers();
            onUpdated?.Invoke();
        }

        bool OnAdded(int index)
        {
            if (!Passes(index))
                return false;
            AppendToFilter(index);
            // During a glide the last item may not be in view yet, but the list still counts as
            // following.
            needScrollToEnd |= isLastElement || scrollToEndAnimation > 0;
            if (needScrollToEnd && templateDynamicSize != null)
                GetItemCache(ItemsCount - 1);
            return true;
        }

        bool OnRemoved(int index)
        {
            // Has to be translated before UpdateFilter, while the filter still knows the removed
            // item.
            index = ToFilteredIndex(index);
            UpdateFilter();
            if (index >= 0 && templateDynamicSize != null)
                RemoveFromCache(index);
            return index >= 0;
        }

        bool OnCleared()
        {
            UpdateFilter();
            if (templateDynamicSize != null)
            {
                // The next item to be added finds isLastElement set and the list jumps to it
                // instead of gliding. Update leaves the flag alone while the list is empty.
                itemsCache.Clear();
                (cacheIndex, hardScroll, isLastElement) = (0, true, true);
            }
            return true;
        }
    }
}
