namespace TestScenes;

// What must hold whatever he did.
public sealed partial class RestlessPlayer
{
    /// <summary>Escapes and taps that the way back to the island may take.</summary>
    const int LongestWayBack = 400;

    /// <summary>Seconds in which the heroes get through all that they were given.</summary>
    const double LongestWork = 120;

    static void Demand(bool holds, string otherwise)
    {
        if (!holds)
            throw new InvalidOperationException(otherwise);
    }

    static List<Entity> All<T>() where T : struct, IComponent => [.. Game.CurrentWorld.Group<T>().Enumerate<ID>().Select(found => found.Entity)];

    static void DemandNone(IEnumerable<Entity> things, string flaw) => Demand(!things.Any(), $"{string.Join(", ", things.Take(4).Select(Describe))}: {flaw}.");

    static void CheckAmounts()
    {
        if (!IsOnIsland)
            return;
        foreach (var world in new[] { Game.HomeWorld, Game.CurrentWorld }.Distinct())
            foreach (var (_, amount) in world.Group().Enumerate<Resource>())
                Demand(amount.Value >= 0, $"There are {amount.Value} of {amount.Meta?.Name}.");
        foreach (var label in GamePlayer.Hud.Resources.Object.GetAllInChildren<Label>())
            Demand(!label.Text.StartsWith('-'), $"{NameOf(label.Object)} says \"{label.Text}\".");
    }

    /// <summary>Goes back to the island, lets all work end, and looks at what is left.</summary>
    void ComeToRest()
    {
        Note("comes to rest");
        Idly(() =>
        {
            // What the heroes finish may bring the next window, and a new level's comes a moment later.
            for (var end = _player.Now.AddSeconds(LongestWork); GoBack() || Busy().Any() || Game.Gui!.DropProfit.IsFlying || LevelUpDialog.IsAboutToOpen; _player.Wait(0.5))
                if (_player.Now > end && FindHindrance() == null)
                {
                    DemandNone(Busy(), "the work never ends");
                    break;
                }

            // A quest's reward flies only when the screen is free, and a dialogue may begin late.
            if (!_player.Happens(() => GamePlayer.AreCountersSettled, atMost: 15))
                GoBack();
            _player.WaitForCounters();
            if (FindHindrance() != null && GoBack())
                _player.WaitForCounters();
        });
        CheckForGhosts();
        DemandNone(All<Move>(), "still lifted");
        CheckForLeftovers();
    }

    /// <summary>What a window, a bubble or a placing has changed and not changed back.</summary>
    static void CheckForLeftovers()
    {
        var (field, hud) = (Game.FieldView!, GamePlayer.Hud);
        Demand(!field.IsSellMode && !field.IsStorageMode && !ConfirmGui.IsMovingEntityWindow, "The field is still in a mode of placing.");

        // A visit shows neither bubbles nor counters.
        var isVisiting = Game.CurrentWorldType == WorldType.Guest;
        Demand(isVisiting || hud.Container.Get<CanvasGroup>() is not { Alpha: < 1 }, "The bubbles stay hidden.");
        Demand(isVisiting || hud.Resources.Object.GetAllInChildren<Control>().Exists(control => control.IsInteractable), "The counters take no taps.");
        var closed = Stage.Root.GetAllInChildren<WindowBehaviour>().ConvertAll(window => window.GetType().Name);
        Demand(closed.Count == 0, $"Neither open nor gone: {string.Join(", ", closed)}.");

        // Scenery only says its name, and stays selected until the next tap.
        DemandNone(All<Select>().Where(thing => !ShowsSelection(thing) && !thing.Has<NotInteract>() && (thing.Has<Obstacle>() || !thing.Has<NotMovable>())), "selected, with nothing to show for it");

        static bool ShowsSelection(Entity thing) =>
            thing.Has<BaseFieldGui>() || thing.Has<ObstacleBubble>() || thing.Has<HasteBubble>() || thing.Has<WaitBubble>()
            || thing.Has<GenerateCooldownBubble>() || thing.Has<PetNormalBubble>() || thing.Has<AnimalGui>() || thing.Has<Multi<FlyResourceView>>();
    }

    static IEnumerable<Entity> Busy() => All<ToRemove>().Concat(All<Removing>()).Concat(All<Collect>());

    /// <summary>Escape first; taps where that changes nothing. False when he was there already.</summary>
    bool GoBack()
    {
        var tries = 0;
        for (string? last = null; (FindHindrance() ?? HindranceAfter(1)) is { } hindrance; last = hindrance)
        {
            Demand(tries++ < LongestWayBack, $"No way leads back to the island: {hindrance}.");
            if (hindrance != last || Chance(0.2))
                Escape();
            else if (IsOnIsland && Game.Tutorial?.FieldEntity is { IsNull: false } && Chance(0.5))
                TapThing();
            else
                TouchElement();
            Idle(0.6);
        }
        return tries > 0;

        string? HindranceAfter(double seconds)
        {
            Idle(seconds);
            return FindHindrance();
        }
    }

    /// <summary>What keeps a player from the island and its HUD right now.</summary>
    static string? FindHindrance()
    {
        if (!IsOnIsland || GamePlayer.Find<Loading>() != null)
            return "it isn't loaded";
        var (hud, windows) = (GamePlayer.Hud, Game.Gui!.WindowManager);
        return windows.HasAnyWindow() ? $"a window is open ({string.Join(", ", Stage.Root.GetAllInChildren<IWindowBehaviour>().Where(window => window.IsOpen).Select(window => window.GetType().Name))})"
            : windows.HasAnyWindowInQueue() ? "a window waits for its turn"
            : Game.FieldView!.IsPlacing ? "something is being placed"
            : hud.IsHidden || hud.BlurPanel.IsShown ? "the HUD is hidden or the field blurred"
            : Game.Camera!.IsBlocked ? "the camera is blocked"
            : FindOpenField() == null ? $"{GamePlayer.CoverOf(GamePlayer.ScreenSize / 2)} covers the field"
            : SpotOf(hud.SettingsButton.Object) == null ? $"{GamePlayer.CoverOf(EventSystem.PlaceOf(hud.SettingsButton.Object))} covers the HUD"
            : null;
    }

    void CheckFreshStart()
    {
        DemandNone(All<Move>().Concat(All<Select>()), "lifted or selected in a game that has just started");
        _player.Frame();
        CheckForGhosts();
        if (Chance(0.5))
            ComeToRest();
    }

    static void CheckForGhosts()
    {
        var field = Game.FieldView!;
        var owned = All<BuildingBalance>().Concat(All<DecorBalance>()).Concat(All<Obstacle>()).Where(thing => !thing.Has<Move>()).ToList();
        DemandNone(owned.Where(thing => thing.Has<Position>() == thing.Has<InStorage>()), "needs either a place or to be in the storage");
        DemandNone(owned.Where(thing => thing.Has<Position>() && !OnCellsOf(thing).All(there => there.Contains(thing))), "the field doesn't know it at its place");
        DemandNone(owned.Where(thing => thing.Has<Position>() && !thing.Has<NotMovable>() && OnCellsOf(thing).Any(there => there.Exists(other => other != thing && owned.Contains(other)))), "shares a cell");
        DemandNone(owned.Where(thing => thing.Has<Position>() && !thing.Has<Timer>() && IsAtWork(thing)), "at work without a countdown");

        IEnumerable<List<Entity>> OnCellsOf(Entity thing)
        {
            thing.Match(out Position place, out Size size);
            for (var x = 0; x < size.x; x++)
                for (var y = 0; y < size.y; y++)
                {
                    var there = new List<Entity>();
                    field.GetEntities(new Cell(place.x + x, place.y + y), there);
                    yield return there;
                }
        }

        static bool IsAtWork(Entity thing)
        {
            foreach (var order in new Multi<ProductionSession>(thing))
                if (!order.IsDone)
                    return true;
            return thing.Has<Upgrading>() || thing.Has<BuildSession>();
        }
    }

    /// <summary>Waits until the heroes' work has cost or brought something. The second after that is when it could be paid twice.</summary>
    void KillAfterPayment()
    {
        Note("waits for a payment");
        for (var payments = _random.Next(1, 3); payments > 0; payments--)
        {
            var purse = Belongings.Purse();
            _player.Happens(() => Belongings.Purse() != purse || !Busy().Any(), atMost: 15);
        }
        KillSoon();
    }

    void KillSoon()
    {
        Hand.Wait(Any([0, 0, 1, 2, 5, 12, 30]));
        if (IsOnIsland)
            KillAndCompare();
    }

    void KillAndCompare()
    {
        if (IsContestUnsettled)
            WaitForPlace();
        else
            GoOnTwice();
    }

    static bool IsContestUnsettled =>
        Game.Server.TryGetTimeStamp(out var now) && LeaguesSystem.TryGetCurrentCompetition(out var contest) && now >= contest.Data!.EndTime;

    /// <summary>A start would hear of a contest's end at once, and the running game only with its next call.</summary>
    void WaitForPlace()
    {
        Note("waits for the contest to be settled");
        Idly(() => Demand(_player.Happens(() => IsOnIsland && !IsContestUnsettled, atMost: 90), "A contest that has ended is never settled."));
    }

    /// <summary>
    /// A save may come at any moment, and the end right after it. So the game goes on from one save twice: undisturbed,
    /// and after a kill. Both must leave the player with the same.
    /// </summary>
    void GoOnTwice()
    {
        if (Game.Tutorial?.IsTutorialActive() == true || !Game.SaveForce())
            return;
        Note("has the game saved, and sees how it would go on");
        var (moment, before) = (_player.Now, new Belongings());
        var files = Directory.GetFiles(_player.DataPath, "*", SearchOption.AllDirectories).Where(IsProgress).ToDictionary(file => file, File.ReadAllBytes);
        var touches = _touches.Values.Sum();
        LoadDice();
        ComeToRest();
        var (undisturbed, island) = (new Belongings(), Game.CurrentWorld.Name);

        // A game that has run through midnight doesn't offer the new leaf, but a start would.
        var (sawCalendar, hasLeafLeft) = (CalendarGiftSystem.OpensUnasked, Game.CalendarSystem.IsGiftWaiting);
        _player.SeeCalendar(sawCalendar && !hasLeafLeft);
        Note($"kills the game at that save{(hasLeafLeft ? $", with leaf {Game.CalendarSystem.GetCalendarProgress().GiftIndex + 1} untorn" : "")}");
        _player.Kill();
        foreach (var file in Directory.GetFiles(_player.DataPath, "*", SearchOption.AllDirectories).Where(IsProgress))
            File.Delete(file);
        foreach (var (file, bytes) in files)
            File.WriteAllBytes(file, bytes);
        _player.Away(moment - _player.Now);
        _player.StartToIsland();
        LoadDice();
        CheckFreshStart();
        ComeToRest();

        // The next quest begins some seconds after the start, and pays at once if its work is done. A new level brings the calendar.
        Idly(() =>
        {
            for (var end = _player.Now.AddSeconds(8); _player.Now < end && new Belongings().DifferencesTo(undisturbed, before).Count > 0; _player.Wait(0.5))
                GoBack();
        });
        _loadedDice = null;
        _player.SeeCalendar(sawCalendar);

        // A tap on the way back may have bought something, and a voyage that had just begun may be forgotten.
        if (touches != _touches.Values.Sum() || Game.CurrentWorld.Name != island)
            return;
        var differences = new Belongings().DifferencesTo(undisturbed, before);
        if (differences.Count > 0)
            throw new InvalidOperationException($"A kill changes what the player has: {string.Join("; ", differences)}. Reported since:\n{string.Join('\n', ReportsSinceStart())}");
        _tally.Count("check", "kill compared");

        static bool IsProgress(string file) => Path.GetExtension(file) is not (".log" or ".lock");
    }

    IEnumerable<Report> ReportsSinceStart() => _player.ReadReports().AsEnumerable().Reverse().TakeWhile(report => report.Name != "$start").Reverse();

    /// <summary>An amount with a fraction is drawn one reading ahead, so what the fair dice have left there is read away.</summary>
    void LoadDice()
    {
        Dice.Use(_loadedDice = new SameLuck());
        foreach (var (_, obstacle) in Game.CurrentWorld.Group().Enumerate<ObstacleBalance>())
            foreach (var (_, reward) in obstacle.RevenueResources ?? [])
                _ = reward.Count;
    }

    /// <summary>A reward that comes only now and then must come both times or not at all.</summary>
    sealed class SameLuck() : Random(1)
    {
        public override double NextDouble() => 0.4;
    }
}
