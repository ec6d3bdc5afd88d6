/*
 * Plays visits to another member's island through the whole game: a save is uploaded under another
 * player's name, the visit is made, and what is seen and owned is compared before and after.
 * SaveOf makes the upload out of the tester's own home world, so host and visitor start alike and
 * a difference comes from the visit. Belongings reads the home world and Things the current one,
 * so Things depends on where the player stands when it is called. The last story uploads damaged
 * saves instead and expects the player to stay at home.
 */
using System.Text;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Another member's island, which can only be looked at, whatever its save says.</summary>
public sealed class VisitStory : PlayerTest
{
    /// <summary>
    /// Serializes into memory and decodes the bytes as UTF-8. The result is JSON text that can be
    /// uploaded as it is, searched with a pattern, or parsed and changed.
    /// </summary>
    static string SaveOf(Flow.World world)
    {
        using var save = new MemoryStream();
        Flow.World.Serialize(save, world, 0, world.Version);
        return Encoding.UTF8.GetString(save.ToArray());
    }

    /// <summary>
    /// Sorted "ID:amount" pairs, so the order in which entities are enumerated cannot make two
    /// equal states differ. It reads HomeWorld, which lets it be called in the middle of a visit.
    /// </summary>
    static string Belongings() => string.Join(' ', Game.HomeWorld.Group().Enumerate<Resource, ID>().Select(found => $"{found.Component2.Value}:{found.Component1.Value}").Order());

    /// <summary>
    /// Positions alone are compared: a thing that was moved, added or removed changes the string,
    /// but one that changes its kind in place does not.
    /// </summary>
    static string Things() => string.Join(' ', Game.CurrentWorld.Group<Size>().Enumerate<Position>().Select(found => found.Component1.Value.ToString()).Order());

    [Fact]
    public void A_visitor_can_take_and_change_nothing_and_wakes_up_at_home()
    {
        // The finished meal gives the taps below something to collect, so that unchanged
        // belongings mean a refusal.
        _player.StartIn(States.GuestInAClan + States.WithAnimalsOfLevel(14) + new State("a meal ready", static () =>
        {
            var meal = new ProductionSession("turnip_mash", 1);
            meal.Done();
            States.PutBesideTheHouse("kitchen").Add(meal);
        }));
        _player.Others["Wrenna"].Upload(SaveOf(Game.HomeWorld), 21);
        // Taken before the visit and compared twice: on the island and after the return home.
        var belongings = Belongings();

        _player.VisitMember("Wrenna");
        Assert.False(Game.CurrentWorld.Group<WithAny<Resource, Quest, Pet>>().HasEntities());
        var things = Things();
        foreach (var thing in new[] { GamePlayer.Thing("kitchen"), GamePlayer.Thing("house") })
        {
            _player.LookAt(thing);
            // Ten taps down the middle of the screen, at 200, 270 and so on to 830, so that
            // buttons above or below the thing are hit as well.
            for (var y = 200; y < 900; y += 70)
                _player.Tap(new System.Numerics.Vector2(Screen.Width / 2f, y));
            _player.Hold(thing);
        }
        Assert.False(Game.Gui!.WindowManager.HasAnyWindow());
        Assert.False(Game.FieldView!.IsPlacing);
        Assert.Equal((belongings, things), (Belongings(), Things()));
        // Single fails on a second report as well as on a missing one.
        Assert.Single(_player.ReadReports(), report => report.Name == "clan_friend_visited");

        _player.Answer(_player.OpenChart(), "_homeButton");
        _player.WaitFor(() => Game.CurrentWorldType == WorldType.Home);
        _player.Wait(1.5);
        Assert.Null(GamePlayer.Find<VisitPanel>());
        // This visit is ended by coming back to the game and not by the home button, and has to
        // lead home too.
        _player.VisitMember("Barnaby");
        _player.ComeBackAfter(TimeSpan.Zero);
        Assert.Equal(WorldType.Home, Game.CurrentWorldType);
        Assert.Equal(belongings, Belongings());
    }

    [Fact]
    public void A_visitor_sees_the_hosts_animals_and_story_and_gets_nothing_of_what_the_host_owns()
    {
        _player.StartIn(States.GuestInAClan + States.LongTable + States.WithAnimalsOfLevel(14) + States.StoryPlayedUpTo("a_guard_for_it"));
        PurchaseRoutes.PurchaseSuccess(Game.BalanceManager.GoldPass.InApp, ui: false);
        // What a visitor sees, as one comparable tuple. It reads the current world, so the same
        // call serves at home and on the host's island.
        static (string Things, int Animals, string? Pudding) Sight() =>
            (Things(), Game.CurrentWorld.Group<AnimalView, AnimalBalance>().Enumerate().Count(), GamePlayer.Find<StoryPicture>()!.Object.Get<SpriteRenderer>()!.Sprite?.Name);
        var home = Sight();
        // Without an animal and a known picture, the comparison after the visit could pass on two
        // empty sights.
        Assert.Equal((true, "supper/pudding_candle"), (home.Animals > 0, home.Pudding));
        var wrenna = _player.Others["Wrenna"];

        // Of the two, only the visitor has heard the story to its end.
        var later = Game.Quests.Definitions.SkipWhile(quest => quest.ID != "a_guard_for_it").Select(quest => quest.Guid).ToList();
        foreach (var quest in later)
            if (Game.HomeWorld.DoneQuests.TryGet(quest, out Entity record))
                record.Destroy(imidiatly: true);
        // The order matters: the save is taken while the later quest records are gone, and the
        // quests are set done afterwards. If the island showed the visitor's own progress, its
        // picture would no longer match the one seen before.
        wrenna.Upload(SaveOf(Game.HomeWorld), 21);
        later.ForEach(Game.Quests.SetQuestDone);

        _player.VisitMember("Wrenna");
        Assert.Equal(home, Sight());

        var spy = _player.Others["Barnaby"];
        // The spy listens before it asks, because the answer arrives as a message on its own
        // channel and could otherwise be missed.
        spy.Listen($"user.{spy.UserId}");
        spy.Do("u_visit_location/OwnRequest", "create", new { status = 10 }, "destPublicId=" + wrenna.PublicId);
        spy.WaitFor(() => spy.Messages.Exists(message => message.Collection.Item == "location"));
        const string Private = "\"(Resource|Purchased|PurchasingData|OwedGoldPasses|ServerData|Quest|BankItem|AbGroup)\"";
        // Shows that the pattern finds something in an unfiltered save; otherwise the check below
        // would pass with a pattern that matches nothing.
        Assert.Matches(Private, SaveOf(Game.HomeWorld));
        Assert.DoesNotMatch(Private, spy.Messages.Find(message => message.Collection.Item == "location").Data!.ToString());
    }

    [Fact]
    public void A_game_that_has_to_start_anew_lets_the_visitor_look_round_first()
    {
        _player.StartIn(States.GuestInAClan);
        _player.Others["Wrenna"].Upload(SaveOf(Game.HomeWorld), 21);
        _player.Write(_player.OpenClans("Chat"), "chatInputText", "May I come");
        // The hour away makes the game due to start anew. The further absences of 5 and 240
        // seconds must not throw the visitor out, and Loading appears once the home button is
        // answered.
        _player.Minimize(TimeSpan.FromHours(1));
        _player.Hand.Type("?");
        _player.Hand.Strike(Key.Enter);
        _player.VisitMember("Wrenna");
        _player.Wait(5);
        foreach (var seconds in new[] { 5, 240 })
        {
            _player.Minimize(TimeSpan.FromSeconds(seconds));
            _player.Wait(5);
        }
        Assert.Equal(WorldType.Guest, Game.CurrentWorldType);
        _player.Answer(GamePlayer.Find<VisitPanel>(), "_homeButton");
        _player.WaitFor(static () => GamePlayer.Find<Loading>() != null);
    }

    [Fact]
    public void A_hostile_island_is_refused_before_the_field_is_switched()
    {
        _player.StartIn(States.GuestInAClan);
        var sound = SaveOf(Game.HomeWorld);
        // Parses the sound save again on each call, so every case carries its own damage and the
        // cases do not add up.
        string Changed(Action<JObject> change)
        {
            var save = JObject.Parse(sound);
            change((JObject)save["objects"]!);
            return save.ToString();
        }
        // Picks a building that has both fields, so the cases below overwrite real values instead
        // of adding new ones.
        static JToken House(JObject objects) => objects["Buildings"]!.First(entity => entity["Position"] != null && entity["Level"] != null);

        var saves = new Dictionary<string, string>
        {
            ["no objects"] = """{"version":1}""",
            ["no buildings"] = Changed(objects => objects.Remove("Buildings")),
            ["a type by name"] = Changed(objects => House(objects)["$type"] = "System.Diagnostics.Process, System"),
            ["an unknown component"] = Changed(objects => House(objects)["Trapdoor"] = new JObject()),
            ["a far place"] = Changed(objects => House(objects)["Position"]!["x"] = int.MaxValue),
            ["a huge level"] = Changed(objects => House(objects)["Level"] = 2_000_000_000),
            ["a crowd"] = Changed(objects => objects["Animals"] = new JArray(Enumerable.Range(0, 30_000).Select(_ => new JObject()))),
        };
        foreach (var (what, save) in saves)
        {
            // The upload itself succeeds, so the refusal has to come when the visit is made. The
            // case's name is the failure message.
            Assert.True(_player.Others["Wrenna"].Upload(save, 21), what);
            _player.Answer(GamePlayer.Find<ClanMemberInfoDialog>() ?? _player.OpenMember("Wrenna"), "guestButton");
            // Waits for either outcome, so a save that lets the visitor in fails in the next line
            // under its name and not by a timeout.
            _player.WaitFor(() => GamePlayer.Find<MessageDialog>() != null || Game.CurrentWorldType != WorldType.Home);
            Assert.True(Game.CurrentWorldType == WorldType.Home, what);
            // The message has to be gone before the next round, whose wait would otherwise be met
            // by this one.
            _player.Answer(GamePlayer.Find<MessageDialog>(), "yes");
            _player.Wait(0.5);
        }
    }
}
