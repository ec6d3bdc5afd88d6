namespace VazuZududuv;

public class CharacterSettings : SettingsObject<ICharacterSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance) => entity.Set(new Character());
}
