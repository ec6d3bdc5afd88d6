/*
 * Proves that each kind of season task can be advanced by real play. Ways links a task's name to a
 * Way: a State that prepares the island, and a Play that does the work through the interface. The
 * main test applies the State, lets Draw make that task the only long one, plays, and reads the
 * goal. NameOf builds the names from the design data, and since they are compared with the keys of
 * Ways, a task that is added there without a way to play it fails the test.
 */
using static TestScenes.GamePlayer;
using DesignQuest = VazuZududuv.Balance.GoldPass.Quest;
using Goal = VazuZududuv.Goals.Goal;

namespace Tests;

/// <summary>A season's task can't be swapped, so play must bring every one forward, at the level at which it first comes.</summary>
public sealed class SeasonTasksStory : PlayerTest
{
    /// <summary>
    /// The State must be applied before Play, which expects its buildings, crops or goods to be
    /// there.
    /// </summary>
    sealed record Way(State State, Action<GamePlayer> Play);

    /// <summary>By the kind of goal and what it is about.</summary>
    static readonly Dictionary<string, Way> Ways = new()
    {
        ["SpendResourceAny energy"] = Clearing("stump"),
        ["ProductResource wheat"] = Harvest("wheat"),
        ["ProductResource turnip"] = Harvest("turnip"),
        ["ProductResource flax"] = Harvest("flax"),
        ["ProductResource porridge"] = Order("kitchen", "porridge"),
        ["ProductResource plank"] = Order("sawpit", "plank"),
        ["ProductResource brick"] = Order("kiln", "brick"),
        ["ProductResource flour"] = Order("windmill", "flour"),
        ["ProductResource nail"] = Order("smithy", "nail"),
        ["ProductResource cheese"] = Order("churnhouse", "cheese"),
        ["ProductResource cloth"] = Order("loom", "cloth"),
        ["ProductResource jam"] = Order("jam_cupboard", "jam"),
        ["CollectResource egg"] = Meal("hen"),
        ["CollectResource milk"] = Meal("cow"),
        ["CollectResource wool"] = Meal("sheep"),
        ["CollectResource berry"] = new(States.BesideTheHouse("berry_bush"), static player => player.Tap(Things("berry_bush")[^1])),
        ["CollectResource mushroom"] = Clearing("mushroom_ring"),
        ["CollectResource flower"] = Clearing("wildflowers"),
        ["RemoveObstacle stump"] = Clearing("stump"),
        ["RemoveObstacle bramble"] = Clearing("bramble"),
        ["RemoveObstacle pine"] = Clearing("pine"),
        ["RemoveObstacle tall_grass"] = Clearing("tall_grass"),
        ["RemoveObstacle clay_bank"] = Clearing("clay_bank"),
        ["MerchantDeal"] = new(States.MerchantsIn(15) + States.WithWares(50), static player => player.TradeWith(MerchantType.Ship)),
        ["OpenPandoraBox"] = new(States.BuildingStanding("pandora_box", 1), static player => player.OpenParcel()),
        ["Match3"] = new(States.BuildingStanding("match3", 1), static player =>
        {
            // The timer is removed first so that the table can be played right away.
            Thing("match3").Remove<Timer>();
            player.PlayDominoes();
        }),
    };

    public SeasonTasksStory() => _player.FrameTime = 1 / 20.0;

    public static TheoryData<string> Names => [.. Ways.Keys];

    static VazuZududuv.Balance.GoldPass Design => Game.BalanceManager.GoldPass;

    /// <summary>
    /// Long and short pools of all their keys in one list, so the same task can occur several
    /// times; callers pick one or remove duplicates.
    /// </summary>
    static List<DesignQuest> Tasks => [.. Design.QuestsLong.Values.Concat(Design.QuestsShort.Values).SelectMany(static pool => pool).Select(static entry => entry.Value)];

    /// <summary>
    /// Kind and subject, as in "ProductResource wheat", or the kind alone when the goal's id is no
    /// known setting, as in "Match3". The keys of Ways have to be written the same way.
    /// </summary>
    static string NameOf(DesignQuest task) => Game.Settings.TryGet((Settings)task.GoalGuid, out Entity kind) ? $"{task.GoalType} {kind.GetId()}" : task.GoalType;

    static Way Clearing(string id) => new(States.Owning("energy", 50), player =>
    {
        // The obstacle is placed during play and not by the State, so it stands there only after
        // the task was drawn.
        var obstacle = States.PutBesideTheHouse(id);
        player.Wait(0.5);
        player.Clear(obstacle);
    });

    static Way Harvest(string crop) => new(States.Ripe(crop), static player =>
    {
        player.Tap(Thing("garden_field"));
        // The first tap brings up the sickle, and harvesting is the drag of it back over the
        // field.
        var sickle = player.WaitFor<GardenFieldItem>();
        player.Wait(0.6);
        player.Drag(sickle, Thing("garden_field"));
    });

    /// <summary>
    /// The State already holds one finished order, so a single tap on the workshop is enough to
    /// collect it.
    /// </summary>
    static Way Order(string workshop, string product) => new(States.BuildingStanding(workshop, 1) + States.Ordered(workshop, done: 1, product), player => player.Tap(Thing(workshop)));

    static Way Meal(string animal) => new(States.WithAnimalsOfLevel(15) + States.Owning("wheat", 3) + States.Owning("grass", 9), player =>
    {
        var hungry = Creatures(animal)[0];
        player.Tap(hungry);
        // The panel is read from the animal after the tap, which is what opens it.
        hungry.Match(out BaseFieldGui panel);
        player.Answer((AnimalGui)panel.Gui, "_buttonDeal");
    });

    /// <summary>Makes it the season's only long task.</summary>
    Goal Draw(string name)
    {
        // Several entries can share a name; the one that comes at the lowest level is taken, as
        // the hardest case for the player's means.
        var task = Tasks.Where(task => NameOf(task) == name).MinBy(FirstLevel)!;
        States.AtLevel(FirstLevel(task)).Apply();
        // The pool must be replaced before the open tasks are destroyed, because their successors
        // are drawn from it within the next second.
        Design.QuestsLong = new() { [1] = [new(task, 1)] };
        SeasonTasks(daily: false).ForEach(static open => open.Destroy(imidiatly: true));
        _player.Wait(1);
        return GoalOf(SeasonTasks(daily: false).Single());

        // The index in GoalCount is the level, and 0 means that the task isn't given there: counts
        // of 0, 0, 0, 5 give level 3.
        static int FirstLevel(DesignQuest task) => task.GoalCount.FindIndex(static count => count > 0);
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Play_brings_a_task_forward(string name)
    {
        _player.StartIn(States.InSeason(2, 0));
        // Compared in both directions, so a key that no task uses fails as well as a task without
        // a way.
        Assert.Equal(Ways.Keys.Order(), Tasks.Select(NameOf).Distinct().Order());
        Ways[name].State.Apply();
        var goal = Draw(name);
        Assert.Equal(0, goal.CurrentValue);
        Ways[name].Play(_player);
        _player.Wait(1);
        // At least one step forward, and never beyond what the goal needs.
        Assert.InRange(goal.CurrentValue, 1, goal.NeedValue);
    }

    [Fact]
    public void Work_on_another_island_counts_once_also_after_a_start_there()
    {
        _player.StartIn(States.ReadyToSail + States.InSeason(2, 0) + States.Owning("energy", 500));
        Draw("SpendResourceAny energy");
        _player.SailTo(States.FirstIsland);
        var energy = Held("energy");
        // The first visit follows the voyage and the second a restart on the island, where the
        // work has to count just the same.
        for (var visit = 0; visit < 2; visit++)
        {
            _player.Wait(2);
            _player.CloseGreetings();
            Assert.Equal(States.FirstIsland, Game.CurrentWorld.Name);
            // Only an obstacle that costs energy and nothing else will do, since the check below
            // compares energy alone.
            _player.Clear(Game.CurrentWorld.Group<Position>().Enumerate<ObstacleBalance>()
                .First(static found => Game.FieldView!.IsReachable(found.Entity) && found.Component1.NeedResources?.Keys.SequenceEqual(["energy"]) == true).Entity);
            _player.ComeBackAfter(TimeSpan.Zero);
        }
        _player.Wait(1);
        var spent = GoalOf(SeasonTasks(daily: false).Single(static task => GoalOf(task) is VazuZududuv.Goals.SpendResource)).CurrentValue;
        // Both visits together: the energy lost equals the progress, so work that counted twice or
        // was forgotten at the restart shows here.
        Assert.Equal(energy - Held("energy"), spent);
        Assert.True(spent > 0);
    }

    [Fact]
    public void A_task_is_not_given_away_while_what_it_asks_for_has_yet_to_grow_back()
    {
        _player.StartIn(States.InSeason(2, 0));
        // With no ring left standing there is nothing to collect, and the task drawn next must
        // still begin at 0 and not as if it were already done.
        Things("mushroom_ring").ForEach(static ring => Game.FieldView!.DestroyEntity(ring, immediately: true));
        Assert.Equal(0, Draw("CollectResource mushroom").CurrentValue);
    }
}
