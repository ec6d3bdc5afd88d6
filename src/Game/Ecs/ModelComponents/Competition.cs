/*
 * Pairs the service's data on one competition with its leaderboard, read-only and either part
 * possibly null.
 */
namespace VazuZududuv;

/// <summary>The competition of an event island, as the leagues service reports it.</summary>
public struct Competition(CompetitionData? data, BoardData? board) : IComponent
{
    readonly CompetitionData? _data = data;
    readonly BoardData? _board = board;

    public readonly CompetitionData? Data => _data;
    public readonly BoardData? Board => _board;
    public readonly bool IsNull => _data == null;
    /// <summary>
    /// Throws when _data is null, as do the four properties below, so check IsNull first.
    /// </summary>
    public readonly long ID => _data!.ID;
    public readonly string? Location => _data!.Location;
    public readonly long EndTime => _data!.EndTime;
    public readonly int UserScore => _data!.UserScore;
    public readonly int QualificationPoints => _data!.QualificationPoints;
    public readonly BoardEntry[] Entries => _board?.BoardEntries ?? [];

    /// <summary>
    /// A null _data makes the comparison false, so no IsNull check is needed.
    /// </summary>
    public readonly bool IsQualified() => _data?.Status == CompetitionStatus.Accepted && _board != null;
}
