namespace TestScenes;

/// <summary>When a player with other things to do plays: in the morning, after lunch and in the evening.</summary>
public static class Sittings
{
    static readonly (int Hour, int Minutes)[] _daily = [(8, 10), (13, 10), (20, 15)];

    public static bool IsEvening(DateTime time) => time.Hour >= _daily[^1].Hour;

    public static (DateTime From, DateTime To) After(DateTime time) =>
        (from days in Enumerable.Range(0, 2)
         from sitting in _daily
         let start = time.Date.AddDays(days).AddHours(sitting.Hour)
         where start > time
         select (start, start.AddMinutes(sitting.Minutes))).First();
}
