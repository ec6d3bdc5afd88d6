/*
 * Checks which events a deed of the player sends to the goals of an open quest. Listen starts the
 * game and opens a quest made of Listener goals, each of which writes its event as a short text
 * into the shared _heard list. A test then plays one deed by taps and drags, and AssertHeardOnce
 * looks for the expected texts. Listen must come before the deed, since nothing is recorded until
 * the quest has been resumed.
 */
using VazuZududuv.Goals;
using Goal = VazuZududuv.Goals.Goal;

namespace Tests;

/// <summary>What the player does reaches the goals of an open quest, each deed once.</summary>
public sealed class GoalEventStory : PlayerTest
{
    readonly List<string> _heard = [];

    /// <summary>
    /// Counts 1 for each event towards a target of int.MaxValue, so the goal stays unfinished and
    /// goes on listening for the whole test.
    /// </summary>
    sealed class Listener<T>(List<string> heard, Func<T, string> describe) : Goal<T>(int.MaxValue) where T : struct, IComponent
    {
        public override void SetIcon(EntityImage icon) { }

        public override void ShowHints() { }

        protected override int CheckEvent(Entity eventEntity, T e)
        {
            heard.Add(describe(e));
            return 1;
        }
    }

    static string Id(Guid settings) => ResourceMeta.GetName(settings);

    Listener<T> On<T>(Func<T, string> describe) where T : struct, IComponent => new(_heard, describe);

    /// <summary>Starts the game with a quest that listens to everything.</summary>
    Entity Listen(State state)
    {
        _player.StartIn(States.StoryTold + state);
        // With the question about spending crystals turned off, a purchase goes through on the
        // single tap that the buying test makes.
        Game.Options.ConfirmHard = false;
        Goal[] goals =
        [
            On<CollectEvent>(e => $"collect {e.Count} {Id(e.Settings)}"),
            On<ProductionCollectEvent>(e => $"produce {e.Count} {Id(e.Settings)}"),
            On<BuildingProductionCollectEvent>(e => $"{e.Count} from {Id(e.BuildingSettings)}"),
            On<GardenHarvestEvent>(e => $"harvest {Id(e.Settings)}"),
            On<SpendEvent>(e => $"spend {e.Count} {Id(e.Settings)}"),
            On<BuyEvent>(e => $"buy {e.Count} {Id(e.Settings)}"),
            On<MaxResourceEvent>(e => $"hold {e.Count} {Id(e.Settings)}"),
            On<ResourceExchanged>(e => $"exchange {Id(e.Resource)}"),
            On<AnimalFed>(e => $"feed {Id(e.Animal)}"),
            On<UpgradeEvent>(e => $"{Id(e.Settings)} at {e.Level}"),
            On<UpgradeFullEvent>(e => $"{Id(e.Settings)} at last"),
            On<BuildUpgradeEvent>(_ => "built"),
            On<ObstacleRemoveEvent>(e => $"work on {Id(e.Settings)}"),
            On<ObstacleFullRemoveEvent>(e => $"remove {Id(e.Settings)}"),
            On<ReachabilityUpdated>(_ => "reach"),
        ];
        var quest = Game.HomeWorld.CreateEntity();
        quest.Add(new IsOpen());
        Quests.Resume(quest, new QuestRuntime(new SideQuestSettings(), [new GoalGroup(goals)]));
        // One frame passes before the test acts, so the quest is in place when the first event
        // comes.
        _player.Frame();
        return quest;
    }

    /// <summary>
    /// Each text must occur exactly once, so a deed that is reported twice fails just as a missing
    /// one does. Further entries and their order do not matter. On failure the message lists
    /// everything that was heard.
    /// </summary>
    void AssertHeardOnce(params string[] deeds)
    {
        _player.Wait(1);
        Assert.True(deeds.All(deed => _heard.Count(heard => heard == deed) == 1), string.Join(", ", _heard));
    }

    /// <summary>
    /// Takes the first one that can be reached, since others of the same kind may be shut in.
    /// </summary>
    void Clear(string id) => _player.Clear(GamePlayer.Things(id).First(Game.FieldView!.IsReachable));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Clearing(bool isSteppedTwiceAsOfAPass)
    {
        var quest = Listen(States.Owning("energy", 10));
        // The extra component must not double what the quest hears, so both cases expect the same
        // list.
        if (isSteppedTwiceAsOfAPass)
            quest.Add(new GoldPassQuest());
        Clear("driftwood");
        AssertHeardOnce("spend 2 energy", "work on driftwood", "remove driftwood", "collect 2 wood");
        // Merely looked for, as reachability may be updated more than once.
        Assert.Contains("reach", _heard);
    }

    [Fact]
    public void Collecting_an_order()
    {
        Listen(States.AtLevel(8) + States.UsedKitchen + States.Ordered("kitchen", done: 1, "turnip_mash"));
        _player.Tap(GamePlayer.Thing("kitchen"));
        // One finished dish is reported in three ways: as collected, as produced, and as coming
        // from its building.
        AssertHeardOnce("collect 1 turnip_mash", "produce 1 turnip_mash", "1 from kitchen");
    }

    [Fact]
    public void Harvesting()
    {
        Listen(States.Ripe("turnip"));
        var bed = GamePlayer.Thing("garden_field");
        _player.Tap(bed);
        var sickle = _player.WaitFor<GardenFieldItem>();
        _player.Wait(0.6);
        _player.Drag(sickle, bed);
        AssertHeardOnce("harvest turnip");
        // A bed yields two turnips, and each comes as an event of its own with a count of 1. The
        // same text is therefore expected twice, which AssertHeardOnce would reject.
        Assert.Equal((2, 2), (_heard.Count(deed => deed == "collect 1 turnip"), _heard.Count(deed => deed == "produce 1 turnip")));
    }

    [Fact]
    public void Eating()
    {
        Listen(States.LongTable + States.Owning("turnip_mash", 1));
        _player.Tap(GamePlayer.Thing("altar"));
        var table = _player.WaitFor<AltarDialog>();
        var dish = table.Object.GetAllInChildren<AltarItem>().Single(item => item.RequiredResource.Name == "turnip_mash");
        _player.Drag(dish, GamePlayer.Find<AltarSlot>()!);
        _player.Answer(table, "_buttonEat");
        AssertHeardOnce("spend 1 turnip_mash");
        // The amount of energy is left open and just the first word of each text is compared. The
        // list must hold these two in this order and nothing else about energy, so spending some
        // would fail here.
        Assert.Equal(["collect", "produce"], _heard.Where(deed => deed.EndsWith(" energy")).Select(deed => deed.Split(' ')[0]));
    }

    [Fact]
    public void Feeding()
    {
        Listen(States.WithAnimalsOfLevel(5) + States.Owning("wheat", 3));
        _player.Tap(GamePlayer.Creatures("hen")[0]);
        _player.Answer(_player.WaitFor<AnimalGui>(), "_buttonDeal");
        // One meal takes 3 wheat and gives 1 egg at once.
        AssertHeardOnce("feed hen", "spend 3 wheat", "collect 1 egg", "produce 1 egg");
    }

    [Fact]
    public void Exchanging()
    {
        Listen(States.AtLevel(10) + States.Owning("wood", 4));
        var item = _player.OpenStorage().Object.GetAllInChildren<StorageItem>().Single(item => item.Entity.GetId() == "wood");
        _player.Answer(item, "_selfButton");
        _player.Wait(0.5);
        _player.Tap(item.Object.GetInChildren<StorageExchangeButton>()!);
        AssertHeardOnce("exchange wood");
    }

    [Fact]
    public void Buying_what_a_stage_lacks()
    {
        // The stage asks for 6 sticks and he has 2, so 4 are bought. The event about holding
        // reports the new total of 6, not the 4 that were added.
        Listen(States.Owning("sticks", 2) + States.Owning("hard", 500));
        _player.Tap(GamePlayer.Thing("house"));
        var slot = _player.WaitFor<UpgradeDialogGoalSlot>();
        _player.Wait(0.6);
        _player.Tap(slot.ActionButton.Object.GetInChildren<Button>()!);
        AssertHeardOnce("buy 4 sticks", "collect 4 sticks", "produce 4 sticks", "hold 6 sticks");
    }

    [Fact]
    public void Upgrading_to_the_last_level()
    {
        Listen(States.AtLevel(40));
        var house = GamePlayer.Thing("house");
        // The number of levels is known just after the start, so the state that puts the house one
        // level below its last is applied to the running game instead of being passed to Listen.
        var last = house.Match(out BuildingBalance balance) ? balance.Levels.Count : 0;
        (States.BuildingAtLevel("house", last - 1) + States.ReadyFor("house")).Apply();
        _player.Frame();
        UpgradeWindow.Open(house, isStorage: false);
        _player.Wait(1);
        foreach (var slot in Stage.Root.GetAllInChildren<UpgradeDialogGoalSlot>())
            _player.Tap(slot.ActionButton.Object.GetInChildren<Button>()!);
        // The upgrade must have begun before he goes away, or the five days would pass without
        // finishing it.
        _player.WaitFor(house.Has<Upgrading>);
        _player.Away(TimeSpan.FromDays(5));
        AssertHeardOnce($"house at {last}", "house at last", "built");
    }

    [Fact]
    public void What_happens_as_the_island_is_left_does_not_wait_for_the_return()
    {
        Listen(States.NewPlayer);
        Game.ToIslandView("teaspoon");
        // Every check registers another LastDeed with the home world, so one is waiting whichever
        // step turns out to be the last.
        _player.WaitFor(() =>
        {
            // The game lets go of this in the very step in which it leaves.
            Game.HomeWorld.WorldDisposable.Add(new LastDeed());
            return Game.CurrentWorld != Game.HomeWorld;
        });
        _player.Wait(3);
        // Forgets what was heard on leaving, so a "built" found afterwards could have come only
        // from an event kept until the return.
        _heard.Clear();
        Game.ToHomeView();
        _player.Wait(3);
        Assert.DoesNotContain("built", _heard);
    }

    /// <summary>
    /// Pushes its event from Dispose, at the moment when the home world lets go of what it holds.
    /// </summary>
    sealed class LastDeed : IDisposable
    {
        public void Dispose() => Events.Push(new BuildUpgradeEvent());
    }
}
