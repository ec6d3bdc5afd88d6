namespace TestScenes;

public static partial class States
{
    /// <summary>That much of every good, whatever the storage says.</summary>
    public static State Stocked(int count) => new($"{count} of every good", () => Goods().ForEach(good => Resource.SetValue(good, count)));

    /// <summary>The buildings of the next level stand, and one point of experience is missing.</summary>
    public static State NearlyALevel => new("nearly a level", static () =>
    {
        var level = Game.PlayerProfile.GetPlayerLevel();
        MeetRequirements(level + 1);
        Game.Olimp.CheckLevelUp();
        Resource.SetValue(GuidOf("experience"), Game.BalanceManager.Profile.GetXpForLevelUp(level) - 1);
    });
}
