namespace VazuZududuv;

// The closed pictures by the month in which they were begun, among empty months that are still to be filled.
public partial class PuzzleDialog
{
    const int MonthsShown = 12;
    const int LeastMonthsAhead = 3;

    [Field] PuzzleCollectionSection puzzleCollectionSection = null!;
    [Field] SceneObject puzzleCollectionContainer = null!;
    [Field] Label _finishedCount = null!;

    readonly List<PuzzleCollectionSection> _puzzleCollectionSections = [];

    void InitializeCollectionTab(DateTime time)
    {
        _puzzleCollectionSections.ForEach(static section => section.ResetSection());
        var closed = PuzzleEvent.GetHomePictures().Where(static found => found.Picture.Has<IsCompleted>()).OrderBy(static found => found.Info.Time).ToList();
        foreach (var (picture, info) in closed)
            GetPuzzleCollectionSection(info.Time).AddPuzzle(picture);
        _finishedCount.Text = $"{closed.Count(static found => found.Info.PuzzlePieces.Count >= PuzzleEvent.TotalPuzzlePieces)}";

        var starts = closed.ConvertAll(static found => found.Info.Time);
        var earliest = starts.Append(time).Min();
        var latest = starts.Append(earliest).Max();
        AddMonths(earliest, (latest.Year - earliest.Year) * 12 + latest.Month - earliest.Month - (latest.Day < earliest.Day ? 1 : 0));
        AddMonths(latest, _puzzleCollectionSections.Count > MonthsShown ? LeastMonthsAhead : MonthsShown - _puzzleCollectionSections.Count);

        foreach (var section in _puzzleCollectionSections.OrderBy(static section => section.DateTime))
            section.Object.MoveToFront();
    }

    void AddMonths(DateTime first, int count)
    {
        for (var i = 0; i < count; i++)
            GetPuzzleCollectionSection(first.AddMonths(i));
    }

    PuzzleCollectionSection GetPuzzleCollectionSection(DateTime dateTime)
    {
        if (_puzzleCollectionSections.Find(known => (known.DateTime.Year, known.DateTime.Month) == (dateTime.Year, dateTime.Month)) is { } found)
            return found;
        var section = Pool.GetInstance(puzzleCollectionSection, puzzleCollectionContainer);
        section.ResetSection();
        section.Initialize(dateTime);
        _puzzleCollectionSections.Add(section);
        return section;
    }
}
