/*
 * Keeps the current picture, its points and its prices in step with the server's day. Initialize
 * needs the bundle and the server's time; then Load picks the picture, begins its day and fills
 * the properties, which mirror PuzzleInfo and the Points resource. Update retries while offline
 * and starts over at midnight. ConvertToPuzzlePoints only adds points; ConvertPointsToPuzzlePieces
 * spends them in a separate call.
 */
namespace VazuZududuv;

/// <summary>
/// The jigsaw: spending earns points, points buy the pieces of a picture, and pieces open chests. All that lasts lies in the
/// home world; every initialisation reads it afresh. Days and periods go by the server's time.
/// </summary>
public partial class PuzzleEvent
{
    public const int StartLevel = 7;
    public const int TotalPuzzlePieces = 28;
    const int DefaultPrice = 250;
    const string Bundle = "puzzle";

    readonly List<int> _fullPuzzlePieceList = [.. Enumerable.Range(1, TotalPuzzlePieces)];
    DateTime _lastDate = DateTime.MinValue;
    PuzzleDescription? _currentPuzzleDescription;

    public static event Action<int, int>? OnPuzzlePiecesUpdated;
    public static event Action<int, int>? OnPuzzlePointsUpdated;
    public static event Action<bool>? OnNewPiecesAvailableChanged;

    /// <summary>The pictures were there and the server's time was known at the last initialisation.</summary>
    public bool IsOnline { get; private set; }
    public bool IsActive { get; private set; }
    public int CurrentPoints { get; private set; }

    /// <summary>The price of the next piece.</summary>
    public int TotalPoints { get; private set; } = DefaultPrice;
    public int CurrentPuzzlePieces { get; private set; }
    public TimeSpan TimeUntilMidnight { get; private set; }
    public Entity CurrentPuzzleEntity { get; private set; }

    /// <summary>Pieces were gained that the player hasn't looked at.</summary>
    public bool NewPiecesAvailable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnNewPiecesAvailableChanged?.Invoke(value);
        }
    }

    static Guid Points => Game.Settings.Resources.PuzzlePoint;

    /// <summary>
    /// Both flags fall first, so a missing bundle or an unknown time leaves the event offline until
    /// a later call gets through.
    /// </summary>
    public void Initialize()
    {
        IsOnline = IsActive = false;
        if (!Game.IsBundleDownloaded(Bundle))
            Game.DownloadBundle(Bundle, Initialize);
        else if (Game.Server.TryGetTime(out var now))
            Load(now);
        Game.FieldView?.Gui?.ShowPuzzleEventIcon();
    }

    void Load(DateTime now)
    {
        IsOnline = true;
        CurrentPuzzleEntity = IsPuzzleEventActive() ? GetCurrentPuzzleEntity(now) : Entity.Null;
        IsActive = CurrentPuzzleEntity.Match(out PuzzleDescription description);
        if (IsActive)
        {
            _currentPuzzleDescription = description;
            // This comes before the reads below, as it may empty Points and zero the day's count,
            // which picks the price. The description must be stored by then too, since
            // GetTotalPoints takes its prices from it.
            var info = BeginDay(now);
            (CurrentPuzzlePieces, NewPiecesAvailable) = (info.PuzzlePieces.Count, info.NewPuzzlePiecesCount > 0);
            (_lastDate, TimeUntilMidnight) = (now.Date, UntilMidnight(now));
            (CurrentPoints, TotalPoints) = (Resource.GetValue(Points), GetTotalPoints(useNewPointsMask: false));
        }
        Game.FieldView?.Gui?.PuzzleEventGuiIcon.UpdateIcon();
        if (IsActive)
            TellPointsAndPieces();
    }

    /// <summary>A new day takes the points away and makes the pieces cheap again.</summary>
    PuzzleInfo BeginDay(DateTime now)
    {
        CurrentPuzzleEntity.Match(out PuzzleInfo info);
        // Dates are compared, not hours: 23:59 to 00:01 is a new day. A saved time far ahead of
        // the server's is pulled back to now, or no day would begin until the server had passed
        // it; the picture's start is capped too, since its period is counted from there.
        if (now.Date > info.LastTimeUsed.Date)
        {
            (info.CurrentDayPuzzlePieceCount, info.LastTimeUsed) = (0, now);
            Resource.SetValue(Points, 0);
        }
        else if (TimeUtils.IsFarAhead(info.LastTimeUsed, now))
            (info.Time, info.LastTimeUsed) = (info.Time < now ? info.Time : now, now);
        CurrentPuzzleEntity.Set(info);
        return info;
    }

    /// <summary>
    /// At 22:30 this leaves 1:30, and at midnight itself a full day, never zero.
    /// </summary>
    static TimeSpan UntilMidnight(DateTime now) => TimeSpan.FromDays(1) - now.TimeOfDay;

    public void Update()
    {
        if (!Game.Server.TryGetTime(out var now))
            return;
        if (!IsOnline && !Game.IsBundleDownloading(Bundle))
            Initialize();
        if (!IsActive)
            return;
        TimeUntilMidnight = UntilMidnight(now);
        if (now.Date > _lastDate)
            DailyReset();
        _lastDate = now.Date;
    }

    void DailyReset()
    {
        if (Game.Gui is { } gui && gui.WindowManager.TryGet(out PuzzleDialog? dialog))
            dialog.Close(hard: true);
        Initialize();
    }

    /// <summary>
    /// Below StartLevel the event is online but not active, which Update doesn't retry, so a new
    /// level has to.
    /// </summary>
    public void OnLevelUp()
    {
        if (!IsActive)
            Initialize();
    }

    public void ConvertToPuzzlePoints(Guid resourceGuid, int amount, Analytics.Source reason)
    {
        if (IsCurrentPuzzleCompleted() || _currentPuzzleDescription is not { } terms)
            return;
        var known = Game.Settings.Resources;
        AddPoints(amount * (resourceGuid == known.Hard ? terms.puzzlePointsPerHard : resourceGuid == known.Energy ? terms.puzzlePointsPerEnergy : 0), reason, IncomeSource.Exchange);
    }

    void AddPoints(int points, Analytics.Source reason, IncomeSource source)
    {
        Resource.Add(Points, points, reason, source);
        CurrentPoints = Resource.GetValue(Points);
        OnPuzzlePointsUpdated?.Invoke(CurrentPoints, TotalPoints);
    }

    public void ConvertPointsToPuzzlePieces()
    {
        // With 600 points and prices of 250, 300 and 400, two pieces are bought and 50 points
        // stay. The price is read anew after each piece, and the Points resource lags behind
        // CurrentPoints until the loop is done.
        while (CurrentPoints >= TotalPoints)
        {
            CurrentPoints -= TotalPoints;
            AddNewPuzzlePieceToPuzzle();
            TotalPoints = GetTotalPoints(useNewPointsMask: false);
        }
        NewPiecesAvailable = true;
        Resource.SetValue(Points, CurrentPoints);
        TellPointsAndPieces();
        Game.Save();
    }

    void AddNewPuzzlePieceToPuzzle()
    {
        if (!CurrentPuzzleEntity.Match(out PuzzleInfo info) || GetRandomPuzzlePieceIndex(info.PuzzlePieces) is not (> 0 and var number))
            return;
        // The count goes up before the report and the info changes after it, so the event carries
        // the new number of pieces with the price that this one cost.
        CurrentPuzzlePieces++;
        SendPuzzlePieceAddedAnalyticsEvent(Gained);
        info.AddPuzzlePiece(number);
        CurrentPuzzleEntity.Set(info);
    }

    /// <summary>
    /// Picks among the numbers not yet held, so none comes twice; -1 means that all are held, and
    /// the caller's check for above 0 drops it.
    /// </summary>
    int GetRandomPuzzlePieceIndex(List<int> currentPuzzlePieces) =>
        _fullPuzzlePieceList.Except(currentPuzzlePieces).ToList() is [_, ..] missing ? Dice.Pick(missing) : -1;

    /// <param name="useNewPointsMask">Not the price of the next piece, but what the oldest one cost that hasn't been shown.</param>
    public int GetTotalPoints(bool useNewPointsMask)
    {
        // With prices of 100, 200 and 300, two pieces today and one unseen, the next piece costs
        // 300 and the unseen one cost 200. A count beyond the list keeps the last price.
        if (!CurrentPuzzleEntity.Match(out PuzzleInfo info) || _currentPuzzleDescription?.pointsPerPuzzlePiece is not [_, ..] prices)
            return DefaultPrice;

        // Pieces that have waited overnight are more than the day's count.
        return prices[Math.Clamp(info.CurrentDayPuzzlePieceCount - (useNewPointsMask ? info.NewPuzzlePiecesCount : 0), 0, prices.Count - 1)];
    }

    public bool IsCurrentPuzzleCompleted() => CurrentPuzzleEntity.Has<IsCompleted>();

    /// <summary>The picture stays the current one until its period ends.</summary>
    public void CompletePuzzle()
    {
        // This mark stops further points from spending, keeps the picture from being reported as
        // completed again when its period ends, and takes its kind out of the choice of new ones.
        CurrentPuzzleEntity.Set(new IsCompleted(finalized: false));
        if (Game.Server.TryGetTime(out var now))
            SendPuzzleEventPictureAnalyticsEvent(CurrentPuzzleEntity, "completed", now);
        Resource.SetValue(Points, 0);
        (CurrentPoints, TotalPoints, NewPiecesAvailable) = (0, DefaultPrice, false);
        Game.Save();
    }

    void TellPointsAndPieces()
    {
        OnPuzzlePointsUpdated?.Invoke(CurrentPoints, TotalPoints);
        OnPuzzlePiecesUpdated?.Invoke(CurrentPuzzlePieces, TotalPuzzlePieces);
    }

    public void AddCheatPuzzlePoints(int points) => AddPoints(points, "", IncomeSource.Cheat);

    public void AddCheatPuzzlePieces(int amount)
    {
        NewPiecesAvailable = true;
        for (var i = 0; i < Math.Min(amount, TotalPuzzlePieces); i++)
            AddNewPuzzlePieceToPuzzle();
        TotalPoints = GetTotalPoints(useNewPointsMask: false);
        TellPointsAndPieces();
    }

    public void ResetAll()
    {
        Resource.SetValue(Points, 0);
        (TotalPoints, CurrentPuzzlePieces) = (DefaultPrice, 0);
        // Completed pictures go as well, so the rotation begins at its first. They must be gone at
        // once, as Initialize looks through the home pictures right after.
        foreach (var (picture, _) in GetHomePictures())
            picture.Destroy(imidiatly: true);
        Initialize();
    }

    /// <summary>
    /// The events are static, so their subscribers would outlast the instance.
    /// </summary>
    public static void Forget() => (OnPuzzlePiecesUpdated, OnPuzzlePointsUpdated, OnNewPiecesAvailableChanged) = (null, null, null);
}
