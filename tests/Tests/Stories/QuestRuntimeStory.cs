/*
 * Hands the game small quests written as JSON and follows them as they open, advance, pay and are
 * recorded, through kills, new downloads and voyages. `Quest` and the other builders make the
 * JSON, and `Tell` gives the whole list to the game and comes back to it. A quest is known by its
 * number: `GuidOf` turns it into a guid, by which the lookups find its entity in the current world
 * or its record in the home world. `Prizes` counts the rewards against the amount held after the
 * first start, so a double payment shows as a wrong sum.
 */
using Newtonsoft.Json.Linq;
using VazuZududuv.Goals;

namespace Tests;

/// <summary>Small quests of the test's own, which come as downloaded design data, from their start to their record.</summary>
public sealed class QuestRuntimeStory : IDisposable
{
    /// <summary>The reward of all quests here. Nothing else on a new island gives any.</summary>
    const string Prize = "hard";

    readonly GamePlayer _player = new();
    readonly int _prizesAtFirst;

    /// <summary>The first start makes the settings known, by which the quests name things.</summary>
    public QuestRuntimeStory()
    {
        _player.StartIn(States.StoryTold + States.Owning("energy", 30));
        _prizesAtFirst = Held(Prize);
    }

    int Prizes => Held(Prize) - _prizesAtFirst;

    /// <summary>
    /// The number fills the first part and the rest is fixed, so the same number gives the same
    /// guid in the JSON and in the lookups, and different numbers never collide.
    /// </summary>
    static Guid GuidOf(int quest) => new SerializableGuid((uint)quest, 7, 7, 7);

    /// <summary>
    /// The cast is needed because `JObject.FromObject` accepts only what serializes to an object; a
    /// plain `Guid` becomes a string and would throw.
    /// </summary>
    static JObject Numbers(Guid guid) => JObject.FromObject((SerializableGuid)guid);

    /// <summary>
    /// `$type` is put first, because Json.NET by default expects it ahead of the other properties
    /// when it picks the class to create.
    /// </summary>
    static JObject Typed(string type, object keys) =>
        new(new JProperty("$type", $"VazuZududuv.{type}, VazuZududuvAssembly"), JObject.FromObject(keys).Properties());

    /// <summary>
    /// Without `keys` the quest has just a guid and an id, so it has no goals and completes by
    /// itself once it opens. `keys` must not hold `guid` or `id` again, since a `JObject` refuses a
    /// second property of the same name.
    /// </summary>
    static JObject Quest(int number, object? keys = null) =>
        new(new JProperty("guid", Numbers(GuidOf(number))), new JProperty("id", $"q{number}"), JObject.FromObject(keys ?? new { }).Properties());

    /// <summary>
    /// Each count becomes an entry of its own for the same resource: `Reward(2, 3)` is two entries
    /// and pays 5 in all.
    /// </summary>
    static object[] Reward(params int[] counts) => [.. counts.Select(count => new { Resource = States.GuidOf(Prize), Count = count })];

    static JObject[] After(params int[] quests) => [.. quests.Select(quest => Typed("Actions.RequiredQuest", new { quest = GuidOf(quest) }))];

    static JObject Collect(string resource, int count) => Typed("Goals.CollectResource", new { _resource = States.GuidOf(resource), count });

    /// <summary>A person's name serves as the line, since it is a text that exists.</summary>
    static JObject Line(string person, string? speaker = "pell") =>
        Typed("Actions.PhraseAction", new { character = speaker == null ? Guid.NewGuid() : States.GuidOf(speaker), id = person });

    /// <summary>
    /// Looks only in the current world. A quest that has no entity there gives the default entity.
    /// </summary>
    static Entity EntityOf(int quest) => Game.CurrentWorld.Quests.TryGet(GuidOf(quest), out Entity entity) ? entity : default;

    static bool IsOpen(int quest) => EntityOf(quest).Has<IsOpen>();

    /// <summary>
    /// Reads the home world's records whatever world is current, so it also answers for quests that
    /// were done on an island.
    /// </summary>
    static bool IsDone(int quest) => Game.HomeWorld.DoneQuests.ContainsKey(GuidOf(quest));

    /// <summary>
    /// One value for each goal, in the order in which the goals were written. The quest must be
    /// among the loaded definitions.
    /// </summary>
    static int[] Progress(int quest) => [.. Game.Quests.GetQuestSettings(GuidOf(quest))!.Goals.Select(goal => goal.CurrentValue)];

    /// <summary>
    /// The list replaces the one before: a quest that is left out of the next call is gone from the
    /// definitions.
    /// </summary>
    void Tell(params object[] quests) => _player.ComeBackToQuests(new JArray(quests).ToString());

    /// <summary>
    /// Saves first, so the kill loses nothing that has happened up to this moment. Tests that want
    /// the game's own saving use `WaitForSave` instead.
    /// </summary>
    void Kill()
    {
        Assert.True(Game.SaveForce());
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
    }

    /// <summary>
    /// The tests count on one grass from each thistle.
    /// </summary>
    void PullThistle() => _player.Clear(GamePlayer.Things("thistle").First(Game.FieldView!.IsReachable));

    /// <summary>Waits for somebody to speak, and gives the person whose name is the line.</summary>
    string Hear()
    {
        _player.WaitFor(() => !Game.Gui!.Character.IsEmpty);
        _player.Wait(1);
        var said = GamePlayer.TextsOf(Game.Gui!.Character).Split(" | ");
        // `Single` fails when neither line or both are on the screen. A test that uses another
        // line has to add its name here.
        return new[] { "almonds", "far_away" }.Single(person => said.Contains(Strings.Get("dialogs/" + person)));
    }

    void TapAway() => _player.Tap(new System.Numerics.Vector2(600, 400));

    /// <summary>
    /// The quests here have ids such as `q1` and no titles among the texts, so complaints about
    /// `quests/q` are expected and left out.
    /// </summary>
    List<string> ErrorsBeyondTitles => _player.Errors.FindAll(static error => !error.Contains("quests/q"));

    [Fact]
    public void Each_goal_keeps_its_own_progress_and_the_next_quest_follows()
    {
        // The goal of 0 wood is met from the start, and the two grass goals differ only in what
        // they need. Quest 2 replaces the default delay by none, and quest 3 asks for a level that
        // is not reached here.
        Tell(Quest(1, new { goals = new[] { Collect("wood", 0), Collect("grass", 1), Collect("grass", 3) }, _rewardItems = Reward(2, 3), ShowTarget = false }),
            Quest(2, new { _questRequirements = After(1), goals = new[] { Collect("grass", 1) }, DefaultDelay = false, CustomDelay = 0 }),
            Quest(3, new { _requiredLevel = 2 }));
        Assert.False(IsOpen(1));
        // A quest opens only after the default delay; the tenth of a second takes the clock just
        // past it.
        _player.Wait(Quests.QuestDefaultDelay + 0.1);
        Assert.Equal((true, false, false), (IsOpen(1), IsOpen(2), IsOpen(3)));

        PullThistle();
        PullThistle();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        _player.Frame();
        // Two thistles bring two grass: the second goal stops at its need of 1, the third stands
        // at 2 of 3. Both values must have come through the save.
        Assert.Equal([0, 1, 2], Progress(1));
        Assert.Equal(0, Prizes);

        PullThistle();
        _player.WaitFor(() => IsOpen(2), atMost: 3);
        _player.WaitForCounters();
        // The two reward entries add up to 5. Quest 2 begins at 0, since grass gathered before it
        // opened does not count for it.
        Assert.Equal((5, true, 0), (Prizes, IsDone(1), Progress(2)[0]));
        Assert.Equal((1, 3), (Game.Quests.GetCompleteQuestsCount("save"), Game.Quests.GetQuestsCountByWorldName("save")));
        Assert.Empty(ErrorsBeyondTitles);
    }

    /// <summary>
    /// The number of frames moves the first kill along the completing and paying of quest 1, from
    /// the moment it opens to well after it.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(40)]
    [InlineData(200)]
    public void A_reward_is_paid_once_wherever_the_game_ends(int framesAfterTheStart)
    {
        Tell(Quest(1, new { _rewardItems = Reward(5) }), Quest(2, new { _questRequirements = After(1), _rewardItems = Reward(100) }));
        _player.WaitFor(() => IsOpen(1));
        for (var i = 0; i < framesAfterTheStart; i++)
            _player.Frame();
        Kill();
        // The second kill strikes the start that follows the first, before the quests have gone on
        // from there.
        Kill();
        _player.WaitFor(() => IsDone(2));
        _player.WaitForCounters();
        Kill();
        _player.Wait(5);
        // 5 + 100 = 105. A second payment of either reward would give 110 or 205.
        Assert.Equal((105, false, false), (Prizes, IsOpen(1), IsOpen(2)));
        // The record must be there once as well; a doubled one makes `Single` fail.
        Assert.Single(Game.HomeWorld.Group().Enumerate<QuestDone>(), record => record.Component1.Guid == GuidOf(1));
    }

    [Fact]
    public void A_quest_of_an_island_that_is_over_pays_once_and_without_a_flight()
    {
        // Nine grass are never gathered here, so only the closing of island 99 can end the quest.
        Tell(Quest(1, new { goals = new[] { Collect("grass", 9) }, CloseIsland = Numbers(GuidOf(99)), _rewardItems = Reward(5) }));
        _player.WaitFor(() => IsOpen(1));
        _player.Wait(1);
        CloseTheIsland();
        _player.WaitFor(EntityOf(1).Has<Skip>, atMost: 0.1);
        // The view value is the amount shown to the player. It must hold the 5 already, without
        // waiting for anything to fly to the counter, and it is a total, hence the amount at first
        // is added.
        Assert.Equal(_prizesAtFirst + 5, Resource.GetValueView(States.GuidOf(Prize)));
        Kill();
        // Closing the island once more after the restart must not pay again: 5 and not 10.
        CloseTheIsland();
        _player.WaitFor(() => IsDone(1));
        Assert.Equal(5, Prizes);

        // Makes an entity with the guid that the quest names as its island, in the state `Closed`.
        static void CloseTheIsland()
        {
            var island = Game.HomeWorld.CreateEntity();
            island.Add(new Settings(GuidOf(99)));
            island.Add(new Island("gone") { Meta = new IslandMeta { State = IslandState.Closed } });
        }
    }

    [Fact]
    public void No_line_is_lost_to_a_kill_or_to_a_speaker_who_does_not_exist()
    {
        // `speaker: null` gives the first line a random guid, which belongs to nobody. It has to
        // be passed over with an error, so that the second line is the first one heard.
        Tell(Quest(1, new { actionsStart = new[] { Line("pell", speaker: null), Line("almonds") }, actionsAfterComplate = new[] { Line("far_away") } }));

        // The quest asks for nothing, so it is finished before its first line.
        Assert.Equal("almonds", Hear());
        Kill();
        Kill();
        // The line was shown but not tapped away before the kills, so it comes again.
        Assert.Equal("almonds", Hear());
        TapAway();
        _player.Wait(1);
        Assert.Equal("far_away", Hear());
        TapAway();
        // Once `DialogNeeded` is gone the talk counts as told. A kill from here on must be
        // followed by silence, for which the test then waits eight seconds.
        _player.WaitFor(() => !EntityOf(1).Has<DialogNeeded>());
        Kill();
        _player.Wait(8);
        Assert.True(IsDone(1) && Game.Gui!.Character.IsEmpty);
        Assert.All(ErrorsBeyondTitles, error => Assert.Contains("there is no character", error));
    }

    [Fact]
    public void The_last_line_comes_after_a_kill_between_the_closing_and_the_dialogue()
    {
        // Without goals the quest is done before its last line is spoken; the kill falls into that
        // gap.
        Tell(Quest(1, new { actionsAfterComplate = new[] { Line("far_away") } }));
        _player.WaitFor(() => IsDone(1));
        Kill();
        Assert.Equal("far_away", Hear());
    }

    [Fact]
    public void Broken_and_doubled_quests_are_named_and_the_story_goes_on_without_them()
    {
        // Each entry fails in a way of its own: a goal without a type, a type that is no goal, a
        // level that is no number, a line in place of a requirement, no guid, no object at all, a
        // guid used twice. Quests 5 and 6 are well formed but switched off or meant for another
        // group, and are left out without an error.
        Tell(Quest(1, new { goals = new[] { new { count = 1 } } }),
            Quest(2, new { goals = new[] { Typed("Options", new { }) } }),
            Quest(3, new { _requiredLevel = "high" }),
            Quest(4, new { _questRequirements = new[] { Line("pell") } }),
            Quest(5, new { Enabled = false }),
            Quest(6, new { groupType = Game.GetAbGroup() == AbGroupType.A ? 1 : 2 }),
            new JObject { ["id"] = "nameless" },
            17,
            new JObject { ["guid"] = Numbers(GuidOf(7)), ["id"] = "twin", ["_rewardItems"] = JArray.FromObject(Reward(100)) },
            Quest(7, new { _questRequirements = After(1, 2, 3, 4, 5, 6), _rewardItems = Reward(5) }));
        // The name is taken from between the first quotes of each error. The bare 17 has no id, so
        // it is named by its place, the eighth counted from one. Of the two quests with guid 7 the
        // earlier is dropped, as the payment of 5 instead of 100 shows below.
        Assert.Equal(["q1", "q2", "q3", "q4", "nameless", "number 8", "twin"], _player.Errors.Select(error => error.Split('"')[1]));
        // Quest 7 requires all six quests that were left out, so it gets done only because a
        // requirement on a missing quest does not hold it back.
        _player.WaitFor(() => IsDone(7));
        Assert.Equal((5, 1), (Prizes, Game.Quests.GetQuestsCountByWorldName("save")));
    }

    [Fact]
    public void A_download_that_is_no_list_gives_way_to_the_built_in_quests()
    {
        var builtIn = Game.Quests.Definitions.Count;
        // The text breaks off inside an object, so it can't be parsed, and the definitions must be
        // as many as before.
        _player.ComeBackToQuests("[{ \"id\": ");
        Assert.Contains("\"quests\" can't be read", Assert.Single(_player.Errors));
        Assert.Equal(builtIn, Game.Quests.Definitions.Count);
    }

    [Fact]
    public void A_save_whose_quests_are_gone_loads_and_they_go_on_when_they_are_back()
    {
        var quest = Quest(1, new { goals = new[] { Collect("grass", 2) }, ShowTarget = false });
        Tell(quest, Quest(2));
        _player.WaitFor(() => IsDone(2));
        PullThistle();
        // This list has neither quest 1 nor quest 2, while the save still holds quest 1 open with
        // one grass of two. That one must still be there when the quest returns.
        Tell(Quest(3));
        _player.WaitFor(() => IsDone(3));
        Tell(quest);
        _player.Frame();
        Assert.Equal([1], Progress(1));
        Assert.Empty(ErrorsBeyondTitles);
    }

    [Fact]
    public void An_islands_quest_runs_only_there_and_its_record_counts_at_home()
    {
        // Quest 1 belongs to the island and quest 2, which names no world, waits for it at home.
        Tell(Quest(1, new { _worldName = "teaspoon", _requiredLevel = 30, _rewardItems = Reward(5) }), Quest(2, new { _questRequirements = After(1) }));
        _player.Wait(4);
        Assert.False(IsDone(1) || IsOpen(2));
        // The first voyage completes and pays the quest; the second must leave the sum at 5.
        for (var voyage = 0; voyage < 2; voyage++)
        {
            Game.ToIslandView("teaspoon");
            _player.Wait(8);
            Game.ToHomeView();
            _player.Wait(8);
            Assert.Equal((5, true, true), (Prizes, IsDone(1), IsDone(2)));
        }
    }

    [Fact]
    public void Conditions_complete_a_quest_whose_goals_are_not_met()
    {
        // Sorts the tags by whether their object can be reached, so that both cases of
        // `ObjectFoundCondition` use tags that exist on this island.
        var tag = Game.HomeWorld.Group().Enumerate<ObjectTag>().ToList().ToLookup(found => Game.FieldView!.IsReachable(found.Entity), found => found.Component1.Tag);
        (string Type, object Keys, bool Holds)[] conditions =
        [
            ("MainBuildingLevel", new { _level = 0 }, true),
            ("MainBuildingLevel", new { _level = 9 }, false),
            ("NotUpgradingBuilding", new { building = Numbers(States.GuidOf("house")) }, true),
            ("ObjectFoundCondition", new { _tag = tag[true].First() }, true),
            ("ObjectFoundCondition", new { _tag = tag[false].First() }, false),
            ("QuestDoneCondition", new { quest = Numbers(GuidOf(1)) }, true),
            ("QuestDoneCondition", new { quest = Numbers(GuidOf(2)) }, false),
            ("QuestBeginCondition", new { quest = Numbers(GuidOf(2)) }, true),
            ("QuestBeginCondition", new { quest = Numbers(GuidOf(99)) }, false),
            ("IslandClosed", new { island = Numbers(GuidOf(99)) }, false),
        ];
        // The place in the table is the quest's number: the first row is quest 1, which completes,
        // and the second is quest 2, which stays open. The rows on `QuestDoneCondition` and
        // `QuestBeginCondition` refer to these two, so the first rows can't be moved without
        // changing what the later ones expect.
        Tell([.. conditions.Select((condition, i) =>
            Quest(i + 1, new { goals = new[] { Collect("grass", 9) }, autoCompleteConditions = new[] { Typed(condition.Type, condition.Keys) } }))]);
        _player.Wait(4);
        Assert.Equal(conditions.Select(condition => condition.Holds), conditions.Select((_, i) => EntityOf(i + 1).Has<IsCompleted>()));
    }

    [Fact]
    public void A_frame_with_ten_open_quests_allocates_nothing()
    {
        // None of these comes true here, so the quests stay open and their conditions go on being
        // checked while the frames are measured.
        JObject[] never = [Typed("MainBuildingLevel", new { _level = 9 }), Typed("ObjectFoundCondition", new { _tag = "none" }), Typed("IslandClosed", new { island = Numbers(GuidOf(99)) })];
        Tell([.. Enumerable.Range(1, 10).Select(number =>
            Quest(number, new { goals = new[] { Collect("grass", 9), Collect("wood", 9) }, autoCompleteConditions = never, ShowTooltip = false, ShowTarget = false }))]);
        _player.Wait(12);
        Assert.Equal(10, Enumerable.Range(1, 10).Count(IsOpen));

        // The quietest half second: a save or a gull may come in between.
        Assert.Equal(0, Enumerable.Range(0, 8).Min(_ =>
        {
            // The counter belongs to this thread and only grows, so the difference is what the
            // half second allocated. Something allocated in every frame would show in all eight
            // spans and raise the minimum above 0.
            var before = GC.GetAllocatedBytesForCurrentThread();
            _player.Wait(0.5);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
    }

    [Fact]
    public void A_quest_that_waits_while_another_one_is_read_allocates_nothing()
    {
        Tell([.. Enumerable.Range(1, 2).Select(number => Quest(number, new { goals = new[] { Collect("grass", 9) }, ShowTooltip = false, ShowTarget = false }))]);
        _player.Wait(8);
        _player.Tap(GamePlayer.ItemOf("q1")!);
        _player.WaitFor<QuestTooltip>();
        // Given by hand while the tooltip of quest 1 is open, so quest 2 has to wait. The check
        // after the measuring makes sure that it was still waiting during all the measured frames.
        EntityOf(2).Set(new NeedTooltip());
        _player.Wait(2);
        Assert.Equal(0, Enumerable.Range(0, 20).Min(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _player.Frame();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
        Assert.True(EntityOf(2).Has<NeedTooltip>());
    }

    /// <summary>
    /// The last row differs from the first only in its case and must be refused, which leaves no
    /// goal.
    /// </summary>
    [Theory]
    [InlineData("CollectResource", typeof(CollectResource))]
    [InlineData("ProductResource", typeof(ProductionCollectResource))]
    [InlineData("SpendResourceEvent", typeof(SpendResource))]
    [InlineData("collectresource", null)]
    public void The_goal_of_a_pass_is_made_by_its_exact_name(string name, Type? type)
    {
        Assert.Equal(type != null, VazuZududuv.Goals.Goal.TryCreateGoal(name, States.GuidOf("wood"), 4, out var goal));
        Assert.Equal((type, type == null ? null : 4), (goal?.GetType(), goal?.NeedValue));
    }

    /// <summary>
    /// xUnit creates a new instance for each case and disposes of it afterwards, so no player is
    /// shared between them.
    /// </summary>
    public void Dispose() => _player.Dispose();
}
