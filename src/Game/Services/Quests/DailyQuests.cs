namespace VazuZududuv;

// Not built yet.
/// <summary>The day's small tasks. There are none yet.</summary>
public class DailyQuests
{
    public void GenerateNewSet() { }
}
