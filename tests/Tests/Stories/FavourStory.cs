/*
 * Plays the favours of an island from the landing to the payment and compares what the player
 * holds with what he held before. Most tests call Land, move favours on by clearing things or with
 * States.AdvanceFavour, and collect through the favours list. ComeBackKilled between the steps
 * shows that a result is in the saved game and not only in memory. The tests of a closed island
 * stay away for 25 hours instead.
 */
namespace Tests;

/// <summary>An island's favours begin on landing, and each reward is paid once, whenever the game ends.</summary>
public sealed class FavourStory : PlayerTest
{
    /// <summary>
    /// The favour is an index into the quests of the current island, and only its first goal is
    /// read.
    /// </summary>
    static int ProgressOf(int favour) => SideQuests.SettingsOf(Game.SideQuests.GetQuests()[favour])!.Goals[0].CurrentValue;

    static bool HasButton => GamePlayer.Hud.SideQuestButton.Object.Active;

    void Land()
    {
        _player.StartIn(States.BoundForFavours + States.Owning("energy", 200));
        _player.SailTo("saucer");
    }

    /// <summary>
    /// Waits for the save before the kill, so the steps just played must survive. If the game comes
    /// back at home it sails out again, and the caller goes on at the saucer either way.
    /// </summary>
    void ComeBackKilled()
    {
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        if (Game.CurrentWorldType == WorldType.Home)
            _player.SailTo("saucer");
    }

    [Fact]
    public void Clearing_counts_from_the_landing_on_and_across_a_restart()
    {
        Land();
        Assert.Equal(4, Game.CurrentWorld.Group<SideQuest, IsOpen, New>().GetCount());
        // The kinds stand in the order of the favours, since the index found here goes on into
        // ProgressOf. The first kind with something in reach is taken, as the landing place need
        // not offer all four.
        var (favour, kind) = new[] { "mail_sack", "tide_pool", "thistle", "broken_saucer" }.Index().First(asked => GamePlayer.Things(asked.Item).Exists(Game.FieldView!.IsReachable));
        _player.Clear(GamePlayer.Things(kind).First(Game.FieldView!.IsReachable));
        _player.WaitFor(() => ProgressOf(favour) == 1);

        var list = _player.OpenFavours();
        Assert.Contains("Get all 11 sacks in out of the dew", GamePlayer.TextsOf(list));
        _player.TapIslandGift(list);
        _player.WaitFor<GiftTooltip>();
        // Tapping the gift too early only explains it and must not end the favours.
        Assert.False(Game.SideQuests.IsSideQuestEnded());
        _player.Escape();

        ComeBackKilled();
        // Four favours, none of them new any more, one step done: the restart neither hands them
        // out afresh nor loses the count.
        Assert.Equal((4, 0, 1), (Game.CurrentWorld.Group<SideQuest>().GetCount(), Game.CurrentWorld.Group<SideQuest, New>().GetCount(), ProgressOf(favour)));
    }

    [Fact]
    public void The_gift_tells_what_is_inside_without_being_hidden()
    {
        Land();
        var list = _player.OpenFavours();
        _player.Wait(1);
        _player.TapIslandGift(list);
        var tooltip = _player.WaitFor<GiftTooltip>();
        _player.Wait(0.5);
        var gift = list.Object.GetAllInChildren<Image>().First(static image => image.Object.Parent!.Parent!.Name == "gift").Object.Gui!.WorldRect;
        // On a gift 100 wide the tooltip may cover less than 20 of the width.
        Assert.True(tooltip.Object.Gui!.WorldRect.Intersect(gift).Width < gift.Width / 5);
    }

    [Fact]
    public void Rewards_are_paid_at_the_press_and_once()
    {
        Land();
        var (coins, crystals, chalk) = (Held("coin"), Held("hard"), Held("chalk"));
        for (var i = 0; i < 4; i++)
            States.AdvanceFavour(i);
        _player.Wait(0.2);
        // Finishing a favour pays nothing by itself; the coins come with the press.
        Assert.Equal(coins, Held("coin"));

        _player.Answer(_player.OpenFavours(), "_collectButton");
        Assert.Equal(coins + 25, Held("coin"));
        _player.Escape();
        _player.WaitForCounters();
        ComeBackKilled();

        var list = _player.OpenFavours();
        // One favour was collected before the restart, so three presses are left, and then the
        // gift. Its second tap must add nothing to the sums below.
        for (var i = 0; i < 3; i++)
            _player.Answer(list, "_collectButton");
        _player.TapIslandGift(list);
        _player.TapIslandGift(list);
        _player.Escape();
        _player.WaitForCounters();
        ComeBackKilled();
        Assert.Equal((coins + 25, crystals + 5, chalk + 1), (Held("coin"), Held("hard"), Held("chalk")));
        Assert.False(HasButton || GamePlayer.HasFavoursToCollect);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(4, false)]
    [InlineData(4, true)]
    public void What_was_earned_and_not_collected_follows_the_player_when_the_island_closes(int done, bool isAshore)
    {
        Land();
        // With 1 only the first favour is finished, which is worth 25 coins. With 4 all are, and 5
        // crystals come on top.
        for (var i = 0; i < done; i++)
            States.AdvanceFavour(i);
        _player.Wait(0.2);
        (States.AtLevel(14) + States.BellRung(2) + States.Unlocked("ladle") + States.FullStorage + States.Lying("wood", 7)).Apply();
        if (!isAshore)
            _player.SailTo(Game.HomeIslandName);
        // Read after the optional voyage, so that only what the closing brings is counted. The 7
        // wood left lying must arrive although the storage is full.
        var (coins, crystals, wood) = (Held("coin"), Held("hard"), Held("wood"));
        _player.ComeBackAfter(TimeSpan.FromHours(25));
        _player.WaitFor<RevenueDialog>();
        Assert.False(GamePlayer.HasFavoursToCollect);
        // The first return shows that the payment was saved, the second that it isn't made again.
        ComeBackAtHome();
        ComeBackAtHome();
        Assert.Equal((coins + 25, crystals + (done == 4 ? 5 : 0), wood + 7), (Held("coin"), Held("hard"), Held("wood")));

        void ComeBackAtHome()
        {
            _player.WaitForSave();
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
            _player.Wait(1);
        }
    }

    [Fact]
    public void On_an_island_that_has_closed_nothing_is_left_lying()
    {
        Land();
        (States.AtLevel(14) + States.BellRung(2) + States.Unlocked("ladle") + States.FullStorage).Apply();
        _player.ComeBackAfter(TimeSpan.FromHours(25));
        // The wood is counted only after the leftovers are handed over, so the 2 expected below
        // come from the driftwood cleared next.
        _player.WaitFor(static () => IslandLeftovers.AreHandedOver);
        var wood = Held("wood");
        _player.Clear(GamePlayer.Things("driftwood").First(Game.FieldView!.IsReachable));
        _player.SailTo(Game.HomeIslandName);
        Assert.Equal(wood + 2, Held("wood"));
    }

    [Fact]
    public void An_island_without_favours_has_no_gift_not_even_that_of_the_island_before()
    {
        Land();
        States.AdvanceFavour(1);
        _player.Wait(0.2);
        _player.CollectFavours();
        // The button is there although nothing waits to be collected, so its absence on the next
        // island is due to the voyage.
        Assert.True(HasButton && !GamePlayer.HasFavoursToCollect);

        _player.SailTo(States.FirstIsland);
        Assert.Null(Game.SideQuests.GetCompleteReward());
        Assert.False(HasButton || Game.SideQuests.CollectCompleteReward());
    }

    [Fact]
    public void No_island_lets_a_favour_off_on_landing()
    {
        _player.StartToIsland();
        foreach (var island in new[] { "saucer", "ladle", "pepperpot", "colander", "butterdish", "eggcup" })
        {
            Game.ToIslandView(island);
            _player.Wait(3);
            Assert.Equal((island, 4), (Game.CurrentWorld.Name, Game.CurrentWorld.Group<SideQuest, IsOpen>().GetCount()));
        }
    }

    [Fact]
    public void An_event_islands_favours_fill_chests_that_are_made_once()
    {
        _player.StartIn(States.BoundForFavours);
        ((IDictionary<string, SideQuestDescription>)Game.BalanceManager.SideAndEventQuestsBalance.Settings)["saucer"] = new SideQuestDescription
        {
            Name = "saucer",
            Currency = ResourcesSettings.CreateResourceMeta("energy", 0),
            Chests = [new() { RequiredPoints = 20 }, new() { RequiredPoints = 50 }, new() { RequiredPoints = 100 }],
        };
        Game.IslandsController.GetIslandEntity(new Island("saucer")).Set(new EventIteration(0));
        _player.SailTo("saucer");
        // Called once more after the landing: chests made a second time would give six numbers
        // below instead of three.
        Game.SideQuests.OnWorldLoaded();
        // These are 35 percent of 20, 50 and 100, with 17.5 cut to 17.
        Assert.Equal([7, 17, 35], Game.CurrentWorld.Group().Enumerate<EventQuestGift>().Select(found => found.Component1.PointsRequired).Order());

        States.AdvanceFavour(0);
        _player.Wait(0.2);
        Assert.Equal(1, Game.CurrentWorld.Group<EventSideQuest, IsCompleted>().GetCount());
    }
}
