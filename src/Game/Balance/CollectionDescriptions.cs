/*
 * Plain data without logic: the avatar, library and puzzle records take their name and Guid from
 * BalanceDescription, while PuzzleChestReward is only an element of a puzzle's ChestList.
 */
namespace VazuZududuv;

// What the player collects: avatars, puzzles, entries of the library.

public class AvatarDescription : BalanceDescription
{
    public int RequiredPlayerLevel;
    public SerializableGuid RequiredQuest;
    public SerializableGuid RequiredIsland;
    public bool ComingSoon;
}

public class AvatarFrameDescription : BalanceDescription
{
    public int RequiredPlayerLevel;
    public SerializableGuid RequiredQuest;
    public SerializableGuid RequiredIsland;
    public bool ComingSoon;
}

public class ClanAvatarDescription : BalanceDescription;

public class ClanAvatarFrameDescription : BalanceDescription;

public class LibraryItemDescription : BalanceDescription
{
    public string Category = "";
    public int PlayerLevel;
}

public enum TimePeriod { Week, Month }

public class PuzzleDescription : BalanceDescription
{
    /// <summary>
    /// Data that leaves these members out gives a puzzle outside the rotation, with 1 point per
    /// energy, 5 per hard, and Week, the enum's zero value.
    /// </summary>
    public bool activeInRotation;
    public int puzzlePointsPerEnergy = 1;
    public int puzzlePointsPerHard = 5;
    public TimePeriod timePeriod;
    public List<PuzzleChestReward> ChestList = [];
    public List<int> pointsPerPuzzlePiece = [];
}

public class PuzzleChestReward
{
    public ItemsSet Chest = [];
}
