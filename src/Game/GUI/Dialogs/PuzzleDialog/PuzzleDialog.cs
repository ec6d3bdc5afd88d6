using System.Numerics;

namespace VazuZududuv;

/// <summary>The jigsaw's three tabs: where points become pieces, where the pieces are laid and the chests opened, and the collection.</summary>
public partial class PuzzleDialog : SingletonWindowBehaviour
{
    public const int MainTab = 0, PuzzleTab = 1, CollectionTab = 2;
    const float JumpSeconds = 0.5f;
    const float JumpHeight = 1;

    [Field] Tabs tabs = null!;
    [Field] SceneObject[] _pages = [];
    [Field] PuzzleDialogProgressBar setTabProgressBar = null!;
    [Field] Label setTabTimerText = null!;
    [Field] Label _mainTabHint = null!;
    [Field] Label _energyRate = null!;
    [Field] Label _hardRate = null!;
    [Field] SceneObject _pieceIcon = null!;
    [Field] Puzzle currentPuzzle = null!;
    [Field] PuzzleDialogProgressBar assemblyTabProgressBar = null!;
    [Field] SceneObject assemblyTabNotification = null!;
    [Field] Label assemblyTabTimerText = null!;
    [Field] PuzzleDialogRewardChest[] rewardChests = [];
    [Field] SceneObject _debugPanel = null!;
    [Field] TextInput pointsInputField = null!;
    [Field] TextInput puzzlesInputField = null!;

    int _currentPoints, _totalPoints;
    int _currentPuzzlePieces, _totalPuzzlePieces;
    Entity _puzzleEntity;

    /// <summary>When the picture's time is up.</summary>
    DateTime? _end;
    Tween? _puzzleFlyAnimationSequence;
    Vector3 _puzzleIconStartPosition;
    TimeText _dayText, _periodText;

    public static int CurrentTabIndex { get; private set; }

    static PuzzleEvent Event => Game.PuzzleEvent;

    public static void Open(int tabIndex) => GetInstance<PuzzleDialog>().OpenInternal(tabIndex);

    void OpenInternal(int tabIndex)
    {
        CurrentTabIndex = Math.Clamp(tabIndex, 0, tabs.Count - 1);
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        tabs.OnTabChanged += OnTabChanged;
        PuzzleEvent.OnPuzzlePointsUpdated += UpdateValues;
        PuzzleEvent.OnPuzzlePiecesUpdated += UpdatePuzzlePieces;
        PuzzleDialogRewardChest.OnChestCollected += OnChestCollected;
        PuzzleCollectionSection.OnSectionPuzzleSelection += OnSectionPuzzleSelection;
        Initialize();
    }

    void Initialize()
    {
        _debugPanel.Active = CheatPanel.ShowsDialogButtons;
        (pointsInputField.Text, puzzlesInputField.Text) = ("100", "1");
        for (var i = 0; i < _pages.Length; i++)
            tabs[i].SetContent(_pages[i]);
        _puzzleIconStartPosition = _pieceIcon.LocalPosition;
        if (!Event.IsActive)
        {
            tabs[MainTab].Object.Active = tabs[PuzzleTab].Object.Active = false;
            tabs.SelectTab(CollectionTab, fast: true, force: true);
            return;
        }
        _puzzleEntity = Event.CurrentPuzzleEntity;
        if (_puzzleEntity.Match(out PuzzleDescription description, out PuzzleInfo info))
        {
            _end = PuzzleEvent.GetEnd(description, info);
            (_energyRate.Text, _hardRate.Text) = ($"{description.puzzlePointsPerEnergy}", $"{description.puzzlePointsPerHard}");
        }
        ReadValues(Event.CurrentPoints, Event.TotalPoints);
        tabs.SelectTab(CurrentTabIndex, fast: true, force: true);
    }

    void ReadValues(int currentPoints, int totalPoints)
    {
        (_currentPoints, _totalPoints) = (currentPoints, totalPoints);
        (_currentPuzzlePieces, _totalPuzzlePieces) = (Event.CurrentPuzzlePieces, PuzzleEvent.TotalPuzzlePieces);
        RefreshPuzzleTabNotification();
    }

    void UpdateValues(int currentPoints, int totalPoints)
    {
        ReadValues(currentPoints, totalPoints);
        InitializeCurrentTab();
    }

    void UpdatePuzzlePieces(int currentPuzzlePieces, int totalPuzzlePieces)
    {
        (_currentPuzzlePieces, _totalPuzzlePieces) = (currentPuzzlePieces, totalPuzzlePieces);
        UpdateChests();
        InitializeCurrentTab();
    }

    void OnTabChanged(int index)
    {
        CurrentTabIndex = index;
        InitializeCurrentTab();
    }

    void InitializeCurrentTab()
    {
        if (CurrentTabIndex == PuzzleTab)
            InitializePuzzleTab();
        else if (CurrentTabIndex != CollectionTab)
            InitializeMainTab();
        else if (Game.Server.TryGetTime(out var now))
            InitializeCollectionTab(now);
    }

    void InitializeMainTab()
    {
        var isFull = _currentPuzzlePieces >= _totalPuzzlePieces;
        _mainTabHint.Text = Strings.Get(isFull ? "gui/puzzle_dialog/full" : "gui/puzzle_dialog/hint");
        setTabProgressBar.Object.Active = !isFull;
        if (!isFull)
            setTabProgressBar.UpdateProgressBar(_currentPoints, _totalPoints, withText: true, textToPercentage: false, BuyPieces);
        RefreshPuzzleTabNotification();
    }

    /// <summary>Only here do points become pieces, and not in a dialog that is fading away.</summary>
    void BuyPieces()
    {
        if (!IsOpen || _currentPoints < _totalPoints)
            return;
        Event.ConvertPointsToPuzzlePieces();
        PlayPuzzlePieceCollectedAnimation();
        RefreshPuzzleTabNotification();
    }

    void PlayPuzzlePieceCollectedAnimation()
    {
        Game.Settings.Sounds.Game.PuzzlePieceAdd.PlayOneShot(fadeIn: false);
        _puzzleFlyAnimationSequence?.Stop();
        (_pieceIcon.LocalPosition, _pieceIcon.LocalScale) = (_puzzleIconStartPosition, Vector3.One);
        var (from, to) = (_pieceIcon.Position, tabs[PuzzleTab].Object.Position);
        _puzzleFlyAnimationSequence = TweenSequence.Start(_pieceIcon)
            .Append(Tween.Start(_pieceIcon, JumpSeconds, share => _pieceIcon.Position = Vector3.Lerp(from, to, share) + Vector3.UnitY * (JumpHeight * 4 * share * (1 - share))))
            .Join(_pieceIcon.ScaleTo(0))
            .Call(() => _pieceIcon.LocalPosition = _puzzleIconStartPosition)
            .Append(_pieceIcon.ScaleTo(1));
    }

    void InitializePuzzleTab()
    {
        Event.NewPiecesAvailable = false;
        InitializeRewardChests();
        RefreshPuzzleTabNotification();
        currentPuzzle.Initialize(_puzzleEntity);
        assemblyTabProgressBar.UpdateProgressBar(_currentPuzzlePieces + 1, _totalPuzzlePieces, withText: false, textToPercentage: false, LayPieces);
    }

    void LayPieces()
    {
        if (!IsOpen)
            return;
        currentPuzzle.ShowNewPieces(_puzzleEntity);
        if (_currentPuzzlePieces < _totalPuzzlePieces || _puzzleEntity.Has<IsCompleted>())
            return;
        Event.CompletePuzzle();
        RefreshPuzzleTabNotification();
        OpenPuzzleViewer(_puzzleEntity, withFireworks: true);
    }

    void InitializeRewardChests()
    {
        if (!_puzzleEntity.Match(out PuzzleDescription description, out PuzzleInfo info))
            return;
        for (var number = 1; number <= Math.Min(rewardChests.Length, description.ChestList.Count); number++)
            rewardChests[number - 1].Initialize(
                number, PuzzleEvent.GetPuzzlePiecesAmountRequiredForChest(number), info.ChestCollectedIndexes.Contains(number), description.ChestList[number - 1].Chest);
        UpdateChests();
    }

    void UpdateChests()
    {
        foreach (var chest in rewardChests)
            chest.UpdateChest(_currentPuzzlePieces);
    }

    void OnChestCollected(int chestIndex) => RefreshPuzzleTabNotification();

    void RefreshPuzzleTabNotification()
    {
        assemblyTabNotification.Active = Event.NewPiecesAvailable || Event.IsChestRewardAvailable();
        Game.FieldView?.Gui?.PuzzleEventGuiIcon.RefreshPuzzleIconNotification();
    }

    void OnSectionPuzzleSelection(Entity entity) => OpenPuzzleViewer(entity, withFireworks: false);

    /// <summary>The dialog goes first, so that the viewer needn't wait for its turn.</summary>
    void OpenPuzzleViewer(Entity entity, bool withFireworks)
    {
        Close();
        PuzzleViewer.Open(entity, CurrentTabIndex, withFireworks);
    }

    protected override void OnFrame()
    {
        _dayText.Show(setTabTimerText, Event.TimeUntilMidnight);
        if (_end is { } end && Game.Server.TryGetTime(out var now) && _periodText.IsDue(assemblyTabTimerText, end - now))
            assemblyTabTimerText.Text = GetAssemblyTimerText(now);
    }

    string GetAssemblyTimerText(DateTime time) => _end is { } end && time < end ? Strings.Time(end - time, false) : "";

    public void AddPoints() => Cheat(pointsInputField, Event.AddCheatPuzzlePoints);

    public void AddPuzzlePieces() => Cheat(puzzlesInputField, Event.AddCheatPuzzlePieces);

    static void Cheat(TextInput input, Action<int> add)
    {
        if (int.TryParse(input.Text, out var amount) && !Event.IsCurrentPuzzleCompleted())
            add(amount);
    }

    public void ResetAll()
    {
        Close();
        Event.ResetAll();
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        StopListening();
    }

    protected override void OnDisabled() => StopListening();

    void StopListening()
    {
        tabs.OnTabChanged -= OnTabChanged;
        PuzzleEvent.OnPuzzlePointsUpdated -= UpdateValues;
        PuzzleEvent.OnPuzzlePiecesUpdated -= UpdatePuzzlePieces;
        PuzzleDialogRewardChest.OnChestCollected -= OnChestCollected;
        PuzzleCollectionSection.OnSectionPuzzleSelection -= OnSectionPuzzleSelection;
    }

    public static void Forget() => CurrentTabIndex = MainTab;
}
