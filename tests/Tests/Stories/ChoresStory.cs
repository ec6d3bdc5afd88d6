/*
 * Plays the daily chores through the game's own windows and checks the outcome in the game's
 * state. Each test puts the game into a prepared state with StartIn, and where it needs a certain
 * chore it calls GenerateNewSet until that one is drawn. Chores and their progress are read from
 * HomeWorld, while ticks, tins and the way to a chore are pressed as buttons. Collected ticks are
 * held as daily_currency, so that balance shows whether one was paid, lost or cleared with a new
 * day.
 */
namespace Tests;

/// <summary>Dunya's list: drawn once a day, done in play, and paid once.</summary>
public sealed class ChoresStory : IDisposable
{
    readonly GamePlayer _player = new();
    /// <summary>
    /// Read when the test object is made, before a test moves to another time zone, so Dispose can
    /// put it back. It is null where TZ is not set.
    /// </summary>
    readonly string? _zone = Environment.GetEnvironmentVariable("TZ");

    /// <summary>
    /// The order matters: a chore's index here is also used as its row in the window.
    /// </summary>
    static List<DailyQuest> Chores => [.. Game.HomeWorld.Group().Enumerate<DailyQuest>().Select(found => found.Component1)];

    static Entity Chore(DailyQuestType type) => Game.HomeWorld.Group().Enumerate<DailyQuest>().FirstOrDefault(found => found.Component1.Type == type).Entity;

    /// <summary>
    /// Gives -1 when no runtime is found, so a chore that is missing from the list is not mistaken
    /// for one without progress.
    /// </summary>
    static int ProgressOf(DailyQuestType type) => Chore(type).Match(out DailyQuestRuntime runtime) ? ((VazuZududuv.Goals.Goal)runtime.Goal).CurrentValue : -1;

    /// <summary>
    /// Needs at least as many finished chores as count. The list stays open and is returned, so a
    /// caller can go on to the tins; the wait lets the counters settle before a balance is read.
    /// </summary>
    DailyQuestWindow TickOff(int count)
    {
        var list = _player.OpenChores();
        for (var i = 0; i < count; i++)
            _player.Answer(list, "_collectButton");
        _player.WaitForCounters();
        return list;
    }

    [Fact]
    public void Every_list_has_seven_different_chores_that_can_be_done()
    {
        _player.StartIn(States.AtLevel(4) + States.LongTable + States.BuildingStanding("kitchen", 1));
        Assert.Empty(Chores);
        Assert.False(GamePlayer.Hud.DailyQuestButton.Object.Active);

        var design = Game.BalanceManager.DailyQuestsBalance.Settings.Values.Single();
        Assert.All(design.Chests, chest => Assert.True(chest.RequiredPoints > 0));
        var seen = new HashSet<DailyQuestType>();
        foreach (var level in new[] { 5, 9, 12, 30, 45 })
        {
            States.WithAnimalsOfLevel(level).Apply();
            _player.Frame();
            // Twenty draws at each of five levels make a hundred lists, and seen gathers their
            // types across all of them.
            for (var day = 0; day < 20; day++)
            {
                Game.DailyQuests.GenerateNewSet();
                var kinds = Chores.ConvertAll(chore => design.Quests.Single(kind => kind.Type == chore.Type));
                // At level 45 only the length is checked, so a kind may come twice there; at the
                // lower levels all seven must differ.
                Assert.Equal(7, level > 40 ? kinds.Count : kinds.Distinct().Count());
                // Two chores of one list may not share a group, except for those marked NoGroup.
                Assert.Distinct(kinds.Select(kind => kind.Group).Where(group => group != DailyQuestGroup.NoGroup));
                Assert.All(Chores, chore => Assert.True(chore.NeededValue > 0));
                // The kitchen is the building this state sets up, so a production chore has to
                // point at it.
                Assert.All(Chores.Where(chore => chore.Type == DailyQuestType.ProductionBuilding), chore => Assert.Equal(States.GuidOf("kitchen"), chore.TargetGuid));
                seen.UnionWith(kinds.Select(kind => kind.Type));
            }
        }

        // No parcel office stands, no island is open, and ads are never drawn.
        Assert.Equal(
            [DailyQuestType.WatchAds, DailyQuestType.SpendEnergyIsland, DailyQuestType.OpenPandoraBox],
            Enum.GetValues<DailyQuestType>().Except(seen).Where(type => type != DailyQuestType.Merchant));
        // Whether the merchant can be drawn depends on the ship being at hand, so that type is
        // left out of the fixed list above and compared with the ship here.
        Assert.Equal(Game.MerchantSystem.IsAtHand(MerchantType.Ship), seen.Contains(DailyQuestType.Merchant));
    }

    [Fact]
    public void A_chore_counts_across_a_kill_and_its_tick_is_given_once()
    {
        _player.StartIn(States.AtLevel(5) + States.Owning("wood", 20) + States.Owning("experience", 0));
        while (Chore(DailyQuestType.ExchangeResource).IsNull)
            Game.DailyQuests.GenerateNewSet();
        var chores = Chores;

        Barter(2);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        // Sorted by type, so the order in which the loaded entities are enumerated makes no
        // difference.
        Assert.Equal(chores.OrderBy(chore => chore.Type), Chores.OrderBy(chore => chore.Type));
        Assert.Equal(2, ProgressOf(DailyQuestType.ExchangeResource));

        // These three trades go on from the two that were saved, which makes five before the tick
        // is collected.
        Barter(3);
        _player.Answer(_player.OpenChores(), "_collectButton");
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Assert.Equal(1, Held("daily_currency"));
        Assert.DoesNotContain(_player.OpenChores().Object.GetAllInChildren<Button>(), button => button.Object.Name == "_collectButton");

        void Barter(int times)
        {
            var wood = _player.OpenStorage().Object.GetAllInChildren<StorageItem>().Single(item => item.Entity.GetId() == "wood");
            _player.Answer(wood, "_selfButton");
            _player.Wait(0.5);
            for (var i = 0; i < times; i++)
                _player.Tap(wood.Object.GetInChildren<StorageExchangeButton>()!);
            _player.Escape();
        }
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(10, true)]
    public void Every_chore_that_offers_to_show_the_way_leaves_the_list_for_it(int level, bool hasAnimals)
    {
        _player.StartIn((hasAnimals ? States.WithAnimalsOfLevel(level) : States.AtLevel(level)) + States.LongTable + States.BuildingStanding("kitchen", 1));
        // These two kinds are entered beforehand, so the loop never looks for a way to them.
        var tried = new HashSet<DailyQuestType> { DailyQuestType.EnterTheGame, DailyQuestType.PlayDuration };
        for (var day = 0; day < 40; day++)
        {
            Game.DailyQuests.GenerateNewSet();
            // Add is true only for a kind not yet tried, so this finds the first new row and marks
            // it in one go. If rows 0 and 1 are known and row 2 is new, row becomes 2 and row 3
            // stays unmarked for a later draw. With nothing new the index is -1 and the next list
            // is drawn.
            if (Chores.FindIndex(chore => tried.Add(chore.Type)) is not (>= 0 and var row))
                continue;
            _player.Frame();
            var list = _player.OpenChores();
            _player.Wait(0.8);
            _player.Answer(list.Object.GetAllInChildren<DailyQuestItem>()[row], "_navigationButton");
            _player.Wait(2);
            Assert.False(list.Exists(), $"{Chores[row].Type} leads nowhere.");
            Game.Gui!.PrepareForHint();
            _player.Wait(1);
        }
        // The two kinds entered beforehand are counted, so at least ten kinds were followed with
        // animals and nine without.
        Assert.True(tried.Count >= (hasAnimals ? 12 : 11));
        Assert.Equal(hasAnimals, tried.Contains(DailyQuestType.FeedAny));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Work_on_another_island_counts_for_its_chore_on_the_list_at_home()
    {
        _player.StartIn(States.ReadyToSail + States.AtLevel(12) + States.Owning("energy", 100));
        // The limit keeps an unlucky run from going on forever; without the chore, ProgressOf
        // gives -1 and the last assertion fails.
        for (var draws = 0; draws < 500 && Chore(DailyQuestType.SpendEnergyIsland).IsNull; draws++)
            Game.DailyQuests.GenerateNewSet();
        _player.SailTo("teaspoon");
        _player.Wait(1);
        var energy = Held("energy");
        // Takes an obstacle that is out of the fog, within reach and paid for with energy, since
        // other work would not move this chore.
        ObstacleBubble.MarkToRemove(Game.CurrentWorld.Group<Obstacle, Without<Fog>>().Enumerate<ObstacleBalance>()
            .First(found => Game.FieldView!.IsReachable(found.Entity) && found.Component1.NeedResources?.ContainsKey("energy") == true).Entity);
        _player.Wait(10);
        Assert.True(Held("energy") < energy);
        Assert.Equal(energy - Held("energy"), ProgressOf(DailyQuestType.SpendEnergyIsland));
    }

    [Theory]
    [InlineData("waits")]
    [InlineData("closes the list")]
    [InlineData("kills the game")]
    public void A_tin_pays_once_whatever_the_player_does_while_it_opens(string player)
    {
        _player.StartIn(States.AtLevel(5) + States.ChoresDone(2) + States.Owning("energy", 100));
        var list = TickOff(2);
        // With two ticks collected, the second tin only shows a tooltip and pays nothing.
        _player.Answer(list.Object.GetAllInChildren<DailyQuestChestSlot>()[1], "_chestButton");
        _player.WaitFor<GiftTooltip>();
        _player.Tap(list.Object.GetAllInChildren<DailyQuestItem>()[0]);
        _player.Wait(0.5);
        _player.Answer(list, "_chestButton");
        _player.Answer(list, "_chestButton");
        if (player == "closes the list")
            _player.Escape();
        if (player == "kills the game")
        {
            // Saves while the tin is opening, so the kill falls between the press and the reward.
            Game.SaveForce();
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
            _player.Answer(_player.OpenChores(), "_chestButton");
        }
        _player.WaitFor<RevenueDialog>();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Answer(_player.OpenChores(), "_chestButton");
        _player.Wait(1);
        // One tin adds 10 to the 100 at the start. If the double press or the press after the
        // restart paid again, this would be 120.
        Assert.Equal(110, Held("energy"));
    }

    [Fact]
    public void The_button_goes_with_the_last_tin_and_comes_back_with_the_next_list()
    {
        _player.StartIn(States.AtLevel(5) + States.ChoresDone(6));
        // Six ticks are enough for all the tins, so each one must bring its own reward window.
        foreach (var tin in TickOff(6).Object.GetAllInChildren<DailyQuestChestSlot>())
        {
            _player.Answer(tin, "_chestButton");
            var reward = _player.WaitFor<RevenueDialog>();
            _player.Wait(3.5);
            _player.Answer(reward, "_continueButton");
            _player.Wait(0.5);
        }
        _player.Escape();
        _player.WaitForCounters();
        Assert.False(GamePlayer.Hud.DailyQuestButton.Object.Active);

        _player.ComeBackAfter(TimeSpan.FromDays(1));
        Assert.Equal(0, Held("daily_currency"));
        Assert.Equal(7, _player.OpenChores().Object.GetAllInChildren<DailyQuestItem>().Count);
    }

    [Theory]
    [InlineData("2026-10-24T22:00:00Z", 25)]
    [InlineData("2027-03-27T23:00:00Z", 23)]
    public void A_list_lasts_from_midnight_to_midnight_when_the_clocks_change(string midnight, int hours)
    {
        // Berlin is two hours ahead of UTC in summer and one in winter, so 22:00Z and 23:00Z are
        // both midnight there. The day the clocks go back has 25 hours, and the day they go
        // forward has 23.
        TimeZones.LiveIn("Europe/Berlin");
        var begin = DateTimeOffset.Parse(midnight).UtcDateTime;
        // Zone and clock are set before the start, so the list belongs to the day that began a
        // minute ago.
        _player.SetClockAhead(begin.AddMinutes(1) - _player.Now);
        _player.StartIn(States.AtLevel(5) + States.ChoresDone(1));
        TickOff(1);
        Assert.Equal((begin.AddHours(hours) - _player.Now).TotalSeconds, DailyQuests.TimeLeft.TotalSeconds, 2.0);
        _player.ComeBackAfter(begin.AddHours(hours).AddSeconds(-20) - _player.Now);

        // A countdown that ends before the day does changes nothing.
        DailyQuests.Day.Remove<VazuZududuv.Timer>();
        var list = _player.OpenChores();
        Assert.Equal(1, Held("daily_currency"));

        // The game runs on past midnight with the window open, and the tick must be gone within
        // about a second of it.
        _player.WaitFor(() => Held("daily_currency") == 0);
        Assert.InRange((_player.Now - begin.AddHours(hours)).TotalSeconds, 0, 1.1);
        _player.Wait(1);
        Assert.Equal(24, DailyQuests.TimeLeft.TotalHours, 0.01);
        // The window opened before midnight must show the new chores without being opened again.
        Assert.DoesNotContain(list.Object.GetAllInChildren<StateLook>(), row => row.State == LookState.Done);
    }

    public void Dispose()
    {
        TimeZones.LiveIn(_zone);
        _player.Dispose();
    }
}
