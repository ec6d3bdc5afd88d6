namespace VazuZududuv;

/// <summary>A month of the collection, with the pictures that were begun in it.</summary>
public class PuzzleCollectionSection : Behaviour, IGuiBehaviour
{
    [Field] Puzzle[] puzzles = [];
    [Field] Label monthText = null!;

    /// <summary>Only a month with more pictures than fit into the first row has it.</summary>
    [Field] SceneObject _secondRow = null!;

    public static event Action<Entity>? OnSectionPuzzleSelection;

    public DateTime DateTime { get; private set; }

    protected override void OnCreated()
    {
        foreach (var puzzle in puzzles)
            puzzle.Object.Get<Button>()!.Init(() => OnSectionPuzzleClick(puzzle), addDefaultSound: true);
    }

    public void Initialize(DateTime dateTime)
    {
        DateTime = dateTime;
        monthText.Text = $"{Strings.Get($"gui/puzzle_dialog/puzzle_dialog_tab3_month_{dateTime.Month}")} {dateTime.Year}";
    }

    public void AddPuzzle(Entity puzzleEntity)
    {
        if (Array.Find(puzzles, static puzzle => !puzzle.IsInitialized) is not { } free)
            return;
        _secondRow.Active = free.Object.IsBelow(_secondRow);
        free.Initialize(puzzleEntity);
    }

    public void ResetSection()
    {
        _secondRow.Active = false;
        foreach (var puzzle in puzzles)
            puzzle.ResetPuzzle();
    }

    static void OnSectionPuzzleClick(Puzzle puzzle)
    {
        if (puzzle.IsInitialized)
            OnSectionPuzzleSelection?.Invoke(puzzle.Entity);
    }

    public static void Forget() => OnSectionPuzzleSelection = null;
}
