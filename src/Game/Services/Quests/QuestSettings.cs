namespace VazuZududuv;

/// <summary>A quest's definition.</summary>
public class QuestSettings : SettingsObject
{
    [Field] public string id = "";
}
