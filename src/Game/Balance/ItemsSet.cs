namespace VazuZududuv;

/// <summary>Amounts by resource name: a cost, a reward, a capacity. In design data "wood": 3 says it all.</summary>
public class ItemsSet : Dictionary<string, ResourceMeta>
{
    public ItemsSet() { }

    /// <param name="completeCopy">
    /// Copies the amounts too, so that changes to them stay apart. Amounts with a fraction are drawn then, once and for all:
    /// whoever shows a price or a reward takes a copy, and pays that.
    /// </param>
    public ItemsSet(ItemsSet copy, bool completeCopy = false)
    {
        foreach (var (name, meta) in copy)
            Add(name, completeCopy ? new ResourceMeta(meta) : meta);
    }

    /// <summary>The amount that stands for the set where only one is shown; null when it is empty.</summary>
    public ResourceMeta? FirstAmount
    {
        get
        {
            foreach (var (_, meta) in this)
                return meta;
            return null;
        }
    }
}

/// <summary>Plain counts by name.</summary>
public class ObjectsSet : Dictionary<string, int>
{
    public ObjectsSet() { }

    public ObjectsSet(ObjectsSet copy) : base(copy) { }

    public ObjectsSet(ItemsSet items)
    {
        foreach (var (name, meta) in items)
            Add(name, meta.Count);
    }

    /// <summary>What stands in both is added up.</summary>
    public void AddAll(ObjectsSet more)
    {
        foreach (var (name, count) in more)
            this[name] = this.GetValueOrDefault(name) + count;
    }
}
