namespace TestScenes;

/// <summary>What the player has. Every test can call these without naming the class.</summary>
public static class Holdings
{
    public static int Crystals => Held("hard");

    public static int Energy => Held("energy");

    public static int Held(string resource) => Resource.GetValue(States.GuidOf(resource));
}
