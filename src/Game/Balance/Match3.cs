using Newtonsoft.Json;

namespace VazuZududuv.Balance;

/// <summary>The game of three in a row, and the friends it is played with.</summary>
public class Match3
{
    public SafeList<BuildingLevel> BuildingLevels = [];
    public SafeList<PopularityLevel> PopularityLevels = [];
    public SafeList<GameLevel> GameLevels = [];
    [JsonProperty("FriendsCommonLevels")] public SafeList<FriendCommonLevel> FriendCommonLevels = [];
    public SafeList<Friend> Friends = [];

    public class BuildingLevel
    {
        public TimeSpan CoolDown;
        public int FriendsCount;
    }

    public class PopularityLevel
    {
        public string? id;
        public int PopularityMax;
        public ItemsSet Reward = [];
    }

    public class GameLevel
    {
        public int Moves;

        /// <summary>The score that each star takes.</summary>
        public int Stars1;
        public int Stars2;
        public int Stars3;
        public ItemsSet Reward = [];

        public int StarsFor(int score) => score >= Stars3 ? 3 : score >= Stars2 ? 2 : score >= Stars1 ? 1 : 0;

        /// <summary>The score as a share of what the third star takes; it may be more than 100.</summary>
        public int PercentFor(int score) => score * 100 / Math.Max(Stars3, 1);
    }

    public class FriendCommonLevel
    {
        public string? ID;
        public int PointsMax;
        public ItemsSet Reward = [];
    }

    public class Friend
    {
        [Key(KeyKind.Id)] public string? ID;
        public SafeList<FriendLevel> Levels = [];
    }

    public class FriendLevel
    {
        public ItemsSet Resources = [];
    }
}
