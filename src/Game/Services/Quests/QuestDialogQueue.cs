namespace VazuZududuv;

// Not built yet.
/// <summary>The talks of the story, one after another. Nobody has anything to say yet.</summary>
public class QuestDialogQueue
{
    public bool HasQuestDialog() => false;
}
