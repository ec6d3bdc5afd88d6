using System.Numerics;
using System.Text.RegularExpressions;
using VazuZududuv.Goals;
using Goal = VazuZududuv.Goals.Goal;

namespace Tests;

/// <summary>Single goals, read as from a quest file and stepped by the running game.</summary>
public sealed class GoalTests : PlayerTest
{
    public GoalTests() => _player.StartIn(States.AtLevel(9));

    /// <summary>"@wood" in the keys stands for that thing's Guid.</summary>
    static Goal Read(string type, string keys)
    {
        var quest = new QuestSettings();
        keys = Regex.Replace(keys, @"@(\w+)", id => $"'{States.GuidOf(id.Groups[1].Value)}'");
        ObjectSerializer.Deserialize($$"""{ "goals": [{ "$type": "VazuZududuv.Goals.{{type}}, VazuZududuvAssembly", {{keys}} }] }""", quest);
        return quest.Goals[0];
    }

    Goal Begin(string type, string keys) => Begin(Read(type, keys));

    Goal Begin(Goal goal)
    {
        var quest = Game.HomeWorld.CreateEntity();
        quest.Add(new IsOpen());
        Quests.Resume(quest, new QuestRuntime(new SideQuestSettings(), [new GoalGroup([goal])]));
        _player.Frame();
        return goal;
    }

    static Guid Of(string id) => States.GuidOf(id);

    [Fact]
    public void Each_goal_counts_its_own_events_only()
    {
        (string Type, string Keys, int Value)[] cases =
        [
            ("CollectResource", "_resource: @wood", 5),
            ("CollectGroupResource", "_resourceGroup: { settingsObjects: [{ guid: @wood }, { guid: @clay }] }", 12),
            ("ProductionCollectResource", "_resource: @plank", 2),
            ("BuildingProductionResource", "_building: @kitchen", 3),
            ("BuildingProductionResource", "_building: @kiln", 0),
            ("GardenHarvestAnyResource", "", 1),
            ("SpendResource", "_resource: @energy, _worldType: 0", 4),
            ("SpendResource", "_resource: @energy, _worldType: 2", 0),
            ("SpendResource", "_resource: @wood, _worldType: 4", 0),
            ("ExchangeResource", "", 1),
            ("ExchangeResource", "_anyResource: false, _resource: @clay", 0),
            ("UpgradeBuildAnyBuilding", "", 1),
            ("RemoveGroupObstacle", "_obstacles: { settingsObjects: [{ guid: @oak }, { guid: @stump }] }", 1),
            ("RemoveObstacle", "_obstacle: @thistle", 0),
            ("GoalMerchantDeal", "", 1),
            ("GoalMerchantDeal", "_type: 1", 0),
            ("FeedAnimal", "", 2),
            ("FeedAnimal", "_anyAnimal: false, _animal: @hen", 1),
            ("OpenPandoraBoxGoal", "", 1),
            ("Match3", "", 0),
            ("WatchAdsGoal", "", 0),
        ];
        var goals = cases.Select(row => Begin(row.Type, "count: 99, " + row.Keys)).ToList();
        Events.Push(new CollectEvent(Of("wood"), 5));
        Events.Push(new CollectEvent(Of("clay"), 7));
        Events.Push(new CollectEvent(Of("plank"), 11));
        Events.Push(new ProductionCollectEvent(Of("plank"), 2));
        Events.Push(new BuildingProductionCollectEvent(Of("kitchen"), 3));
        Events.Push(new GardenHarvestEvent(Of("wheat"), 1));
        Events.Push(new SpendEvent(Of("energy"), 4));
        Events.Push(new ResourceExchanged(Of("wood")));
        Events.Push(new BuildUpgradeEvent());
        Events.Push(new ObstacleRemoveEvent(Of("stump"), Entity.Null, ""));
        Events.Push(new MerchantDealCompleted(MerchantType.Ship));
        Events.Push(new AnimalFed(Of("hen")));
        Events.Push(new AnimalFed(Of("cow")));
        Events.Push(new PandoraBoxOpened());
        _player.Wait(0.1);
        Assert.Equal(cases, cases.Zip(goals, (row, goal) => row with { Value = goal.CurrentValue }));

        var icon = new SceneObject("icon", Game.Gui!.DialogsContainer).Add<EntityImage>();
        Assert.All(goals, goal =>
        {
            goal.SetIcon(icon);
            Assert.True(icon.image.Enabled);
            goal.ShowHints();
            _player.Wait(0.5);
        });
    }

    [Fact]
    public void What_is_held_goes_up_and_down_and_a_purchase_counts_though_it_is_spent_at_once()
    {
        States.Owning("wood", 40).Apply();
        var goal = Begin("AccumulateResource", "_resource: @wood, count: 100");
        Assert.Equal(40, goal.CurrentValue);
        States.Owning("wood", 20).Apply();
        _player.Frame();
        Assert.Equal(20, goal.CurrentValue);
        Events.Push(new MaxResourceEvent(Of("wood"), 120));
        _player.Wait(0.1);
        Assert.True(goal.IsCompleted);
    }

    [Theory]
    [InlineData("wood", "save", 30)]
    [InlineData("wood", "", 0)]
    [InlineData("compass", "save", 30)]
    [InlineData("compass", "", 0)]
    public void Only_an_islands_own_resource_counts_from_the_stock_or_is_excused(string id, string location, int value)
    {
        States.Owning("wood", 50).Apply();
        Game.BalanceManager.ResourcesBalance.GetDescription(id)!.ResourceLocation = location;
        Assert.Equal(value, Begin("CollectResource", $"_resource: @{id}, count: 30, _countCollected: true").CurrentValue);
    }

    [Theory]
    [InlineData("CollectResource")]
    [InlineData("AccumulateResource")]
    public void A_resource_that_is_gone_from_the_data_holds_nobody_up(string type) =>
        Assert.True(Begin(type, $"_resource: '{Guid.NewGuid()}', count: 3").IsCompleted);

    [Fact]
    public void A_hint_points_at_what_is_in_reach_and_lays_a_trail_to_what_is_not()
    {
        Begin("RemoveObstacle", "_obstacle: @thistle").ShowHints();
        var others = Trails();
        var marked = others.ConvertAll(static other => other.TargetEntity);
        var nearest = GamePlayer.Things("thistle").Where(Game.FieldView!.IsReachable).OrderBy(HintNavigation.DistanceTo).Take(5);
        Assert.Empty(marked.Except(nearest));
        _player.WatchHint();
        var thistle = GamePlayer.PointedThing();
        Assert.Equal(("thistle", true), (thistle.GetId(), Game.FieldView!.IsReachable(thistle)));
        Assert.Equal(4, others.Count);
        Assert.All(others, other => Assert.True(other is { IsFullPath: false } && other.TargetEntity != thistle && other.TargetEntity.GetId() == "thistle"));
        Assert.DoesNotContain(others, other => Game.FieldView!.IsUnderFog(other.TargetEntity));

        _player.Wait(4);
        Begin("RemoveSpecificObstacle", "_tag: 'cork'").ShowHints();
        var trail = Assert.Single(Trails());
        Assert.Equal(("cork", true), (trail.TargetEntity.GetId(), trail.IsFullPath));
        _player.Frame();
        Assert.True(trail.TargetEntity.Match(out Position cell, out Size size));
        var middle = Game.FieldView!.MiddleOf(cell.Value, size);
        Assert.Contains(Stage.Root.GetAllInChildren<Waypoint>(), ring => Vector2.Distance(ring.Object.Get<CanvasTarget>()!.WorldPosition.XY(), middle) < 0.01f);

        static List<WaypointSettings> Trails() => [.. Game.CurrentWorld.Group().Enumerate<WaypointSettings>().Select(found => found.Component1)];
    }

    [Fact]
    public void What_can_only_be_done_at_home_points_the_way_there_from_an_island()
    {
        States.ReadyToSail.Apply();
        Game.ToIslandView(States.FirstIsland);
        _player.Wait(3);
        (string Type, string Keys)[] goals =
        [
            ("BuildBuilding", "building: @kiln"), ("BuildingProductionResource", "_building: @kitchen"), ("CollectResource", "_resource: @egg"),
            ("GardenHarvestAnyResource", ""), ("UpgradeBuildAnyBuilding", ""), ("FeedAnimal", ""), ("GoalMerchantDeal", ""), ("VisitHomeIsland", ""),
        ];
        Assert.All(goals, goal =>
        {
            HintsHelper.ClearStage();
            _player.Wait(1);
            Assert.False(GamePlayer.IsPointedAt(GamePlayer.Hud.MapButton));
            Read(goal.Type, goal.Keys).ShowHints();
            _player.WatchHint();
            Assert.True(GamePlayer.IsPointedAt(GamePlayer.Hud.MapButton));
        });
    }

    [Fact]
    public void To_build_anything_leads_past_what_waits_for_a_higher_level_to_what_can_be_had_today()
    {
        // The quay's site is there from the first day, and waits for level 8.
        (States.AtLevel(5) + States.BuildingAtLevel("house", 1) + States.LongTable + States.BuildingStanding("larder", 1)).Apply();
        Read("UpgradeBuildAnyBuilding", "").ShowHints();
        _player.WatchHint();
        Assert.True(GamePlayer.IsPointedAt(GamePlayer.Hud.BuildButton));

        States.AtLevel(8).Apply();
        HintsHelper.ClearStage();
        Read("UpgradeBuildAnyBuilding", "").ShowHints();
        _player.WatchHint();
        Assert.True(CanUpgradeSystem.CanUpgradeWithoutResources(GamePlayer.PointedThing()));
    }

    [Theory]
    [InlineData(1, true, false, false, false)]
    [InlineData(2, true, false, false, true)]
    [InlineData(1, false, true, false, true)]
    [InlineData(2, false, true, true, true)]
    public void A_stage_of_a_site_is_no_level(int level, bool isSite, bool isBuilt, bool isUpgraded, bool isRestored)
    {
        (isSite ? States.BuildingAtStage("house", level) : States.BuildingAtLevel("house", level)).Apply();
        string[] types = ["BuildBuilding", "UpgradeBuilding", "RestoreBuilding"];
        Assert.Equal([isBuilt, isUpgraded, isRestored], types.Select(type => Begin(type, "building: @house").IsCompleted));
    }

    [Fact]
    public void The_last_obstacles_do_for_all_that_are_missing_even_when_they_go_together()
    {
        var thistles = GamePlayer.Things("thistle").Where(Game.FieldView!.IsReachable).Take(2).ToList();
        foreach (var other in new List<Entity>([.. Game.HomeWorld.MultipleObjects[Of("thistle")]]).Except(thistles))
            Game.FieldView!.DestroyEntity(other, immediately: false);
        var goal = Begin("RemoveObstacle", "_obstacle: @thistle, count: 5");
        foreach (var thistle in thistles)
        {
            Assert.False(goal.IsCompleted);
            thistle.Set(new RewardPaid());
            Events.Push(new ObstacleRemoveEvent(Of("thistle"), thistle, ""));
            _player.Frame();
        }
        Assert.Equal(5, goal.CurrentValue);

        Assert.True(Begin("RemoveObstacle", "_obstacle: @sandcastle").IsCompleted);
        Assert.True(Goal.TryCreateGoal("RemoveObstacle", Of("sandcastle"), 5, out var ofPass));
        Assert.False(Begin(ofPass).IsCompleted || Goal.TryCreateGoal("removeobstacle", default, 1, out _));
    }

    [Fact]
    public void Landmarks_that_were_done_before_all_count_and_a_missing_one_holds_nobody_up()
    {
        foreach (var id in new[] { "home_bell", "gherkin", "candlestick" })
            GamePlayer.Thing(id).Set(new ObjectTag("ruin"));
        GamePlayer.Thing("candlestick").Set(new Level(2));
        Game.HomeWorld.CreateEntity().Add(new RemovedObstacle("cork", Of("cork")));
        (Goal Goal, int Value)[] cases =
        [
            (Begin("RestoreSpecificObject", "_tag: 'ruin', _level: 2, count: 3"), 1),
            (Begin("RestoreFullSpecificObject", "_tag: 'ruin', count: 3"), 1),
            (Begin("RestoreFullObject", "_restorable: @candlestick, count: 2"), 1),
            (Begin("RestoreFullObject", "_restorable: @teaspoon_bell, count: 2"), 2),
            (Begin("RestoreSpecificObject", "_tag: 'nowhere', count: 2"), 2),
            (Begin("RemoveSpecificObstacle", "_tag: 'cork', count: 2"), 1),
            (Begin("RemoveSpecificObstacle", "_tag: 'nowhere', count: 2"), 2),
            (Begin("RevealObject", "_tag: 'house'"), 1),
            (Begin("RevealObject", "_tag: 'cork'"), 0),
        ];
        var ahead = Begin("RestoreSpecificObject", "_tag: 'ruin', _level: 2, count: 3");
        ahead.SetCurrentValue(2);
        _player.Wait(1.2);
        Assert.Equal(cases.Select(row => row.Value), cases.Select(row => row.Goal.CurrentValue));
        Assert.Equal(2, ahead.CurrentValue);
    }

    [Theory]
    [InlineData(0.4f, false)]
    [InlineData(0.95f, true)]
    public void The_view_goes_to_what_was_revealed_only_if_that_is_out_of_sight(float x, bool isMoved)
    {
        var house = GamePlayer.Thing("house");
        _player.ShowAt(x, 0.5f, house);
        var view = Game.Camera!.Object.Position;
        Begin("RevealObject", "_tag: 'house'").End();
        _player.Wait(4);
        Assert.Equal(isMoved, view != Game.Camera.Object.Position);
    }

    [Fact]
    public void A_slow_frame_loses_no_minute()
    {
        var goal = Begin(new PlayDurationGoal(300));
        _player.FrameTime = 0.25;
        _player.Wait(59);
        Assert.Equal(0, goal.CurrentValue);
        _player.FrameTime = 2.5;
        _player.Wait(12);
        Assert.Equal(60, goal.CurrentValue);
    }

    [Fact]
    public void Entries_count_when_more_than_a_quarter_of_an_hour_lies_between_them()
    {
        var goal = Begin(new EnterTheGame(9));
        var counts = new List<int> { goal.CurrentValue };
        foreach (var minutes in new[] { 10, 10, 15, 1 })
        {
            goal.Entity.Match(out StartTimestamp last);
            goal.Entity.Set(new StartTimestamp(last.Value - minutes * 60));
            goal.Begin(goal.Entity);
            counts.Add(goal.CurrentValue);
        }
        Assert.Equal([1, 1, 2, 2, 3], counts);
    }
}
