/*
 * Sends the event's analytics for pieces, pictures and chests. Each sender hands its own fields to
 * Report, which puts the balances, the island and the picture's id before them. Those balances are
 * read at sending, so a reward already paid is in them.
 */
namespace VazuZududuv;

public partial class PuzzleEvent
{
    /// <summary>
    /// This action asks for the price of the next piece and adds the seconds left until midnight;
    /// another one gets the price of the oldest unseen piece and no timer.
    /// </summary>
    const string Gained = "get";

    /// <summary>Call it before the piece is counted as gained or as shown: its price is read from those counts.</summary>
    public void SendPuzzlePieceAddedAnalyticsEvent(string action)
    {
        (string, Analytics.Source)[] timer = action == Gained ? [("timer", (int)TimeUntilMidnight.TotalSeconds)] : [];
        Report("puzzle_event_puzzle_piece_added", CurrentPuzzleEntity,
        [
            ("current_pieces_amount", CurrentPuzzlePieces), ("total_pieces_amount", TotalPuzzlePieces),
            ("score", GetTotalPoints(useNewPointsMask: action != Gained)), ("action", action), .. timer,
        ]);
    }

    static void SendPuzzleEventPictureAnalyticsEvent(Entity puzzleEntity, string action, DateTime time) =>
        Report("puzzle_event_picture", puzzleEntity, ("action", action), ("timestamp", (double)TimeUtils.ConvertToTimestamp(time)), ("total_pieces_amount", TotalPuzzlePieces));

    static void SendPuzzleRewardChestObtainedAnalyticsEvent(Entity puzzleEntity, int chestNumber) => Report("puzzle_event_chest_obtained", puzzleEntity, ("chest_index", chestNumber));

    static void Report(string name, Entity picture, params (string, Analytics.Source)[] more) => Analytics.Event(name,
    [
        ("hard_balance", Resource.GetValue(Game.Settings.Resources.Hard)), ("energy_balance", Resource.GetValue(Game.Settings.Resources.Energy)),
        ("island", Game.GetCurrentWorldName()), ("puzzle_id", picture.GetId()), .. more,
    ]);
}
