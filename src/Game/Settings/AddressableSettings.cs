namespace VazuZududuv;

/// <summary>Up to which player level the installed content suffices.</summary>
public class AddressableSettings : DataAsset
{
    [Field] int loadingBaseMaxLevel;
    [Field] int baseMaxLevel;

    public int LoadingBaseMaxLevel => LimitOf(loadingBaseMaxLevel);
    public int BaseMaxLevel => LimitOf(baseMaxLevel);

    static int LimitOf(int level) => level >= 1 ? level : int.MaxValue;
}
