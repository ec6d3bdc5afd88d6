namespace TestScenes;

public static partial class States
{
    /// <summary>Online, and offers come as in the real game: at the next level or the next island. The states below bring one at once.</summary>
    public static State Offered => Online + Playing("offered", static player =>
    {
        player.WaitFor(() => Game.IAP.IsOpen);
        player.SeeOffers();
    });

    /// <summary>A usual offer, such as "offer_timber".</summary>
    public static State OddLot(string name) => Offered + Playing(name, _ => Activate(OffersSystem.GetOfferEntity<UsualOfferTag>(name)));

    /// <summary>The small Flask with that much in it. Its window opens two seconds later.</summary>
    public static State Flask(int fill) => Offered + Playing($"flask of {fill}", _ =>
    {
        var flask = OffersSystem.GetOfferEntity<PiggyBankTag>("piggy_small");
        OffersSystem.SetFill(flask, fill);
        Activate(flask);
    });

    /// <summary>"stall_shed" or "stall_house". Its window opens two seconds later.</summary>
    public static State Stall(string preset) => Offered + Playing(preset, _ =>
    {
        OffersSystem.CheatActivatePreset(Game.BalanceManager.DailyOffers.Presets[preset]);
        GamePlayer.Hud.OffersPanel.Refresh();
    });

    /// <summary>Just landed on the island of Plum's crate.</summary>
    public static State OnColander => Offered + Playing("on colander", static player =>
    {
        Game.IslandsController.StartIsland("colander", competitionID: 0, force: true);
        Game.ToIslandView("colander");
        player.WaitFor(() => Game.CurrentWorld.Name == "colander" && Game.Gui is { LoadingAlpha: 0 });
    });

    /// <summary>All that is in the way on the island is gone, which no jar is, and the clouds lift.</summary>
    public static void ClearTheWay()
    {
        foreach (var thing in Game.CurrentWorld.Group<Position, Size, WithAny<Obstacle, RestorableObjectBalance>, Without<AdReward>>().Enumerate().ToList())
            Game.FieldView!.DestroyEntity(thing, immediately: true);
        Game.FieldView!.UpdateReachable(fullUpdate: true);
    }

    static void Activate(Entity offer)
    {
        OffersSystem.CheatActivateOffer(offer, OffersSystem.DescriptionOf(offer)!);
        GamePlayer.Hud.OffersPanel.Refresh();
    }
}
