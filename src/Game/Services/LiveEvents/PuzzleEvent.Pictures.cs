namespace VazuZududuv;

// Which picture is on the tray. They come in the order of the settings, each once, and stay in the home world for good.
public partial class PuzzleEvent
{
    public static List<(Entity Picture, PuzzleInfo Info)> GetHomePictures() =>
        [.. Game.HomeWorld.Group<PuzzleObject>().Enumerate<PuzzleInfo>().Select(static found => (found.Entity, found.Component1))];

    static IEnumerable<Entity> Rotation =>
        Game.Settings.Group<PuzzleObject>().Enumerate<PuzzleDescription>().Where(static found => found.Component1.activeInRotation).Select(static found => found.Entity);

    static bool IsPuzzleEventActive() => Game.PlayerProfile.GetPlayerLevel() >= StartLevel && Rotation.Any();

    /// <summary>Closes the pictures whose time is up, and lays out the next one when that was the last.</summary>
    Entity GetCurrentPuzzleEntity(DateTime time)
    {
        var current = Entity.Null;
        foreach (var (picture, info) in GetHomePictures())
        {
            if (!picture.Match(out PuzzleDescription description))
                continue;
            if (!IsDeprecated(description, info, time))
            {
                current = picture;
                continue;
            }
            if (!picture.Has<IsCompleted>())
            {
                picture.Add(new IsCompleted(finalized: false));
                SendPuzzleEventPictureAnalyticsEvent(picture, "completed", time);
            }
            HandOverChestsLeft(picture, description);
        }
        if (!current.IsNull)
            return current;
        Resource.SetValue(Points, 0);
        NewPiecesAvailable = false;
        return CreateNewPuzzle(time);
    }

    static bool IsDeprecated(PuzzleDescription description, PuzzleInfo puzzleInfo, DateTime time) => time >= GetEnd(description, puzzleInfo);

    /// <summary>The midnight before the next Monday, or before the next first of a month. New Year is no different.</summary>
    public static DateTime? GetEnd(PuzzleDescription description, PuzzleInfo puzzleInfo)
    {
        var start = puzzleInfo.Time.Date;
        return description.timePeriod switch
        {
            TimePeriod.Week => start.AddDays(7 - (start.DayOfWeek - DayOfWeek.Monday + 7) % 7),
            TimePeriod.Month => start.AddDays(1 - start.Day).AddMonths(1),
            _ => null,
        };
    }

    static Entity CreateNewPuzzle(DateTime time)
    {
        if (GetNewPuzzleEntity() is not { IsNull: false } kind)
            return Entity.Null;
        var picture = Game.HomeWorld.CreateEntity(kind);
        picture.Add(new PuzzleInfo([], [], time, time));
        SendPuzzleEventPictureAnalyticsEvent(picture, "new", time);
        return picture;
    }

    static Entity GetNewPuzzleEntity() => Rotation.FirstOrDefault(static kind => !IsPuzzleAlreadyCollected(kind));

    static bool IsPuzzleAlreadyCollected(Entity entity) =>
        Game.HomeWorld.Group<PuzzleObject, IsCompleted>().Enumerate<ID>().Any(found => found.Component1.Value == entity.GetId());
}
