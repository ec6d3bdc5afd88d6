namespace VazuZududuv;

// Not built yet.
/// <summary>A small quest's definition.</summary>
public class SideQuestSettings : QuestSettings, IQuestSettings
{
    [Field] public string worldName = "";
}
