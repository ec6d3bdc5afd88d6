namespace TestScenes;

public static partial class States
{
    /// <summary>Everything that brings a button or a mark to the HUD.</summary>
    public static State FullHud => AtLevel(14) + FullStorage + Owning("experience", 640) + Owning("energy", 18) + Owning("hard", 125) + Owning("bomb", 2) + InAClan + EventRunning + new State("full HUD", static () =>
    {
        var home = Game.HomeWorld;
        PretendClan("Second Helpings", $"{GuidOf("club_kettle")}:{GuidOf("cloth_check")}");
        home.Singleton.Set(new GoldPass { EndTime = Game.GetServerTime().AddDays(12.2), HasNewRewards = true, Points = [0], FreeReward = [], GoldPassReward = [], FreeFinalReward = new(null), GoldPassFinalReward = new(null) });
        OnSale<DailyOfferTag>(TimeSpan.FromHours(7.3));
        OnSale<PiggyBankTag>(TimeSpan.FromHours(26.5)).Add(new Resource(140, Game.Settings.Resources.Energy));
        GamePlayer.Hud.OffersPanel.Refresh();
        GamePlayer.Hud.OnWorldLoaded();

        // At home the event has no button of its own accord.
        var island = Game.IslandsController.activeEventIsland;
        var entity = Game.IslandsController.GetIslandEntity(island);
        entity.Set(new EventIteration(1));
        GamePlayer.Hud.Object.GetInChildren<EventButton>(includeInactive: true)!.Initialize(island);
    });

    /// <summary>An offer of that kind, which the save doesn't keep.</summary>
    public static Entity OnSale<T>(TimeSpan length, string name = "offer") where T : struct, IComponent
    {
        var offer = Game.HomeWorld.CreateEntity();
        offer.Add(new Offer(name));
        offer.Add(new T());
        offer.Add(new ActiveTag());
        offer.Add(new Timer(length));
        return offer;
    }
}
