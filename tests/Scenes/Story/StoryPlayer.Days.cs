namespace TestScenes;

// After the first hour he is a regular: he comes three times a day, and leaves when there is nothing to do.
public sealed partial class StoryPlayer
{
    /// <summary>Over days a hen will walk out from under his finger. So many slips in one sitting are no accident.</summary>
    const int MostSlips = 12;

    /// <summary>For what is ready this soon, he stays.</summary>
    static readonly TimeSpan _soon = TimeSpan.FromSeconds(90);

    /// <summary>He hears a dialogue out, but none takes this long.</summary>
    static readonly TimeSpan _overtime = TimeSpan.FromMinutes(10);

    /// <summary>A Friday, as the usual first morning is, in the first week of the first season.</summary>
    static readonly DateTime _firstLiveMorning = States.FirstSeason.AddDays(4) + GamePlayer.FirstMorning.TimeOfDay;

    readonly DateTime _firstMorning;
    DateTime _bedtime;
    bool _isRegular;

    /// <summary>The game is closed until the next sitting.</summary>
    public event Action<GamePlayer>? Sleeping;

    /// <summary>The day of a new game is day 1.</summary>
    public int Day => (_player.Now.Date - _firstMorning.Date).Days + 1;

    /// <summary>Sleeps and plays by turns until he has got there.</summary>
    /// <param name="longestLull">So many days may pass without a new level or a finished quest.</param>
    public void ComeBackUntil(Func<bool> isThere, int longestLull)
    {
        (_isRegular, _player.Dozes) = (true, true);
        _player.SeeOffers();
        while (!isThere())
            TellIfLost(() =>
            {
                Sleep();
                Sit(isThere);
                if (Day - Diary.Days.Values.Max() > longestLull)
                    throw new InvalidOperationException($"Nothing new for {longestLull} days. He wishes for {string.Join(", ", Wishes)}.");
            });
        _isPlaying = false;
    }

    void Sleep()
    {
        _isPlaying = false;
        _player.Close();
        Sleeping?.Invoke(_player);
        (var start, _bedtime) = Sittings.After(_player.Now);
        _player.Away(start - _player.Now);
        _player.StartToIsland();
        _putAside.Clear();
        _waitingForEnergy.Clear();
        _visited.Clear();
        Diary.Day = Day;
        Diary.Note($"DAY {Day}, {start.Hour} o'clock, level {Level}, on {Game.CurrentWorld.Name}, with {Stock}; wishes for {string.Join(", ", Wishes)}");
        _isPlaying = true;
    }

    void Sit(Func<bool> isThere)
    {
        for (var slips = 0; IsHeldUp || OpenWindow != null || _player.Now < _bedtime && !isThere();)
        {
            if (_player.Now > _bedtime + _overtime)
                throw new InvalidOperationException($"The game doesn't let him go. Window: {OpenWindow?.GetType().Name}, spoken to: {IsSpokenTo}, about to be: {IsAboutToBeSpokenTo}.");
            var crystals = Holdings.Held("hard");
            try
            {
                TakeTurnOrDropIt();
            }
            catch (Exception slip) when (slip is InvalidOperationException or TimeoutException && Errors.Count == 0 && ++slips < MostSlips)
            {
                Diary.Slip(slip.Message);
            }
            if (Holdings.Held("hard") < crystals)
                throw new InvalidOperationException("He has spent crystals.");
        }
    }

    /// <summary>The story first, then what it will need, then what a spare minute is good for.</summary>
    bool GoAboutHisDay()
    {
        _kept.Clear();
        _missing.Clear();
        _mayClear = true;
        if (ProvideForWishes() || PursueQuests() || BuildWhatTheLevelAsks() || TakeFavours() || TakeWhatTheBoatPays())
            return true;
        _mayClear = _waitingForEnergy.Count == 0 && !(IsAtHome && (IsIslandCalling || IsBoatCalling));
        return IsAtHome && (Dine() || TakeWhatIsFree()) || UseSpareTime() || Roam() || SpendSpareEnergy() || CallItADay();
    }

    bool CallItADay()
    {
        if (!IsAllQuiet())
            return true;
        var next = Game.CurrentWorld.Group<WithAny<BuildingBalance, RestorableObjectBalance>>().Enumerate<Timer>()
            .Select(found => found.Component1.Remain).DefaultIfEmpty(TimeSpan.MaxValue).Min();
        if (next < _soon && _player.Now + next < _bedtime)
            _player.Wait(next.TotalSeconds + 1);
        else if (!SowForTheNight())
            _bedtime = _player.Now;
        return true;
    }

    /// <summary>No quest has begun, and nobody is about to speak.</summary>
    bool IsAllQuiet() => OpenQuests.Count() is var open && !_player.Happens(() => OpenQuests.Count() != open || IsHeldUp, Quests.QuestDefaultDelay + 2);

    bool BuildWhatTheLevelAsks()
    {
        if (Game.Olimp.AreAllBuildingsCompleted)
            _wishes.Remove(LevelMatter);
        return IsAtHome && !Game.Olimp.AreAllBuildingsCompleted && Attend(LevelMatter, LevelMatter, LookWhatTheLevelAsks);
    }

    bool TakeFavours() => !IsAtHome && GamePlayer.HasFavoursToCollect && Do("visits to the favours", _player.CollectFavours);

    bool TakeWhatIsFree() => Try("page", ReadAPage) || TakeWhatChoresPay() || TakeWhatTheWeekBrings()
        || GamePlayer.IsParcelWaiting && Try("parcel", () => Open(Built("pandora_box"), need: null));

    /// <summary>For a move that can't be in vain. After a slip it rests all the same.</summary>
    bool Do(string deed, Action move) => Try(deed, () =>
    {
        Diary.Count(deed);
        move();
        return true;
    });
}
