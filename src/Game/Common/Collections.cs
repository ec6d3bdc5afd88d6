namespace VazuZududuv;

/// <summary>The groups in which a world's entities are saved. The names also name the design data's files.</summary>
public static class Collections
{
    public enum Types
    {
        Quests, Resources, Buildings, Animals, Bank, System, Fog, Obstacles, Restorables, Profile, Decor, Merchants, Islands,
        Generations, Offers, Energy, Bombs, Cohorts, Advertising, RemovedObstacle, DailyQuests, Statefuls, Pandora,
        SideAndEventQuests, Roulette, EnergyGenerators, ChangingObjects, GroundObjects, Puzzles,
        Unknown = 100,
    }

    /// <summary>Everything that is read when a world is loaded.</summary>
    public static readonly IReadOnlyList<string> Names = [.. EnumUtils.GetValues<Types>().Select(static type => type.ToString())];
}
