/*
 * Plays meals at the altar: dishes are dragged or served onto it as AltarSession components, and
 * eating turns them into energy. Open starts the game and opens the dialog, Lay drags one dish,
 * and Laid reads back what lies on the table. Laying spends nothing yet, so the tests compare
 * stock and energy before and after eating. A start gives 100 energy, which the expected sums
 * build on.
 */
using System.Numerics;

namespace Tests;

/// <summary>Dishes become energy.</summary>
public sealed class LongTableStory : PlayerTest
{
    static Entity Table => GamePlayer.Thing("altar");

    static string[] Laid => [.. new Multi<AltarSession>(Table).Select(offering => offering.RequiredResource.Name)];

    AltarDialog Open(State state)
    {
        _player.StartIn(States.LongTable + States.Owning("energy", 100) + state);
        _player.Tap(Table);
        return _player.WaitFor<AltarDialog>();
    }

    /// <summary>
    /// Needs an open AltarDialog that shows the dish exactly once, because Single throws otherwise.
    /// It doesn't check that the dish was taken, so a test can also try to lay one too many.
    /// </summary>
    void Lay(string dish)
    {
        var item = GamePlayer.Find<AltarDialog>()!.Object.GetAllInChildren<AltarItem>().Single(found => found.RequiredResource.Name == dish);
        _player.Drag(item, GamePlayer.Find<AltarSlot>()!);
        _player.Wait(0.1);
    }

    [Fact]
    public void Only_what_is_eaten_is_spent_and_a_kill_takes_none_of_its_energy()
    {
        var dialog = Open(States.Owning("turnip_mash", 5) + States.Owning("porridge", 1));
        Lay("porridge");
        // The porridge and four helpings make five, but the table holds four, so the last drag
        // leaves no trace.
        for (var i = 0; i < 4; i++)
            Lay("turnip_mash");
        Assert.Equal(["porridge", "turnip_mash", "turnip_mash", "turnip_mash"], Laid);
        _player.Answer(dialog, "_cancelButton");
        Assert.DoesNotContain("porridge", Laid);
        Lay("porridge");
        Assert.Equal("porridge", Laid[^1]);
        _player.Escape();
        Assert.Equal((0, 5, 100), (Laid.Length, Held("turnip_mash"), Held("energy")));

        _player.Wait(1);
        _player.Tap(Table);
        dialog = _player.WaitFor<AltarDialog>();
        Lay("porridge");
        Lay("turnip_mash");
        _player.Answer(dialog, "_buttonEat");
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        // One porridge and one mash give 10 energy together, and one of the five mash is gone; the
        // kill comes after the save and loses neither.
        Assert.Equal((4, 0, 110), (Held("turnip_mash"), Held("porridge"), Held("energy")));
    }

    [Fact]
    public void The_button_serves_the_best_dishes_as_far_as_there_is_room_also_when_it_is_pressed_twice()
    {
        var dialog = Open(States.Owning("turnip_mash", 7) + States.Owning("porridge", 2));
        _player.Answer(dialog, "_buttonEat");
        // The second press comes at the same spot at once. It must not eat the meal that the first
        // has just served, so four dishes still lie there a second later.
        _player.Tap(Input.MousePosition);
        _player.Wait(1);
        Assert.Equal(["porridge", "porridge", "turnip_mash", "turnip_mash"], Laid.Order());

        _player.Tap(Input.MousePosition);
        _player.Wait(6);
        // Two of each dish give 20 energy, and the counter on the screen has to arrive at the same
        // 120 as the stock.
        Assert.Equal((120, 120), (Held("energy"), Resource.GetValueView(Game.Settings.Resources.Energy)));
        Assert.False(Game.FieldView!.Gui!.IsHidden || Game.Camera!.IsBlocked);
        Table.Match(out PrefabView view);
        Assert.Equal(4, view.Object.GetAllInChildren<SpriteRenderer>().Count(picture => picture.Sprite?.Name.EndsWith("turnip_mash") == true));
    }

    [Fact]
    public void An_offering_of_several_units_is_laid_only_when_all_of_them_are_there()
    {
        _player.StartIn(States.LongTable + States.Owning("energy", 100) + States.Owning("turnip_mash", 7));
        Table.Match(out BuildingBalance balance);
        var pairs = balance.ExchangeItems!;
        var mash = pairs.FindIndex(pair => pair.Item1.Name == "turnip_mash");
        // With three units to an offering, seven mash make two offerings and leave one unit, which
        // is too little for the third that Lay tries.
        pairs[mash] = (ResourcesSettings.CreateResourceMeta("turnip_mash", 3), pairs[mash].Item2);

        _player.Tap(Table);
        _player.Answer(_player.WaitFor<AltarDialog>(), "_buttonEat");
        _player.Wait(1);
        Lay("turnip_mash");
        Assert.Equal(2, Laid.Length);
        _player.Answer(GamePlayer.Find<AltarDialog>(), "_buttonEat");
        Assert.Equal((1, 100 + 2 * pairs[mash].Item2.Count), (Held("turnip_mash"), Held("energy")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bare_table_leads_to_the_Kitchen_or_says_that_there_is_none(bool hasKitchen)
    {
        _player.Answer(Open(hasKitchen ? States.UsedKitchen : States.NewPlayer), "_toKitchenButton");
        _player.Wait(0.5);
        Assert.Equal(hasKitchen, GamePlayer.Find<ProductionWindow>() != null);
        Assert.Equal(!hasKitchen, GamePlayer.TextsOf(Game.Gui!).Contains(Strings.Get("gui/altar/no_kitchen")));
    }

    [Fact]
    public void The_bonus_of_an_ad_is_that_of_what_was_really_eaten()
    {
        Open(States.Owning("egg_soldiers", 1) + States.Owning("cheese_toast", 1));
        Lay("egg_soldiers");
        Lay("cheese_toast");
        // The array is taken before the window closes, because closing clears the table.
        var meal = new Multi<AltarSession>(Table).ToArray();
        _player.Escape();
        // The toast was laid but is no longer in stock, so only the egg soldiers count: 13 energy
        // for the dish and 3 as the bonus on 13. The samples below fit a fifth, rounded to the
        // nearest whole number.
        Resource.SetValue(States.GuidOf("cheese_toast"), 0);
        AltarMeal.EatAfterAd(Table, meal, Vector3.Zero);
        Assert.Equal(100 + 13 + 3, Held("energy"));
        Assert.Equal([0, 1, 2, 3], new[] { 2, 5, 12, 13 }.Select(AltarMeal.GetBonus));
    }
}
