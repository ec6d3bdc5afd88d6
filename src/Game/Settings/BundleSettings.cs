namespace VazuZududuv;

/// <summary>Content that belongs together, such as that of an event. Loading the bundle loads all of it.</summary>
public class BundleSettings : DataAsset
{
    [Field] public List<DataAsset> refs = [];
}
