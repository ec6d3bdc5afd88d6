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

    /// <summary>With so much he goes back to what waits for energy.</summary>
    int _energyAwaited = Fed;

    /// <summary>He wants to hold so much of a resource.</summary>
    sealed record Need(Guid Resource, int Count)
    {
        /// <summary>In place of a resource he wants the next level of a building.</summary>
        public static readonly Need Upgrade = new(Guid.Empty, 0);

        /// <summary>He has the ingredients, and looks for no more.</summary>
        public bool IsAtHand { get; init; }

        public bool IsMet => VazuZududuv.Resource.GetValue(Resource) >= Count;

        public override string ToString() => this == Upgrade ? "an upgrade" : $"{Count} {Name}";

        public string Name => ResourcesSettings.GetResourceName(Resource);

        public static Need More(Guid resource, int count) => new(resource, VazuZududuv.Resource.GetValue(resource) + count);
    }

    /// <summary>Of the event islands' invitations a regular follows the first, and lets the others pass.</summary>
    IEnumerable<QuestSettings> OpenQuests =>
        Game.Quests.Definitions.Where(quest => Game.CurrentWorld.Quests.TryGet(quest.Guid, out Entity entity) && entity.Has<IsOpen>() && !entity.Has<IsCompleted>()
            && entity.Has<QuestPanelItem>() && (!entity.Has<ManualRun>() || _isRegular && quest.ID == Invitation));

    static Goal? NextGoal(QuestSettings quest) => quest.Goals.FirstOrDefault(goal => !goal.IsCompleted);

    bool PursueQuests() => OpenQuests.ToList().Exists(quest => NextGoal(quest) is { } next && Attend(quest.ID, next, () => Pursue(quest, next)));

    bool IsPutAside(object matter)
    {
        if (Energy >= _energyAwaited)
            _waitingForEnergy.Clear();
        return _putAside.GetValueOrDefault(matter) > Diary.Played || _waitingForEnergy.Contains(matter);
    }

    bool Try(object matter, Func<bool> errand)
    {
        if (IsPutAside(matter))
            return false;
        _lacksEnergy = false;
        try
        {
            var hasHelped = errand();
            if (_lacksEnergy)
                _waitingForEnergy.Add(matter);
            else if (!hasHelped)
                PutAside(matter);
            return hasHelped;
        }
        // What has sent him on a voyage would send him again as soon as he is back.
        catch (Exception exception) when (_isRegular && (exception is not Distraction || IsUnderWay))
        {
            PutAside(matter);
            throw;
        }
    }

    void PutAside(object matter) => _putAside[matter] = Diary.Played + _rest * (_isRegular ? 6 : 1);

    bool IsTooTiredFor(int cost)
    {
        _energyAwaited = Math.Max(cost, Fed);
        return _lacksEnergy = cost > Energy;
    }

    bool Pursue(QuestSettings quest, Goal goal)
    {
        Diary.Note($"{quest.ID}: {goal.GetType().Name} {goal.CurrentValue}/{goal.NeedValue}");
        AskForHint(quest, goal);
        return goal switch
        {
            ProductionCollectResource making => Seek(Need.More(making.Wanted, goal.NeedValue - goal.CurrentValue)),
            AccumulateResource hoarding when _isRegular => Seek(new Need(hoarding.Wanted, goal.NeedValue)),
            UpgradeBuilding => FollowHint(Need.Upgrade),
            OpenPandoraBoxGoal => GamePlayer.IsParcelWaiting && Open(Built("pandora_box"), need: null),
            NotificationsGoal or RateUsGoal => Leave(hasHelped: false),
            GardenHarvestAnyResource => FollowHint(Need.More(States.GuidOf("turnip"), goal.NeedValue - goal.CurrentValue)),
            FeedAnimal when IsAtHome => Feed(PointedAnimal()),
            _ => FollowHint(need: null),
        };
    }

    bool Seek(Need need)
    {
        Wish(need);
        return FollowHint(need);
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
        IsAtHome && Game.Olimp is { IsExperienceCollected: true, AreAllBuildingsCompleted: false } && !OpenQuests.Any() && HasBeenQuiet && Try(Game.Olimp, LookWhatTheLevelAsks);

    bool LookWhatTheLevelAsks()
    {
        Diary.Note("looks what the level asks for");
        Answer(GamePlayer.Hud, "_olimpProgressionButton");
        return FindWhatTheLevelAsks(_player.WaitFor<OlimpProgressionDialog>());
    }

    /// <summary>No quest has ended just now, so none is about to begin.</summary>
    bool HasBeenQuiet => !_player.Happens(() => OpenQuests.Any() || IsAboutToBeSpokenTo, atMost: Quests.QuestDefaultDelay + 2);

    /// <summary>He goes where the story is.</summary>
    bool Travel()
    {
        if (OpenQuests.Any() || IsAtHome != HasIslandStory || !HasBeenQuiet)
            return false;
        Tap(GamePlayer.Hud.MapButton);
        return Serve(_player.WaitFor<MapWindow>(), need: null);
    }
}
