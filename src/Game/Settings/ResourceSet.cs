namespace VazuZududuv;

/// <summary>An amount of a resource in a quest's reward.</summary>
public struct ResourceSet : IQuestData
{
    public Guid Resource;
    public int Count;
}
