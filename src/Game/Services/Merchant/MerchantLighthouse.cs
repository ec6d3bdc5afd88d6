using System.Numerics;

namespace VazuZududuv;

/// <summary>The sea mark at the berth. A tap on it tells from which level on the ship comes.</summary>
public class MerchantLighthouse : Behaviour, IClickableFieldObject
{
    public void OnClick(Vector2 worldPoint)
    {
        var level = Game.MerchantSystem.GetRequiredLevel(MerchantType.Ship);
        if (Game.PlayerProfile.GetPlayerLevel() < level)
            Game.FieldView!.Gui!.ShowPopupMessage(Strings.Merchant.LevelRequirement(level));
    }
}
