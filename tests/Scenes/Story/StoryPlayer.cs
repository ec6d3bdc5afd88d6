namespace TestScenes;

/// <summary>
/// Plays the story with a player's means and at a person's pace: he listens, takes the lessons, asks each goal for its hint
/// and does what that shows. He may read the model to decide and never writes to it. He plans no further than one errand,
/// so he can be interrupted in any frame. Where he gets lost, he says so aloud.
/// </summary>
public sealed partial class StoryPlayer : IDisposable
{
    /// <summary>Seconds in which he finds what he wants to tap.</summary>
    const double Glance = 0.7;
    const double LettersPerSecond = 18;

    /// <summary>Seconds that he reads in the library.</summary>
    const double Page = 8;

    readonly GamePlayer _player = new() { FollowsTheStory = true, TakesLessons = true, KeepsStepWithServer = true, FrameTime = 1 / 10.0 };
    bool _isPlaying, _isOnErrand;
    QuestDialog? _talk;

    /// <summary>Dialogues that he has heard since he last had a turn.</summary>
    int _talksInARow;

    /// <summary>The game has taken the screen, and he drops what he was doing.</summary>
    sealed class Distraction : Exception;

    /// <summary>The game is closed or killed under his hand.</summary>
    sealed class Interruption : Exception;

    /// <param name="start">Where he takes over; without it he begins a new game.</param>
    /// <param name="isLive">He plays as the real game is played: with a server and offers, while seasons and contests come and go.</param>
    public StoryPlayer(State? start = null, bool isLive = false)
    {
        _firstMorning = isLive ? _firstLiveMorning : GamePlayer.FirstMorning;
        _player.Away(_firstMorning - _player.Now);
        if (isLive || start is { IsOnline: true })
            _player.GoOnline();
        if (start?.SavedGame != null)
            _player.TakeUp(start.SavedGame);
        _player.SeeCalendar();
        _player.StartToIsland();
        if (isLive)
            _player.SeeOffers();
        Diary.Day = Day;
        start?.Apply();
        start?.Play?.Invoke(_player);
        Ledger = new Ledger(Diary);
        _player.AfterFrame += Watch;
    }

    public Diary Diary { get; } = new();

    public Ledger Ledger { get; }

    /// <summary>Without them he plays in one sitting.</summary>
    public Interruptions? Interruptions { get; init; }

    public List<string> Errors => _player.Errors;

    public static int Level => Game.PlayerProfile.GetPlayerLevel();

    public static bool IsDone(string quest) => Game.Quests.IsQuestCompleted(States.QuestOf(quest).Guid);

    static bool IsAtHome => Game.CurrentWorldType == WorldType.Home;

    internal static bool IsUnderWay => Game.FieldView == null || Game.Gui!.LoadingAlpha > 0;

    static bool IsSpokenTo => Game.Quests.QuestDialogQueue.HasQuestDialog() || Game.Tutorial!.IsTutorialActiveStarted();

    static bool IsAboutToBeSpokenTo =>
        Game.Quests.QuestDialogQueue.HasPendingDialog() || LevelUpDialog.IsAboutToOpen || Game.Gui!.WindowManager.HasAnyWindowInQueue()
        || Game.CurrentWorld.Group<With<IsOpen, IsCompleted, Quest>, Without<GoldPassQuest>>().HasEntities();

    static bool IsHeldUp => IsUnderWay || IsSpokenTo || IsAboutToBeSpokenTo || LevelRewards.Owed.Count > 0;

    /// <summary>Plays until he has got there and the game has nothing more to say or to pay.</summary>
    /// <param name="atMost">Counted from the start of the game, without the time in which it was closed.</param>
    public void PlayUntil(Func<bool> isThere, TimeSpan atMost)
    {
        while (IsHeldUp || !isThere())
            TellIfLost(() =>
            {
                _isPlaying = true;
                if (Diary.Played > atMost)
                    throw new InvalidOperationException("His time is up.");
                TakeTurnOrDropIt();
            });
        _isPlaying = false;
    }

    void TellIfLost(Action play)
    {
        try
        {
            play();
        }
        catch (Exception exception)
        {
            throw new InvalidOperationException($"{Diary.LastPages}\nLost at level {Level} with {Stock}: {exception.Message}", exception);
        }
    }

    void TakeTurnOrDropIt()
    {
        try
        {
            TakeTurn();
        }
        catch (Distraction)
        {
            // His next turn looks at what has come up.
        }
        catch (Interruption)
        {
            _isPlaying = false;
            var (moment, away, isKilled) = Interruptions!.Take();
            Diary.Note($"{(isKilled ? "KILLED" : "CLOSED")} in {moment}");
            _player.ComeBackAfter(away, isKilled);
            Ledger.CheckAfterStart(isKilled);
            _putAside.Clear();
        }
    }

    void TakeTurn()
    {
        if (Input.IsHeld(Key.MouseLeft))
            _player.Hand.Release();
        // Somebody has spoken to him in the middle of the stroke.
        else if (Input.IsHeld(Key.Escape))
            _player.Hand.Release(Key.Escape);
        else if (IsUnderWay)
            _player.Wait(0.5);
        // A tap meant for something beside a jar has started its film.
        else if (Game.AdvertisingManager.IsWatching)
            _player.CloseFilmEarly();
        else if (GamePlayer.Line is { } line && !Game.Tutorial!.IsTutorialActiveStarted())
            Hear(line);
        else if (GamePlayer.LessonStep is { } step)
            Learn(step);
        else if (IsSpokenTo || Game.Gui!.Character.IsRunning)
            _player.Frame();
        else if (OpenWindow is LevelUpDialog celebration)
            Celebrate(celebration);
        else if (OpenWindow is CalendarWindow)
            _player.Escape();
        else if (_isRegular && OpenWindow is UpgradeWindow or MerchantOfferDialog)
            PutAway();
        else if (OpenWindow is { } window)
            RunErrand(() => Serve(window, need: null));
        else if (IsAboutToBeSpokenTo || GamePlayer.Hud.BlurPanel.IsRunning || !RunErrand(DoNextThing))
            _player.Wait(0.5);
    }

    bool DoNextThing() => Tidy() || (_isRegular ? GoAboutHisDay() : KeepHouse() || PursueQuests() || Travel() || PursueLevel() || Gather());

    bool RunErrand(Func<bool> errand)
    {
        _isOnErrand = true;
        try
        {
            return errand();
        }
        finally
        {
            _isOnErrand = false;
        }
    }

    void Watch()
    {
        if (!_isPlaying)
            return;
        Diary.Pass(_player.FrameTime);
        if (Errors.Count > 0)
            throw new InvalidOperationException(string.Join('\n', Errors));
        if (!IsUnderWay)
        {
            // Parcels, favours and merchants pay what the ledger can't foresee.
            if (!_isRegular)
                Ledger.Check();
            CheckThatOneSpeaks();
        }

        // What a kill finds on the disk must not depend on how busy the machine is.
        GamePlayer.WaitForDisk();
        if (Interruptions?.IsDue() == true)
            throw new Interruption();
        if (_isOnErrand && (IsUnderWay || IsSpokenTo || Game.Gui!.WindowManager.HasWindow(typeof(LevelUpDialog)) || Game.Gui.WindowManager.HasWindow(typeof(CalendarWindow))))
            throw new Distraction();
    }

    // ---- being spoken to

    static void CheckThatOneSpeaks()
    {
        var (windows, isTaught) = (Game.Gui!.WindowManager, Game.Gui.TutorialDialog.IsOpen || Game.Gui.Teacher.IsSpeaking);
        var (isTold, isCelebrated) = (windows.HasWindow(typeof(QuestDialog)), windows.HasWindow(typeof(LevelUpDialog)));
        if (isTaught ? isTold || isCelebrated : isTold && isCelebrated)
            throw new InvalidOperationException($"Two fight for the screen. Lesson: {isTaught}, dialogue: {isTold}, celebration: {isCelebrated}.");
    }

    void Hear(string line)
    {
        if (Game.Gui!.WindowManager.TryGet(out QuestDialog? talk) && talk != _talk)
            (_talk, Diary.MostTalksInARow) = (talk, Math.Max(Diary.MostTalksInARow, ++_talksInARow));
        _player.Wait(Glance + line.Length / LettersPerSecond);
        Diary.Heard.Add(line);
        _player.HearLine();
    }

    void Learn(VazuZududuv.Tutorial.Tutorial step)
    {
        Diary.Note($"lesson: {step.GetType().Name} {step.Id}");
        if (!_player.Happens(() => GamePlayer.LessonStep != step, atMost: 2))
            _player.FollowStep();
    }

    // ---- his hand

    void Tap(Behaviour element)
    {
        _talksInARow = 0;
        _player.Wait(Glance);
        _player.Tap(element);
    }

    void LookAt(Entity thing)
    {
        _player.Wait(Glance / 2);
        _player.LookAt(thing);
    }

    void Tap(Entity thing)
    {
        _talksInARow = 0;
        _player.Wait(Glance);
        _player.Tap(thing);
        _player.Wait(0.3);
    }

    void Answer(Behaviour window, string button)
    {
        _player.Wait(Glance);
        _player.Answer(window, button);
    }

    static List<T> PartsOf<T>(Behaviour whole) where T : class => whole.Object.GetAllInChildren<T>();

    static bool Offers(Behaviour whole, string button) => PartsOf<Button>(whole).Exists(found => found.Object.Name == button);

    public void Dispose() => _player.Dispose();
}
