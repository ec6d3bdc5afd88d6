/*
 * Gives each entity made from a character's settings a new Character component.
 */
namespace VazuZududuv;

public class CharacterSettings : SettingsObject<ICharacterSettings>, IDesigned
{
    public override string GetAssetFolder() => "Characters";

    public void OnCreate(Entity entity, BalanceManager balance) => entity.Set(new Character());
}
