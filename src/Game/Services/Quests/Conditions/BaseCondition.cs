namespace VazuZududuv;

/// <summary>A question about the game that a quest or a tutorial may ask in every frame.</summary>
public abstract class BaseCondition : IQuestData
{
    public abstract bool IsTrue();
}
