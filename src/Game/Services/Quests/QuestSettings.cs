namespace VazuZududuv;

// Not built yet.
/// <summary>A quest's definition.</summary>
public class QuestSettings : SettingsObject, IQuestData
{
    [Field] public string id = "";
}
