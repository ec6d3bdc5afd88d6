namespace VazuZududuv;

/// <summary>The layers that say which camera sees an object.</summary>
public static class LayerMasks
{
    public const int Default = ObjectLayer.Default;
    public const int Perspective = ObjectLayer.Perspective;
}
