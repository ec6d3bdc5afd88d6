namespace VazuZududuv;

/// <summary>Up to which player level the installed content suffices.</summary>
public class AddressableSettings : DataAsset
{
    [Field] int loadingBaseMaxLevel;
    [Field] int baseMaxLevel;
    [Field] Item[] baseItems = [];
    [Field] DataAsset[] excludeItems = [];

    /// <summary>What an installation must hold, and what it may leave out.</summary>
    public IReadOnlyList<Item> BaseItems => baseItems;
    public IReadOnlyList<DataAsset> ExcludeItems => excludeItems;

    public int LoadingBaseMaxLevel => LimitOf(loadingBaseMaxLevel);
    public int BaseMaxLevel => LimitOf(baseMaxLevel);

    static int LimitOf(int level) => level >= 1 ? level : int.MaxValue;

    public sealed class Item : IFieldGroup
    {
        [Field] public DataAsset? item;
        [Field] public string label = "";
    }
}
