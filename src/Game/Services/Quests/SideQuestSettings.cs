namespace VazuZududuv;

// Not built yet.
/// <summary>A small quest's definition.</summary>
public class SideQuestSettings : Internal.QuestSettings
{
    [Field] public string id = "";
    [Field] public string worldName = "";
}
