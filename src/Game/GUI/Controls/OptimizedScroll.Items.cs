/*
 * Turns the rows of a list into items and keeps their heights. A row becomes an item in two steps:
 * IndexInRow undoes the sorting, then GetItem undoes the filter. With a template of fixed size the
 * content's height follows from the number of items; a template that gives sizes itself is asked
 * item by item, and the answers form one unbroken run that grows at either end. UpdateFilter and
 * SortIfNeeded have to run before the indices reflect a change.
 */
using System.Numerics;

namespace VazuZududuv;

public sealed partial class OptimizedScroll
{
    /// <summary>
    /// Which items pass the filter, in which order they stand and how high they are. An index here counts only the items
    /// that pass; heights and starts run downwards from the top of the content.
    /// </summary>
    abstract class ItemsController<TItem>(OptimizedScroll list, IReadOnlyList<TItem> items, Behaviour template, Predicate<TItem>? filter) : ItemsController
    {
        protected readonly OptimizedScroll list = list;
        protected readonly Behaviour template = template;
        protected readonly Vector2 templateSize = template.Object.Gui!.Size;
        /// <summary>
        /// At least 1, since the number of lines is found by dividing by it.
        /// </summary>
        protected readonly int itemsInGroup = Math.Max(list.itemsInGroup, 1);
        protected readonly IOptimizedScrollItemDynamicSize<TItem>? templateDynamicSize = template as IOptimizedScrollItemDynamicSize<TItem>;

        /// <summary>The measured items, one after the other from <see cref="cacheIndex"/> on.</summary>
        protected readonly List<(float Start, float Size)> itemsCache = [];
        /// <summary>
        /// The index of the first measured item: itemsCache[i] belongs to item cacheIndex + i.
        /// </summary>
        protected int cacheIndex;

        /// <summary>Items were measured or removed since the content got its height.</summary>
        protected bool needCacheUpdate;

        /// <summary>
        /// Ascending, as the binary search needs; AppendToFilter keeps it so by taking only the
        /// last item.
        /// </summary>
        readonly List<int> filteredIndexToIndex = [];
        /// <summary>
        /// Empty means unsorted: rows and indices are then the same.
        /// </summary>
        readonly List<int> sortIndices = [];
        Comparison<TItem>? sortFunc;
        int sortState = 1;
        bool sortItems;

        protected GuiRect Content => list.ScrollRect.Content!.Gui!;
        protected float Top => list.padding.Y;
        protected float Bottom => list.padding.W;
        protected float Gap => list.spacing.Y;

        public override int ItemsCount => filter == null ? items.Count : filteredIndexToIndex.Count;

        public TItem GetItem(int index) => items[filter == null ? index : filteredIndexToIndex[index]];

        // ---- filter

        protected void UpdateFilter()
        {
            filteredIndexToIndex.Clear();
            for (var i = 0; filter != null && i < items.Count; i++)
                if (filter(items[i]))
                    filteredIndexToIndex.Add(i);
        }

        /// <summary>The index under which an item of the whole list was last shown; negative when it was filtered out.</summary>
        protected int ToFilteredIndex(int index) => filter == null ? index : filteredIndexToIndex.BinarySearch(index);

        protected bool Passes(int index) => filter == null || filter(items[index]);

        protected void AppendToFilter(int index)
        {
            if (filter == null)
                return;
            if (index != items.Count - 1)
                throw new NotSupportedException("A filtered list takes new items only at its end.");
            filteredIndexToIndex.Add(index);
        }

        // ---- order

        public void Sort(int sortState, Comparison<TItem>? sortFunc)
        {
            (this.sortState, this.sortFunc) = (sortState, sortFunc);
            Sort();
            ClearContainers();
        }

        /// <summary>
        /// Only asks for a sort. Until SortIfNeeded runs, IndexInRow answers from the old order.
        /// </summary>
        public void Sort() => sortItems = true;

        protected void SortIfNeeded()
        {
            if (!sortItems)
                return;
            sortItems = false;
            sortIndices.Clear();
            if (sortFunc == null)
                return;
            sortIndices.AddRange(Enumerable.Range(0, ItemsCount));
            // The sign is taken before the direction is applied, because int.MinValue stays
            // negative when negated. Equal items may come out in any order.
            sortIndices.Sort((a, b) => (sortState >= 1 ? 1 : -1) * Math.Sign(sortFunc(GetItem(a), GetItem(b))));
        }

        protected int IndexInRow(int row) => sortIndices.Count > 0 ? sortIndices[row] : row;

        // ---- heights

        public void UpdateContentSize()
        {
            // Rounds up: 7 items in groups of 3 give (7 + 2) / 3 = 3 lines.
            var lines = (ItemsCount + itemsInGroup - 1) / itemsInGroup;
            var end = templateDynamicSize == null ? Top + lines * (templateSize.Y + Gap)
                : itemsCache.Count == 0 ? Top
                : itemsCache[^1].Start + itemsCache[^1].Size;
            Content.SetHeight(end + Bottom);
        }

        /// <summary>Measures what is missing on the way there. Items measured in front of the others may start above the content.</summary>
        protected (float Start, float Size) GetItemCache(int index)
        {
            var reach = Math.Max(list.virtualizeItems, 0);
            // Pulls the run back when it would reach past the last item: with 10 items, 4 of them
            // measured from 8 on, it now begins at 6.
            cacheIndex = Math.Clamp(ItemsCount - itemsCache.Count, 0, cacheIndex);
            // The run can't have holes, so a far jump measures everything in between. For index
            // 20, a reach of 3 and a run from 25 on, this measures 24 down to 17.
            while (cacheIndex > Math.Max(index - reach, 0))
            {
                var height = Measure(--cacheIndex);
                itemsCache.Insert(0, ((itemsCache.Count > 0 ? itemsCache[0].Start - Gap : 0) - height, height));
            }
            while (cacheIndex + itemsCache.Count <= Math.Min(index + reach, ItemsCount - 1))
                itemsCache.Add((itemsCache.Count > 0 ? itemsCache[^1].Start + itemsCache[^1].Size + Gap : Top, Measure(cacheIndex + itemsCache.Count)));
            return itemsCache[index - cacheIndex];
        }

        protected float EndOf(int index) => GetItemCache(index) is var (start, size) ? start + size : 0;

        float Measure(int index)
        {
            needCacheUpdate = true;
            // The height is left open and only Y is used. The width is that of the content at this
            // moment; a later change of width doesn't touch heights already kept.
            return templateDynamicSize!.GetSize(GetItem(index), new Vector2(Content.Size.X, float.MaxValue)).Y;
        }

        /// <summary>
        /// Expects an index that counts only passing items; a negative one would pass for an item
        /// before the run. Removing such an earlier item renumbers the run but leaves its starts
        /// alone.
        /// </summary>
        protected void RemoveFromCache(int index)
        {
            var at = index - cacheIndex;
            if (at < 0)
                cacheIndex--;
            if (at < 0 || at >= itemsCache.Count)
                return;
            var height = itemsCache[at].Size;
            itemsCache.RemoveAt(at);
            // With a gap of 10, heights 100, 50 and 80 start at 0, 110 and 170; without the
            // second, the third moves up by 60 to 110.
            ShiftCache(at, -height - Gap);
        }

        protected void ShiftCache(int from, float by)
        {
            for (var i = from; i < itemsCache.Count; i++)
                itemsCache[i] = (itemsCache[i].Start + by, itemsCache[i].Size);
            needCacheUpdate = true;
        }
    }
}
