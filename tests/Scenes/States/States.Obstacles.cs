namespace TestScenes;

public static partial class States
{
    /// <summary>A gift on the ground, near the middle of the screen.</summary>
    public static State Lying(string resource, int count) => new($"{count} {resource} lying", () => Game.FieldView!.CreateFieldResource(GuidOf(resource), count));
}
