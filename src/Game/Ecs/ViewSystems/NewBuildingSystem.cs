/*
 * Compares, once per period, how many of a building stand on the field with what the player's
 * level allows, and keeps NewShopBuilding on the shop's settings accordingly.
 */
namespace VazuZududuv;

public partial class World
{
    const float NewBuildingPeriod = 5;

    float _newBuildingUpdateTimer = NewBuildingPeriod;

    /// <summary>Marks the buildings of the shop of which the player may place another.</summary>
    void NewBuildingSystem()
    {
        if (Game.CurrentWorldType != WorldType.Home)
            return;
        // Only time at home counts, and the first check waits a whole period because the timer
        // starts full.
        if (_newBuildingUpdateTimer > 0)
        {
            _newBuildingUpdateTimer -= Time.Delta;
            return;
        }
        _newBuildingUpdateTimer = NewBuildingPeriod;
        Game.Settings.Group().ForeachDeprecated<ShopTab, CountOnPlayerLevel, Settings>(static (entity, tab, allowed, settings) =>
        {
            if (tab.Value != ShopTab.Tab.Buildings)
                return;
            // With 3 allowed, having 2 sets the mark and having 3 removes it.
            if (Game.FieldView!.GetObjectCount(settings) >= allowed.GetCount(Game.PlayerProfile.GetPlayerLevel()))
                entity.Remove<NewShopBuilding>();
            else if (!entity.Has<NewShopBuilding>())
                entity.Set(new NewShopBuilding());
        });
    }
}
