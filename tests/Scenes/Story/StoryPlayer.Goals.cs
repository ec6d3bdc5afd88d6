using VazuZududuv.Goals;
using Goal = VazuZududuv.Goals.Goal;

namespace TestScenes;

// What he is after. Most goals need nothing but their hint; a new kind that needs more gets a line in Pursue.
public sealed partial class StoryPlayer
{
    /// <summary>For so long he leaves alone what he could do nothing for.</summary>
    static readonly TimeSpan _rest = TimeSpan.FromSeconds(30);

    readonly Dictionary<object, TimeSpan> _putAside = [];
    readonly HashSet<object> _waitingForEnergy = [];

    /// <summary>The errand has ended at an obstacle for which he is too tired.</summary>
    bool _lacksEnergy;

    /// <summary>He wants to hold so much of a resource.</summary>
    sealed record Need(Guid Resource, int Count)
    {
        public string Name => ResourcesSettings.GetResourceName(Resource);

        public static Need More(Guid resource, int count) => new(resource, VazuZududuv.Resource.GetValue(resource) + count);
    }

    static IEnumerable<QuestSettings> OpenQuests =>
        Game.Quests.Definitions.Where(quest => Game.CurrentWorld.Quests.TryGet(quest.Guid, out Entity entity) && entity.Has<IsOpen>() && !entity.Has<IsCompleted>()
            && entity.Has<QuestPanelItem>());

    static Goal? NextGoal(QuestSettings quest) => quest.Goals.FirstOrDefault(goal => !goal.IsCompleted);

    bool PursueQuests() => OpenQuests.ToList().Exists(quest => NextGoal(quest) is { } next && Try(next, () => Pursue(quest, next)));

    bool IsPutAside(object matter)
    {
        if (Energy >= Fed)
            _waitingForEnergy.Clear();
        return _putAside.GetValueOrDefault(matter) > Diary.Played || _waitingForEnergy.Contains(matter);
    }

    bool Try(object matter, Func<bool> errand)
    {
        if (IsPutAside(matter))
            return false;
        _lacksEnergy = false;
        var hasHelped = errand();
        if (_lacksEnergy)
            _waitingForEnergy.Add(matter);
        else if (!hasHelped)
            _putAside[matter] = Diary.Played + _rest;
        return hasHelped;
    }

    bool Pursue(QuestSettings quest, Goal goal)
    {
        Diary.Note($"{quest.ID}: {goal.GetType().Name} {goal.CurrentValue}/{goal.NeedValue}");
        AskForHint(quest, goal);
        return goal switch
        {
            ProductionCollectResource making => FollowHint(Need.More(making.Wanted, goal.NeedValue - goal.CurrentValue)),
            GardenHarvestAnyResource => FollowHint(Need.More(States.GuidOf("turnip"), goal.NeedValue - goal.CurrentValue)),
            FeedAnimal when IsAtHome => Feed(PointedAnimal()),
            _ => FollowHint(need: null),
        };
    }

    void AskForHint(QuestSettings quest, Goal goal)
    {
        // One that is open already may go at any moment.
        _player.Happens(() => !goal.Entity.Has<QuestTooltip>(), atMost: 5);
        Tap(GamePlayer.ItemOf(quest.ID) ?? throw new InvalidOperationException($"{quest.ID} isn't in the column of quests."));
        if (!_player.Happens(goal.Entity.Has<QuestTooltip>, atMost: 1) || !goal.Entity.Match(out QuestTooltip tooltip))
            throw new Distraction();
        _player.Wait(Glance);
        if (goal.IsCompleted || !goal.Entity.Has<QuestTooltip>())
            throw new Distraction();
        _player.Answer(PartsOf<QuestGoalSlot>(tooltip)[quest.Goals.ToList().IndexOf(goal)], "_magnifierButton");
    }

    /// <summary>A full bar that doesn't give way asks for a building.</summary>
    bool PursueLevel() =>
        IsAtHome && Game.Olimp is { IsExperienceCollected: true, AreAllBuildingsCompleted: false } && !OpenQuests.Any() && HasBeenQuiet && Try(Game.Olimp, () =>
        {
            Diary.Note("looks what the level asks for");
            Answer(GamePlayer.Hud, "_olimpProgressionButton");
            return FindWhatTheLevelAsks(_player.WaitFor<OlimpProgressionDialog>());
        });

    /// <summary>No quest has ended just now, so none is about to begin.</summary>
    bool HasBeenQuiet => !_player.Happens(() => OpenQuests.Any() || IsAboutToBeSpokenTo, atMost: Quests.QuestDefaultDelay + 2);

    /// <summary>He goes where the story is.</summary>
    bool Travel()
    {
        var island = Game.IslandsController.activeStoryIsland.Name;
        var hasStory = !string.IsNullOrEmpty(island) && Game.Quests.GetCompleteQuestsCount(island) < Game.Quests.GetQuestsCountByWorldName(island);
        if (OpenQuests.Any() || IsAtHome != hasStory || !HasBeenQuiet)
            return false;
        Tap(GamePlayer.Hud.MapButton);
        return Serve(_player.WaitFor<MapWindow>(), need: null);
    }
}
