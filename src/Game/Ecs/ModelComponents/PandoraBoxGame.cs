using Flow;

namespace VazuZududuv;

public struct PandoraBoxGame(
    int gameNumber, List<int> currentRewards, bool isAvailableFreeGame, bool isAvailableGame, bool isFirstGame, bool isSecondGame)
    : IComponent, ISerializable
{
    public int GameNumber = gameNumber;

    /// <summary>The reward chosen for each chest, by its place.</summary>
    public List<int> CurrentRewards = currentRewards;
    public bool IsAvailableFreeGame = isAvailableFreeGame;
    public bool IsAvailableGame = isAvailableGame;
    public bool IsFirstGame = isFirstGame;
    public bool IsSecondGame = isSecondGame;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref GameNumber, "game_number");
        serializer.Serialize(ref CurrentRewards, "rewards");
        serializer.Serialize(ref IsAvailableFreeGame, "avail_free_game");
        serializer.Serialize(ref IsAvailableGame, "avail_game");
        serializer.Serialize(ref IsFirstGame, "is_first_game");
        serializer.Serialize(ref IsSecondGame, "is_second_game");
    }
}
