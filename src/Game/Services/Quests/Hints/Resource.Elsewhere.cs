using System.Numerics;

namespace VazuZududuv.Hints;

// Where the player is sent when nothing on the island gives the resource.
public partial class Resource
{
    const string PremiumStorageName = "premium_storage_currency";

    /// <summary>From the foot of a merchant's ship or house up to the arrow.</summary>
    const float MerchantHeight = 3;

    void PointElsewhere()
    {
        if (_group.Contains(Game.Settings.Resources.PremiumStorage))
            OfferPremiumStorage();
        else if (FindOpenIsland() is { } island)
            HintsHelper.PointAtChart(island, null);
        else if (Game.CurrentWorldType != WorldType.Home)
            HintsHelper.PointAtChart(Game.HomeIslandName, new Resource(_group, _allowObstacles));
        else if (GetProductionBuilding() is var maker && maker != Guid.Empty)
            HintsHelper.PointAtShop(maker);
        else if (FindMerchant() is { } place)
        {
            MoveCamera(place);
            Add(place.XY());
        }
        else if (FindUnbuiltHouse() is { IsNull: false } house && house.Match(out Settings kind))
            HintsHelper.ClearStage().Add(new Building(kind.Value));
        else if (_group[0] == Game.Settings.Resources.SweetPassCurrency && Game.IslandsController.IsEventIslandActive())
            HintsHelper.PointAtChart(Game.IslandsController.activeEventIsland.Name, new Resource(_group, _allowObstacles));
        else if (_group[0] == Game.Settings.Resources.Energy)
            SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        else
            HintsHelper.SayNotFound();
    }

    static void OfferPremiumStorage()
    {
        var isOnSale = OffersSystem.GetAllOfferEntities<DailyOfferTag>()
            .Exists(static offer => OffersSystem.DescriptionOf(offer)?.Reward.ContainsKey(PremiumStorageName) == true);
        if (isOnSale)
        {
            HintsHelper.ClearStage();
            OffersSystem.OpenDailyOffersDialog("auto");
        }
        else
            HintsHelper.SayNotFound();
    }

    /// <summary>The island that the resource belongs to, if that is another one and the player can sail there.</summary>
    string? FindOpenIsland() =>
        Describe(_group[0])?.ResourceLocation is { Length: > 0 } island && island != Game.CurrentWorld.Name
        && (island == Game.IslandsController.activeEventIsland.Name || island == Game.IslandsController.activeStoryIsland.Name)
            ? island
            : null;

    /// <summary>The kind of building in the shop that makes the resource, if need be one of a higher level. Empty when there is none.</summary>
    public Guid GetProductionBuilding() => FindMaker(onSale: true) is var maker && maker != Guid.Empty ? maker : FindMaker(onSale: false);

    Guid FindMaker(bool onSale)
    {
        foreach (var (kind, building, settings) in Game.Settings.Group<ShopTab>().Enumerate<BuildingBalance, Settings>())
            if (Makes(building, _group[0]) && (!onSale || kind.Match(out CountOnPlayerLevel count) && count.GetCount(Game.PlayerProfile.GetPlayerLevel()) > 0))
                return settings.Value;
        return Guid.Empty;
    }

    /// <summary>The kind of house that Tia needs before she can pay with the resource, once the shop has it.</summary>
    Entity FindUnbuiltHouse() =>
        MerchantSystem.GetBuilding(MerchantType.Tia) is var house && (house.IsNull || house.Has<BuildStage>()) && Game.MerchantSystem.RewardContainsResource(_group[0], MerchantType.Tia)
            ? Game.Settings.Group<TiaHouse>().Enumerate<CountOnPlayerLevel>().FirstOrDefault(static found => found.Component1.GetCount(Game.PlayerProfile.GetPlayerLevel()) > 0).Entity
            : Entity.Null;

    /// <summary>Where the merchant is who pays with the resource, or where the player is told when he will be back.</summary>
    Vector3? FindMerchant()
    {
        var (world, field) = (Game.CurrentWorld, Game.FieldView!);
        var lift = new Vector3(0, MerchantHeight, 0);
        if (PaysWithIt(MerchantType.Ship))
        {
            foreach (var (_, ship) in world.Group<Merchant>().Enumerate<MerchantShip>())
                return ship.Object.Position + lift;
            return field.MerchantTimerContainer?.Position;
        }
        if (!PaysWithIt(MerchantType.Tia))
            return null;
        foreach (var (_, house) in world.Group<TiaHouse>().Enumerate<PrefabView>())
            return house.Object.Position + lift;
        return field.MerchantTiaTimerContainer?.Position;

        // Nobody is sent to a merchant whom he can't trade with yet.
        bool PaysWithIt(MerchantType type) => Game.MerchantSystem.IsAtHand(type) && Game.MerchantSystem.RewardContainsResource(_group[0], type);
    }
}
