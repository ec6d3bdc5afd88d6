namespace VazuZududuv;

/// <summary>A quest, by the identity of its definition.</summary>
public record struct Quest(Guid Guid) : IComponent, ISerializable
{
    public Guid Guid = Guid;

    /// <summary>Whether the entity runs a quest that has arrived at this stage.</summary>
    public static bool IsStage(Entity entity, Guid stage) =>
        entity.Match(out QuestRuntime runtime) && entity.Match(out QuestStageRuntime current)
        && current.Index >= 0 && current.Index < runtime.Actions.Count && runtime.Actions[current.Index].Guid == stage;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Guid);

    public static implicit operator Guid(Quest quest) => quest.Guid;
    public static implicit operator Quest(Guid guid) => new(guid);
}

/// <summary>A completed story quest.</summary>
public record struct QuestDone(Guid Guid) : IComponent, ISerializable
{
    public Guid Guid = Guid;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Guid);

    public static implicit operator QuestDone(Guid guid) => new(guid);
}

/// <summary>A stage that the quest has passed.</summary>
public struct Stage(Guid guid) : IMultiComponent, ISerializable
{
    public Guid Guid = guid;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Guid);
}

/// <summary>How far a goal of the quest has come.</summary>
public struct Goal(Guid guid, int currentValue) : IMultiComponent, ISerializable
{
    public Guid Guid = guid;
    public int CurrentValue = currentValue;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Guid, "guid");
        serializer.Serialize(ref CurrentValue, "current_value");
    }
}

/// <summary>Quests, islands, merchants and puzzles are done; a story quest is also closed when finalized.</summary>
public struct IsCompleted(bool finalized) : IComponent, ISerializable
{
    public bool Finalized = finalized;

    public void Serialize(World.Serializer serializer)
    {
        if (serializer.IsReading || Finalized)
            serializer.Serialize(ref Finalized);
    }
}

/// <summary>The reward has been collected.</summary>
public struct IsCollected : IComponent;

/// <summary>The player hasn't seen it yet.</summary>
public struct New : IComponent;

/// <summary>The quest has started and waits for the player's consent.</summary>
public struct NeedConfirm(bool isConfirmed) : IComponent, ISerializable
{
    public bool IsConfirmed = isConfirmed;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref IsConfirmed, "IsConfirmed");
}

/// <summary>A running quest: its definition and its stages.</summary>
public struct QuestRuntime(IQuestSettings quest, IReadOnlyList<IQuestRuntime> actions) : IComponent
{
    public IQuestSettings Quest = quest;
    public IReadOnlyList<IQuestRuntime> Actions = actions;
}

/// <summary>The stage that a running quest or tutorial is at; -1 before the first.</summary>
public struct QuestStageRuntime(int index) : IComponent
{
    public int Index = index;

    public static implicit operator int(QuestStageRuntime stage) => stage.Index;
    public static implicit operator QuestStageRuntime(int index) => new(index);
}

/// <summary>The dialogue before or after the quest has yet to play.</summary>
public struct DialogNeeded : IComponent
{
    public struct Added : IEventAdded<DialogNeeded>;
}

/// <summary>The quest's tooltip is to open.</summary>
public struct NeedTooltip : IComponent;

/// <summary>The quest waits for its island to start it.</summary>
public struct ManualRun : IComponent;

/// <summary>The quest closes without paying out.</summary>
public struct Skip : IComponent;

public struct SideQuest : IComponent;
public struct EventSideQuest : IComponent;
public struct SideQuestsEnded : IComponent;
public struct SideQuestsNotCollected : IComponent;

public struct GoldPassQuest(int group, string goalType, Guid goalGuid, int goalCount, ResourceMeta reward) : IComponent, ISerializable
{
    public int Group = group;
    public string GoalType = goalType;
    public Guid GoalGuid = goalGuid;
    public int GoalCount = goalCount;
    public ResourceMeta? Reward = reward;

    /// <summary>What analytics calls it.</summary>
    public readonly string ReportName => Game.Settings.TryGet(GoalGuid, out ID id) ? $"{GoalType}_{id.Value}" : GoalType;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Group, "Group");
        serializer.Serialize(ref GoalType, "GoalType");
        serializer.Serialize(ref GoalGuid, "GoalGuid");
        serializer.Serialize(ref GoalCount, "GoalCount");
        serializer.Serialize(ref Reward, "Reward");
    }
}

/// <summary>The gold pass quest is renewed every day.</summary>
public struct Daily : IComponent;

public struct TutorialIndex(int value) : IComponent, ISerializable
{
    public int Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);

    public static implicit operator int(TutorialIndex index) => index.Value;
    public static implicit operator TutorialIndex(int value) => new(value);
}

/// <summary>The running tutorial and its number, counted from 1. A loaded one has no steps.</summary>
public struct TutorialComponent : IComponent
{
    public IReadOnlyList<IQuestRuntime> Actions;
    public int Number;

    public TutorialComponent(IReadOnlyList<IQuestRuntime> actions, int number)
    {
        (Actions, Number) = (actions, number);
        foreach (var action in actions)
            action.IsStarted = false;
    }

    /// <summary>The first step also while the lesson has not begun; null when there are none.</summary>
    public readonly IQuestRuntime? StepAt(QuestStageRuntime stage) => Utils.GetSafeItem(Actions, stage.Index);

    /// <summary>Nothing is reported when a tutorial begins, only when it is done.</summary>
    public readonly void OnStart() { }

    /// <summary>Reports how far new players get.</summary>
    public readonly void OnDone()
    {
        if (Number == 1)
            Analytics.TutorialStart();
        if (Game.Tutorial?.TutorialsCount() == Number)
            Analytics.TutorialFinished();
        else
            Analytics.TutorialStep(Number);
    }
}
