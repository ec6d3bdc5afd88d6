namespace TestScenes;

public static partial class States
{
    /// <summary>
    /// The game of the story's player on the day that he reached level 12, 20, 30 or 40. "tools/story offline" leaves newer ones.
    /// His quests go on for a player who <see cref="GamePlayer.FollowsTheStory"/>.
    /// </summary>
    public static State PlayedTo(int level) => Kept($"level{level}");

    /// <summary>A game of "States/Played". Those named "old_" were saved by earlier versions, and are never made anew.</summary>
    public static State Kept(string name) => SavedIn(Path.Combine(AppContext.BaseDirectory, "States", "Played", $"{name}.zip"));

    /// <summary>The game that <see cref="GamePlayer.PutBy"/> has left in an archive.</summary>
    public static State SavedIn(string archive) => new(Path.GetFileNameWithoutExtension(archive), static () => { }) { SavedGame = archive };
}
