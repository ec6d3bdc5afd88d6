namespace VazuZududuv;

/// <summary>Switches for those who make the game.</summary>
public class EditorSettings : DataAsset
{
    public bool IsSaveEnabled => true;
}
