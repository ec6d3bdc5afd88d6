namespace Engine;

/// <summary>A file of settings: an object whose marked fields are filled from JSON.</summary>
public abstract class DataAsset : Living
{
    public string Key { get; internal set; } = "";
}
