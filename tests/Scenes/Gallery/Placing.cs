namespace TestScenes;

/// <summary>
/// Every building at its last level, and every decoration, in the player's hand: "Placing.windmill". They differ only in
/// where the buttons stand, so they are for pictures, and one test looks at them all in one game.
/// </summary>
public static class PlacingGallery
{
    public static IReadOnlyList<string> Kinds { get; } =
    [
        .. from folder in new[] { "Buildings", "Decor" }
           from file in Directory.EnumerateFiles(ContentFolder.PathOf($"settings/{folder}"), "*.json").Order()
           select Path.GetFileNameWithoutExtension(file),
    ];

    public static IEnumerable<GalleryCase> Pictures =>
        Kinds.Select(static id => GalleryCase.Of<ConfirmGui>(States.AtLevel(4), () => States.Lift(id, 5)) with { Name = $"Placing.{id}" });
}
