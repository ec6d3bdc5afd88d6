/*
 * Works the storage dialog with a simulated hand and checks the exchange of goods, the urge to
 * upgrade and the order of the items. Choose selects an item and returns its exchange button,
 * which is then tapped or held with Press. Since Press does not let go, a test that uses it has to
 * release the hand itself, and the moment of release is part of what is tested.
 */
namespace Tests;

/// <summary>The storage shows what the player has, and makes room by an exchange or an upgrade.</summary>
public sealed class LarderStory : PlayerTest
{
    /// <summary>
    /// The button appears after the item is selected, hence the wait. An item that cannot be
    /// exchanged has none, and the result is then null in spite of the return type.
    /// </summary>
    StorageExchangeButton Choose(StorageDialog storage, string id)
    {
        var item = storage.Object.GetAllInChildren<StorageItem>().Single(item => item.Entity.GetId() == id);
        _player.Answer(item, "_selfButton");
        _player.Wait(0.5);
        return item.Object.GetInChildren<StorageExchangeButton>()!;
    }

    /// <summary>
    /// The finger stays down until the caller releases it.
    /// </summary>
    void Press(Behaviour button)
    {
        _player.Hand.MoveTo(EventSystem.PlaceOf(button.Object));
        _player.Hand.Press();
    }

    /// <summary>
    /// The two numbers on the button are what is given and what is received, here one wood for one
    /// experience.
    /// </summary>
    [Fact]
    public void A_tap_exchanges_one_and_a_press_goes_on_until_none_is_left()
    {
        _player.StartIn(States.AtLevel(10) + States.Owning("wood", 4) + States.Owning("experience", 0));
        var button = Choose(_player.OpenStorage(), "wood");
        Assert.Equal("1 | 1", GamePlayer.TextsOf(button));
        _player.Tap(button);
        Assert.Equal((3, 1), (Held("wood"), Held("experience")));

        // A finger that slides off has changed its mind.
        Press(button);
        _player.Hand.MoveTo(EventSystem.PlaceOf(button.Object) + new System.Numerics.Vector2(0, 200), frames: 2);
        _player.Hand.Release();
        Assert.Equal(3, Held("wood"));

        // A held finger has exchanged nothing after 0.33 seconds and one wood after 0.43. It then
        // goes on until the last wood is gone, which also takes the button away.
        Press(button);
        _player.Wait(0.33);
        Assert.Equal(3, Held("wood"));
        _player.Wait(0.1);
        Assert.Equal(2, Held("wood"));
        _player.Wait(1.5);
        _player.Hand.Release();
        Assert.False(button.Object.Active);
        _player.Wait(4);
        // The shown experience must agree with the held one after its animation, and both with the
        // 4 wood given.
        Assert.Equal((0, 4, 4), (Held("wood"), Held("experience"), Resource.GetValueView(States.GuidOf("experience"))));

        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Assert.Equal((0, 4), (Held("wood"), Held("experience")));
    }

    /// <summary>
    /// In 0.65 seconds between 2 and 5 of the 40 wood are exchanged. The finger is still down
    /// during the two seconds after closing, so the amount would go on falling if the press
    /// outlived the dialog.
    /// </summary>
    [Fact]
    public void Closing_the_storage_ends_a_press()
    {
        _player.StartIn(States.AtLevel(10) + States.Owning("wood", 40));
        Press(Choose(_player.OpenStorage(), "wood"));
        _player.Wait(0.65);
        _player.Escape();
        var left = Held("wood");
        _player.Wait(2);
        _player.Hand.Release();
        Assert.InRange(left, 35, 38);
        Assert.Equal(left, Held("wood"));
    }

    /// <summary>
    /// The drop finds no room, and tapping it twice leads to the storage. The note there pulses,
    /// which is seen as its alpha falls below 0.6, and is fully opaque once it has come to rest.
    /// </summary>
    [Fact]
    public void Who_is_led_here_for_lack_of_room_is_shown_the_exchange_where_nothing_can_be_upgraded()
    {
        _player.StartIn(States.AtLevel(3) + States.FullStorage + States.Lying("wood", 1));
        _player.Tap(GamePlayer.Thing("drop_wood"));
        _player.Tap(GamePlayer.Thing("drop_wood"));
        var note = _player.WaitFor<StorageDialog>().Object.GetInChildren<HighlightGui>()!;
        Assert.Equal(Strings.Get("gui/storage_window_exchange_note"), GamePlayer.TextsOf(note));
        var group = note.Object.Get<CanvasGroup>()!;
        _player.WaitFor(() => group.Alpha < 0.6f, atMost: 1);
        _player.Wait(5);
        Assert.Equal(1, group.Alpha, 0.01);
    }

    [Fact]
    public void A_full_larder_urges_its_upgrade_until_the_last_level()
    {
        _player.StartIn(States.AtLevel(40) + States.Bought("larder") + States.FullStorage);
        var storage = _player.OpenStorage();
        Assert.Contains("!", GamePlayer.TextsOf(storage));
        Assert.False(Resource.CanAdd(States.GuidOf("wood"), 1));
        // One wood leaves the storage for experience, which takes up no room, so exactly this
        // exchange makes place for one more.
        _player.Tap(Choose(storage, "wood"));
        Assert.True(Resource.CanAdd(States.GuidOf("wood"), 1));
        _player.Press("gui/storage_window_upgrade");
        _player.WaitFor<UpgradeWindow>();
        _player.Wait(1);
        _player.Escape();

        Assert.True(GamePlayer.Thing("larder").Match(out BuildingBalance larder));
        // Levels count from one, so the number of levels is the last level, and there the upgrade
        // is no longer offered.
        States.BuildingAtLevel("larder", larder.Levels.Count).Apply();
        Assert.DoesNotContain(Strings.Get("gui/storage_window_upgrade"), GamePlayer.TextsOf(_player.OpenStorage()));
    }

    /// <summary>
    /// Cheese is held although its level has not come, so it stands first and shows its name. The
    /// last item keeps its name hidden, and the second, of which nothing is held, offers no
    /// exchange.
    /// </summary>
    [Fact]
    public void What_is_held_stands_first_also_when_its_level_is_still_to_come()
    {
        _player.StartIn(States.ShortOfEverything + States.Owning("cheese", 2));
        var storage = _player.OpenStorage("gui/storage_tab_storehouse");
        var items = storage.Object.GetAllInChildren<StorageItem>();
        Assert.Equal("cheese", items[0].Entity.GetId());
        Assert.Contains(Strings.Name("cheese"), GamePlayer.TextsOf(items[0]));
        Assert.DoesNotContain(Strings.Name(items[^1].Entity), GamePlayer.TextsOf(items[^1]));
        Assert.Null(Choose(storage, items[1].Entity.GetId()!));
        Assert.Equal(4, storage.Object.GetAllInChildren<Tab>().Count);
    }
}
