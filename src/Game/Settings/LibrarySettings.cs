namespace VazuZududuv;

/// <summary>The chapters of the library.</summary>
public class LibrarySettings : DataAsset
{
    [Field] List<string> categories = [];

    public IReadOnlyList<string> Categories => categories;
}
