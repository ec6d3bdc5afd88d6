namespace VazuZududuv;

public enum WorldType
{
    Home,
    Island,

    /// <summary>Another player's island.</summary>
    Guest,

    /// <summary>No world: only content that is fetched.</summary>
    Bundle,
}
