using Newtonsoft.Json;

namespace VazuZududuv;

public enum CompetitionStatus { New = 1, Seen = 12, Accepted = 13 }

public enum QualificationStatus { Complete = 3, NotComplete = 4 }

/// <summary>One of the player's competitions. Times are seconds of server time.</summary>
public sealed class CompetitionData
{
    [JsonProperty("id")] public long ID;
    [JsonProperty("event_name")] public string? EventName;

    /// <summary>The event island the player is on now.</summary>
    [JsonProperty("location")] public string? Location;
    [JsonProperty("completed_locations")] public string[]? ComplatedLocations;
    [JsonProperty("league_id")] public int? LeagueID;
    [JsonProperty("am_league")] public int IslandsCount;
    [JsonProperty("board_id")] public int? BoardId;
    [JsonProperty("result_id")] public int? ResultId;
    [JsonProperty("result_place_num")] public int? ResultPlace;
    [JsonProperty("t_end_display_board")] public long EndDisplayBoard;
    [JsonProperty("status")] public CompetitionStatus Status;
    [JsonProperty("user_score")] public int UserScore;
    [JsonProperty("result_finalize")] public int? ResultFinalize;
    [JsonProperty("t_start")] public long StartTime;
    [JsonProperty("t_end")] public long EndTime;

    /// <summary>The score that opens the way into a league.</summary>
    [JsonProperty("part_score")] public int QualificationPoints;
    [JsonProperty("status_part")] public QualificationStatus? QualificationStatus;

    /// <summary>The number of the island the player is on, counted from 1.</summary>
    public int GetIslandIndex() => (ComplatedLocations?.Length ?? 0) + 1;
}

/// <summary>A competition's leader board.</summary>
public sealed class BoardData
{
    [JsonProperty("current_user_board_id")] public int CurrentBoardId;
    [JsonProperty("id")] public int Id;
    [JsonProperty("event_name")] public string? EventName;
    [JsonProperty("collection")] public BoardEntry[]? BoardEntries;
}

public sealed class BoardEntry
{
    [JsonProperty("id")] public int Id;
    [JsonProperty("user_score")] public int UserScore;
    [JsonProperty("user_id")] public long UserId;
    [JsonProperty("placeNum")] public int Place;
    [JsonProperty("userInfo")] public Server.User? UserDescription;
}
