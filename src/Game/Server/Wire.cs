using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>Reads the members of what the server sends. A value of the wrong kind fails the read.</summary>
static class Wire
{
    /// <summary>It may be missing, but not null.</summary>
    public static T Plain<T>(this JObject? data, string key, T missing = default) where T : struct => data?[key] is { } value ? value.ToObject<T>() : missing;

    /// <summary>The objects in a list; none when it is no list.</summary>
    public static IEnumerable<JObject> Objects(this JToken? list) => (list as JContainer)?.Children().OfType<JObject>() ?? [];

    public static int FindIndex<T>(this BindingList<T> list, Predicate<T> match)
    {
        for (var i = 0; i < list.Count; i++)
            if (match(list[i]))
                return i;
        return -1;
    }

    public static void RemoveAll<T>(this BindingList<T> list, Predicate<T> match)
    {
        for (var i = 0; i < list.Count; i++)
            if (match(list[i]))
                list.RemoveAt(i--);
    }

    /// <summary>Adds the item, or puts it in place of the first that matches.</summary>
    public static void Put<T>(this BindingList<T> list, T item, Predicate<T> match)
    {
        if (list.FindIndex(match) is >= 0 and var index)
            list[index] = item;
        else
            list.Add(item);
    }

    /// <summary>All items are read before the list changes, so one that can't be read leaves it whole.</summary>
    public static void Refill<T>(this ICollection<T> list, IEnumerable<T> items)
    {
        var read = items.ToList();
        list.Clear();
        read.ForEach(list.Add);
    }
}
