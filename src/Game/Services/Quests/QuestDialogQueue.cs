namespace VazuZududuv;

// Not built yet.
/// <summary>The talks of the story, one after another. So far each is over as soon as it comes.</summary>
public class QuestDialogQueue
{
    /// <summary>
    /// Whenever a world is shown, the dialogues of its quests that still have <see cref="DialogNeeded"/> are added again.
    /// So one that is here already is passed over, those of a world that is left are dropped, and a skipped one loses the tag.
    /// </summary>
    public void AddDialog(QuestDialog dialog, bool startDialog)
    {
        dialog.Entity.Remove<DialogNeeded>();
        dialog.Entity.Remove<NeedConfirm>();
    }

    public void OnUpdate() { }

    public bool HasQuestDialog() => false;
}
