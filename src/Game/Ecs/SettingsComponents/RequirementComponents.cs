namespace VazuZududuv;

/// <summary>The player level that an object or a resource needs.</summary>
public struct PlayerLevelRequirement(int level, bool ignoreMegaCheat = false) : IFieldObjectSettings, IResourceSettings
{
    [Field] int _level = level;
    [Field] bool _ignoreMegaCheat = ignoreMegaCheat;

    public readonly int Level => Game.IsMegaCheat && !_ignoreMegaCheat ? 0 : _level;

    public static implicit operator int(PlayerLevelRequirement requirement) => requirement.Level;
}

/// <summary>The quest that must be completed first.</summary>
public struct QuestRequirement(Guid quest) : IFieldObjectSettings, ISerializable
{
    [Field] Guid _questGuid = quest;

    /// <summary>Lets content name the quest by its settings instead of its Guid.</summary>
    [Field] public QuestSettings? EditorOnlyQuestSettings;

    public readonly Guid Quest => _questGuid == Guid.Empty && EditorOnlyQuestSettings != null ? EditorOnlyQuestSettings.Guid : _questGuid;

    public void Serialize(World.Serializer serializer)
    {
        _questGuid = Quest;
        serializer.Serialize(ref _questGuid);
    }
}

public struct QuestCondition(Guid quest) : IComponent
{
    Guid _quest = quest;

    /// <summary>Also true when no quest is required.</summary>
    public readonly bool IsQuestDone() => _quest == Guid.Empty || Game.Quests?.IsQuestCompleted(_quest) == true;
}

/// <summary>How many of an object the player may own, by player level.</summary>
public struct CountOnPlayerLevel(SortedDictionary<int, int> countsOnLevel, bool ignoreMegaCheat = false) : IComponent
{
    const int CheatCount = 99;

    public SortedDictionary<int, int> CountsOnLevel = countsOnLevel;
    bool _ignoreMegaCheat = ignoreMegaCheat;

    public CountOnPlayerLevel(int level, int count) : this(new SortedDictionary<int, int> { [level] = count }) { }

    public readonly int GetCount(int level)
    {
        if (Game.IsMegaCheat && !_ignoreMegaCheat)
            return CheatCount;
        // Walking through a sorted dictionary would allocate.
        for (var from = level; from >= 0; from--)
            if (CountsOnLevel.TryGetValue(from, out var count))
                return count;
        return 0;
    }

    public readonly bool IsFirstAllowedAt(int level) => GetCount(level) > 0 && GetCount(level - 1) < 1;

    /// <summary>The level from which the player may own more than this; 0 when there is none.</summary>
    public readonly int GetMinAvailableLevel(int currentCount)
    {
        if (!Game.IsMegaCheat)
            foreach (var (level, count) in CountsOnLevel)
                if (count > currentCount)
                    return level;
        return 0;
    }
}
