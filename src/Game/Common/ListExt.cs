namespace VazuZududuv;

public static class ListExt
{
    /// <summary>Puts an item into its place in an ascending list. False when an equal one is there and no second is allowed.</summary>
    public static bool AddSorted<T>(this List<T> list, T item, bool allowDuplicate) where T : IComparable<T>
    {
        var place = list.BinarySearch(item);
        if (place >= 0 && !allowDuplicate)
            return false;
        list.Insert(place >= 0 ? place : ~place, item);
        return true;
    }
}
