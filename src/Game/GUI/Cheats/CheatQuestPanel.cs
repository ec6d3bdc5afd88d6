/*
 * Lists the quests of the current world that are not completed, open or awaiting confirmation,
 * with a button to start each.
 */
namespace VazuZududuv;

/// <summary>Starts any quest of this island that hasn't begun.</summary>
public class CheatQuestPanel : WindowBehaviour
{
    [Field] public CheatQuestButton QuestButton = null!;
    [Field] public SceneObject ButtonContainer = null!;

    public void Show() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        // Quests without settings are left out, because Initialize reads the ID from them
        // unchecked.
        var waiting = Game.CurrentWorld.Group<Without<IsCompleted, IsOpen, NeedConfirm>>().Enumerate<Quest>().ToList().Select(static found => found.Component1.Guid);
        ButtonContainer.Fill(QuestButton, waiting.Where(static quest => Game.Quests.GetQuestSettings(quest) != null), static (button, quest) => button.Initialize(quest));
    }
}

public class CheatQuestButton : Behaviour, IGuiBehaviour
{
    [Field] Button _button = null!;
    [Field] Label _questIdText = null!;

    Quest _quest;

    public void Initialize(Guid quest)
    {
        _quest = quest;
        _questIdText.Text = Game.Quests.GetQuestSettings(quest)!.ID;
        // Initialize can run again on the same button; the old listener goes first, so that one
        // click starts the quest once.
        _button.RemoveListeners();
        _button.Init(OnClick, addDefaultSound: true);
    }

    void OnClick()
    {
        Game.Quests.StartQuest(_quest);
        // The list is built only on opening, so the started quest's button has to be taken away
        // here.
        Object.Active = false;
    }
}
