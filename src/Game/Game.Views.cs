namespace VazuZududuv;

public sealed partial class Game
{
    public static void ToHomeView() => TransitionToView("Field", WorldType.Home, null);

    public static void ToIslandView(string islandName) => TransitionToView(islandName, WorldType.Island, null);

    public static void ToGuestView(World world) => TransitionToView("base", WorldType.Guest, world);

    /// <summary>Fetches content under the overlay; the player stays where he is.</summary>
    public static void DownLoadBundle(string bundle) => TransitionToView(bundle, WorldType.Bundle, null);

    /// <summary>Goes to another island behind a fading overlay.</summary>
    public static void TransitionToView(string name, WorldType worldType, World? world) { }

    /// <summary>Shows the hint when the next way into that island ends.</summary>
    public static void SetAfterLoadHint(string id, Hint hint) { }
}
