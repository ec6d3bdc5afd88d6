/*
 * Taps on island objects and home buildings that lie outside the quests and checks what they say,
 * give or take. Visit starts a fresh game at level 28 and sails to an island, while SailAndFind
 * sails within the running game, which is what a test needs after coming back. OpenWorkshop places
 * a building with its orders beside the house and opens its window. Amounts are compared through
 * Held.
 */
namespace Tests;

/// <summary>What stands about on the islands without any quest asking for it, and the small favours that buildings do.</summary>
public sealed class SideThingsStory : PlayerTest
{
    [Theory]
    [InlineData("butterdish", "waiting_seal", "buildings/waiting_seal")]
    [InlineData("ladle", "next_bridge", "common/coming_soon")]
    public void What_cannot_be_had_answers_a_tap_and_leads_nowhere(string island, string id, string answer)
    {
        var thing = Visit(island, id);
        _player.Tap(thing);
        _player.Wait(0.3);
        Assert.Contains(Strings.Get(answer), GamePlayer.TextsOf(Game.Gui!));
        // The answer is text alone: no window opens and nothing on the island is highlighted.
        Assert.False(Game.Gui!.WindowManager.HasOpen() || Game.CurrentWorld.Group<Highlight>().HasEntities());
    }

    [Fact]
    public void One_tap_opens_the_deckchair_and_the_seal_takes_it_for_good()
    {
        _player.Tap(Visit("butterdish", "deckchair"));
        _player.WaitFor(() => GamePlayer.Things("waiting_seal").Count == 0, atMost: 15);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        // Sails again in the same game. Visit would start a new one, and the check that the chair
        // stays taken would prove nothing.
        _player.Tap(SailAndFind("butterdish", "deckchair_taken"));
        _player.Wait(0.3);
        Assert.Contains(Strings.Get("buildings/deckchair_taken"), GamePlayer.TextsOf(Game.Gui!));
        Assert.Empty(GamePlayer.Things("deckchair").Concat(GamePlayer.Things("waiting_seal")));
    }

    [Fact]
    public void The_mended_kite_is_off()
    {
        var kite = Visit("ladle", "grounded_kite");
        // Has to follow Visit, whose StartIn sets up the game anew. The two sticks are just
        // enough, so none are left at the end.
        States.Owning("sticks", 2).Apply();
        _player.Tap(kite);
        var window = _player.WaitFor<UpgradeWindow>();
        _player.Wait(1);
        _player.Answer(window.Object.GetInChildren<UpgradeDialogGoalSlot>(), "_useTransform");
        _player.WaitFor(() => !kite.Exists(), atMost: 15);
        Assert.Equal(0, Held("sticks"));
    }

    [Fact]
    public void The_parcel_offers_itself_and_its_gnome_waits_at_home()
    {
        var parcel = Visit("saucer", "lost_parcel");
        // Counted after Visit, because starting the game sets what the player owns.
        var coins = Held("coin");
        // The bubble with the present button is expected once the parcel is in view, without a tap
        // on it.
        _player.LookAt(parcel);
        Assert.True(parcel.Match(out ObstacleBubble bubble));
        _player.Answer(bubble, "_actionPresentButton");
        _player.WaitFor(() => !parcel.Exists());
        // Coins and gnome are checked after a restart, which shows that both were saved and not
        // merely displayed.
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        Assert.Equal(coins + 2, Held("coin"));
        Assert.Single(Game.HomeWorld.Group<InStorage>().Enumerate<ID>(), stored => stored.Entity.GetId() == "dining_gnome");
    }

    [Fact]
    public void The_sheet_says_boo_and_its_bobbin_gives_the_loom_another_place()
    {
        var sheet = Visit("colander", "runaway_sheet");
        _player.Tap(sheet);
        // The sheet's changed picture is read soon after the first tap. The second tap makes it
        // go.
        _player.Wait(0.2);
        sheet.Match(out PrefabView view);
        Assert.Equal("colander/sheet_boo", view.Object.GetInChildren<SpriteRenderer>()!.Sprite!.Name);
        _player.Tap(sheet);
        _player.WaitFor(() => !sheet.Exists());
        Game.ToHomeView();
        _player.Wait(3);
        // The fourth slot is the one that the sheet's reward adds.
        Assert.Equal(4, OpenWorkshop("loom").Object.GetAllInChildren<ProductionSlot>().Count);
    }

    [Fact]
    public void Pepper_hurries_the_sneezery_in_place_of_crystals()
    {
        // The sneezery is entered as used before, in a state of its own next to the level and the
        // 50 spice.
        _player.StartIn(States.AtLevel(28) + States.Owning("spice", 50)
            + new State("used before", static () => Game.HomeWorld.Singleton.Set(new UsedProductionBuildings(["sneezery"]))));
        var (crystals, sneezes) = (Held("hard"), Held("bomb"));
        _player.Answer(OpenWorkshop("sneezery", "bomb"), "_buttonHaste");
        _player.WaitFor(() => Held("bomb") > sneezes);
        // Some spice must go but not all of it, so the test does not depend on the exact price.
        Assert.InRange(Held("spice"), 1, 49);
        Assert.Equal(crystals, Held("hard"));
    }

    [Fact]
    public void The_admirals_buttons_leave_with_his_boat()
    {
        _player.StartIn(States.OnTheGravyBoat + States.Owning("brass_button", 7));
        // The event ends while the game runs, and all 7 buttons must go with it.
        States.EndEventIn(TimeSpan.FromSeconds(2));
        _player.WaitFor(() => !Game.IslandsController.IsEventIslandActive());
        Assert.Equal(0, Held("brass_button"));
    }

    static int Held(string resource) => Resource.GetValue(States.GuidOf(resource));

    Entity Visit(string island, string id)
    {
        _player.StartIn(States.AtLevel(28));
        return SailAndFind(island, id);
    }

    /// <summary>
    /// The pause gives the change of island time to finish before the thing is looked up.
    /// </summary>
    Entity SailAndFind(string island, string id)
    {
        Game.ToIslandView(island);
        _player.Wait(3);
        return GamePlayer.Thing(id);
    }

    /// <summary>
    /// Changes the running game, so StartIn has to come first. Without orders the building stands
    /// idle, and with them none is done yet.
    /// </summary>
    ProductionWindow OpenWorkshop(string id, params string[] orders)
    {
        (States.BesideTheHouse(id) + States.Ordered(id, done: 0, orders)).Apply();
        _player.Wait(1);
        _player.Tap(GamePlayer.Thing(id));
        return _player.WaitFor<ProductionWindow>();
    }
}
