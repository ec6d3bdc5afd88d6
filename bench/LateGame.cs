using TestScenes;

namespace Bench;

/// <summary>The game that the story's player has really played to level 40.</summary>
static class LateGame
{
    static State Played => States.PlayedTo(40);

    /// <summary>With its server, a season, a contest, a jigsaw and offers. The player has put away all that greeted him, and looks at his house.</summary>
    public static GamePlayer Start()
    {
        var player = new GamePlayer { FollowsTheStory = true };
        player.StartIn(Played + States.Live);
        player.HearEverybodyOut();
        player.LookAt(GamePlayer.Thing("house"));
        Frames.Warm(player.Frame);
        player.HearEverybodyOut();
        return player;
    }

    /// <summary>Lays its saves into a data folder.</summary>
    public static void Unpack(string folder) => System.IO.Compression.ZipFile.ExtractToDirectory(Played.SavedGame!, folder);
}
