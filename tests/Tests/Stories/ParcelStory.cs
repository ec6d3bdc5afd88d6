/*
 * Plays the parcel office through a day: one free parcel, further ones for a rising price, then a
 * timer until the next free one. OpenParcel opens a parcel that is waiting, while BuyAnother only
 * pays for one, so the tests can put a kill, an absence or the end of the timer between the two.
 * Office and Parcels are read from the running game at each use and so stay valid after a restart.
 */
namespace Tests;

public class ParcelStory : PlayerTest
{
    static Entity Office => GamePlayer.Thing("pandora_box");
    static PandoraBoxGame Parcels => PandoraGames.StateOf(Office);
    /// <summary>
    /// Gives a null entity when no such chore has been drawn, which the test of the chore uses to
    /// go on drawing.
    /// </summary>
    static Entity Chore => Game.HomeWorld.Group().Enumerate<DailyQuest>().FirstOrDefault(static found => found.Component1.Type == DailyQuestType.OpenPandoraBox).Entity;

    /// <summary>
    /// Leaves the paid parcel unopened; OpenParcel has to follow to get what is in it.
    /// </summary>
    void BuyAnother()
    {
        _player.Tap(Office);
        _player.Press("gui/parcels/another");
    }

    [Fact]
    public void A_day_has_a_free_parcel_and_three_to_buy_and_then_begins_anew()
    {
        _player.StartIn(States.ParcelOffice(2) + States.Owning("hard", 100) + States.Owning("energy", 500));
        _player.WaitFor(static () => Office.Has<PandoraBoxBubble>());
        _player.OpenParcel();
        // The free parcel brings 6 crystals: 100 + 6 = 106.
        Assert.Equal(106, Held("hard"));
        Assert.True(Office.Match(out VazuZududuv.Timer timer));
        Assert.Equal(20, timer.Length.TotalHours, 0.01);

        BuyAnother();
        _player.OpenParcel();
        // The first bought parcel takes 5 crystals and brings 50 energy: 106 - 5 = 101 and 500 +
        // 50 = 550.
        Assert.Equal((101, 550), (Held("hard"), Held("energy")));

        foreach (var price in (int[])[7, 9])
        {
            // Read anew in each round, because the parcel opened before may have held crystals.
            // The price is checked before opening for the same reason.
            var before = Held("hard");
            BuyAnother();
            Assert.Equal((before - price, 2), (Held("hard"), PandoraGames.MultiplierOf(Office)));
            _player.OpenParcel();
        }
        // After the third bought parcel the office offers only to shorten the wait.
        Assert.True(Office.Has<HasteBubble>() && !Office.Has<PandoraBoxBubble>());
        _player.WaitForCounters();

        _player.ComeBackAfter(TimeSpan.FromHours(20));
        _player.Wait(1);
        Assert.True(Parcels is { GameNumber: 1, IsAvailableFreeGame: true } && Office.Has<PandoraBoxBubble>() && !Office.Has<HasteBubble>());
    }

    [Fact]
    public void A_parcel_that_is_still_rattling_is_neither_lost_nor_given_again_after_a_kill()
    {
        _player.StartIn(States.ParcelOffice(1) + States.Owning("hard", 0));
        _player.Tap(Office);
        _player.Tap(_player.WaitFor<PandoraBoxSlot>());
        // The kill comes after the choice is saved but before the reward is collected; the 6
        // crystals must be there afterwards, and no parcel to open a second time.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(1);
        Assert.Equal((6, false), (Held("hard"), GamePlayer.IsParcelWaiting));
    }

    [Fact]
    public void A_bought_parcel_does_not_vanish_into_the_next_free_one()
    {
        _player.StartIn(States.ParcelOffice(1) + States.Owning("hard", 50));
        _player.OpenParcel();
        BuyAnother();
        // Two days are longer than the 20 hour timer, so the free parcel falls due while the
        // bought one is still unopened. Both must be there: the bought one is opened, and the free
        // one remains.
        _player.ComeBackAfter(TimeSpan.FromDays(2));
        _player.OpenParcel();
        Assert.True(Parcels.IsAvailableFreeGame);
    }

    [Fact]
    public void A_purchase_that_is_confirmed_after_the_free_parcel_has_come_takes_nothing()
    {
        _player.StartIn(States.ParcelOffice(1) + States.Owning("hard", 50) + States.AskingBeforeCrystals);
        _player.OpenParcel();
        BuyAnother();
        var question = _player.WaitFor<ConfirmHardDialog>();
        // Ends the wait while the question is still open, so that the yes comes when there is
        // nothing left to pay for.
        Office.Set(new VazuZududuv.Timer(1));
        _player.Wait(2);
        _player.Answer(question, "yesButton");
        _player.Wait(1);
        // 50 and the 6 from the first parcel: the late yes took nothing.
        Assert.Equal((56, true), (Held("hard"), Parcels.IsAvailableFreeGame));
        Assert.Contains(Strings.Get("gui/parcels/choose"), GamePlayer.TextsOf(_player.WaitFor<PandoraBoxWindow>()));
    }

    [Fact]
    public void An_ad_earns_a_parcel_also_when_the_window_was_closed_meanwhile()
    {
        _player.StartIn(States.ParcelOffice(1));
        _player.OpenParcel();
        _player.Tap(Office);
        var window = _player.WaitFor<PandoraBoxWindow>();
        _player.Answer(window, "_watchAd");
        // The film is still to be watched, so its reward has to arrive without the window that
        // asked for it.
        window.Close();
        _player.WatchFilm();
        Assert.True(GamePlayer.IsParcelWaiting);
    }

    [Fact]
    public void The_parcel_chore_is_drawn_and_done()
    {
        _player.StartIn(States.ParcelOffice(1));
        // A set need not contain the chore, so sets are drawn until one does. The limit keeps a
        // chore that never comes from hanging the test, which then fails at the match below.
        for (var i = 0; i < 200 && Chore.IsNull; i++)
            Game.DailyQuests.GenerateNewSet();
        _player.OpenParcel();
        Assert.True(Chore.Match(out DailyQuestRuntime runtime));
        Assert.Equal(1, ((VazuZududuv.Goals.Goal)runtime.Goal).CurrentValue);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Parcels_that_were_drawn_under_other_design_data_can_still_be_opened(int chests)
    {
        _player.StartIn(States.ParcelOffice(1) + States.Owning("hard", 100));
        // The state is changed as a copy and must be set on the office again. The two cases also
        // differ in whether this is the first game.
        Office.Set(Parcels with { CurrentRewards = [7, 7], IsFirstGame = chests == 1, IsSecondGame = false });
        PandoraGames.Description.Chests.RemoveRange(chests, PandoraGames.Description.Chests.Count - chests);
        PandoraGames.Description.CostGame = [0];
        // Must be read after the chests are cut: with lists of different length the comparison
        // below would pass even if the parcel held nothing.
        var purse = Holdings();
        _player.OpenParcel();
        Assert.NotEqual(purse, Holdings());
        _player.WaitFor(static () => Office.Has<HasteBubble>());

        static int[] Holdings() => [.. PandoraGames.Description.Chests.Select(static chest => Resource.GetValue(chest.Rewards[0].Resource))];
    }
}
