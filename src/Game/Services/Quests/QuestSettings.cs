namespace VazuZududuv;

// Not built yet.
/// <summary>A quest's definition.</summary>
public class QuestSettings : SettingsObject
{
    [Field] public string id = "";
}
