/*
 * Keeps the progress of a puzzle picture, with its pieces, collected chests, times and counts.
 * AddPuzzlePiece moves the list and both counts together, and Serialize saves them all.
 */
namespace VazuZududuv;

/// <summary>How far a picture of the puzzle event is put together.</summary>
public struct PuzzleInfo(List<int> puzzlePieces, List<int> chestCollectedIndexes, DateTime lastTimeUsed, DateTime time)
    : IComponent, ISerializable
{
    public List<int> PuzzlePieces = puzzlePieces;
    public List<int> ChestCollectedIndexes = chestCollectedIndexes;
    /// <summary>
    /// The constructor takes lastTimeUsed before time, the reverse of these fields. Both are
    /// DateTime, so a swap compiles.
    /// </summary>
    public DateTime Time = time;
    public DateTime LastTimeUsed = lastTimeUsed;
    public int CurrentDayPuzzlePieceCount;
    public int NewPuzzlePiecesCount;

    /// <summary>
    /// Copies of the struct share the list but not the counts. Called on a copy, this adds the
    /// piece for all of them and counts it only there, so the copy has to be set back. An index
    /// given twice is stored and counted twice.
    /// </summary>
    public void AddPuzzlePiece(int index)
    {
        PuzzlePieces.Add(index);
        CurrentDayPuzzlePieceCount++;
        NewPuzzlePiecesCount++;
    }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref PuzzlePieces, "puzzlePieces");
        serializer.Serialize(ref ChestCollectedIndexes, "chestCollectedIndexes");
        serializer.Serialize(ref Time, "time");
        serializer.Serialize(ref LastTimeUsed, "lastTimeUsed");
        serializer.Serialize(ref CurrentDayPuzzlePieceCount, "CurrentDayPuzzlePieceCount");
        serializer.Serialize(ref NewPuzzlePiecesCount, "NewPuzzlePiecesCount");
    }
}
