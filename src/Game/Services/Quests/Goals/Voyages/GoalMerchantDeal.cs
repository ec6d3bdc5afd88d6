/*
 * Counts completed deals with one type of merchant, and leads the player to that merchant: home
 * first, then to the ship, its timer or the house.
 */
using System.Numerics;

namespace VazuZududuv.Goals;

/// <summary>Asks for a merchant to be sent off with a deal.</summary>
public class GoalMerchantDeal(int count) : Goal<MerchantDealCompleted>(count)
{
    [Field] MerchantType _type;

    public GoalMerchantDeal() : this(1) { }

    public override string Description => Strings.Get("quest_goals/merchant_deal");

    /// <summary>
    /// A deal with a merchant of another type counts 0.
    /// </summary>
    protected override int CheckEvent(Entity eventEntity, MerchantDealCompleted e) => e.Type == _type ? 1 : 0;

    public override void SetIcon(EntityImage icon) => icon.Init(_type switch
    {
        MerchantType.Ship => Icons.MerchantIcon,
        MerchantType.Tia => Icons.MerchantTiaIcon,
        _ => null,
    });

    public override void ShowHints()
    {
        // Being at home is checked first because the ship and its timer are looked up in the
        // current world.
        if (!IsAtHome)
            ShowWayHome();
        else if (_type == MerchantType.Ship)
            ShowShip();
        else
            ShowBuildingHint<TiaHouse>(Above, Above);
    }

    static Vector2 Above => new(0, 3);
    static Vector2 Below => new(0, -1);

    /// <summary>While the ship is away, its timer stands in for it.</summary>
    static void ShowShip()
    {
        var (merchants, field) = (Game.CurrentWorld.Group<Merchant>(), Game.FieldView!);
        // The ship wins over the timer when both exist; with neither, no hint is shown.
        if (merchants.Enumerate<Merchant>().Any(static found => found.Entity.Match(out MerchantShip _)))
            ShowCameraHint(field.MerchantContainer, Above, Above);
        else if (merchants.Enumerate<Merchant>().Any(static found => found.Entity.Match(out MerchantTimer _)))
            ShowCameraHint(field.MerchantTimerContainer, Below, Below);
    }
}
