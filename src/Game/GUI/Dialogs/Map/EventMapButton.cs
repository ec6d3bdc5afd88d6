/*
 * Fills one card at the chart's edge and keeps its timer and visibility current. One of the two
 * Initialize overloads has to run first: both call Begin, which strips the card to its name, and
 * then switch on the parts they need. OnFrame reads the stored entity again each frame and may
 * hide the card. OnClick decides from the same fields whether to close the chart, travel or only
 * show a message.
 */
namespace VazuZududuv;

/// <summary>A slot on the chart: an event island, one that waits for a higher level, or the empty place of the next competition.</summary>
public sealed class EventMapButton : Behaviour, IGuiBehaviour
{
    /// <summary>Its picture, in grey, stands for an island that isn't known yet.</summary>
    const string PlaceholderIsland = "IslandEvent1";

    [Field] Image _islandIcon = null!;
    [Field] SceneObject _timerPlate = null!;
    [Field] Label _timerText = null!;
    [Field] Label _level = null!;
    [Field] Label _islandName = null!;
    [Field] Label _text = null!;
    [Field] SceneObject _levelPlate = null!;
    [Field] SceneObject _checkTransform = null!;
    [Field] SceneObject _ribbonTransform = null!;
    [Field] SceneObject progressBarGo = null!;
    [Field] Image progressBarFill = null!;
    [Field] Label progressBarText = null!;
    [Field] ObjectsCounter? _alarmCounter;

    /// <summary>
    /// Set only while the card announces a locked island. OnFrame then keeps the card visible, and
    /// OnClick answers with the level instead of travelling.
    /// </summary>
    IslandNotification? _notification;
    Entity _entity;
    Island _island;
    TimeText _time;

    /// <summary>
    /// Null for the empty slot. MapWindow searches by this name for the active event's card, and
    /// takes a null as the sign that the empty slot is there.
    /// </summary>
    public string? IslandName { get; private set; }

    protected override void OnCreated() => Object.Get<GameButton>()!.Init(OnClick, addDefaultSound: true);

    /// <summary>Shows an island that is announced, but still locked.</summary>
    public void Initialize(IslandNotification notification)
    {
        Game.IslandsController.TryGetIslandEntity(notification.IslandId, out var entity);
        // Begin clears _notification and takes the name from the entity, so the notification's own
        // values are written after it.
        Begin(entity);
        (_notification, IslandName) = (notification, notification.IslandId);
        ShowLevel(notification.MaxLevel);
        ShowPicture(entity, alpha: 0.5f);
        ShowProgressionBar();
    }

    /// <param name="islandEntity">Null for the empty slot.</param>
    public void Initialize(Entity islandEntity)
    {
        Begin(islandEntity);
        if (islandEntity.IsNull)
        {
            // Only the icon is borrowed from the placeholder. _entity stays null, which keeps the
            // slot visible in OnFrame and leads a tap to TellWhatComesFirst.
            ShowPicture(Game.IslandsController.GetIslandEntity(new Island(PlaceholderIsland)), material: Game.Settings.Materials.ImageGrayscale);
            _text.Object.Active = true;
        }
        // The empty slot ends here, since the rest needs an island's name.
        if (!islandEntity.Has<Island>())
            return;

        var isActive = Game.IslandsController.activeEventIsland.Name == _island.Name;
        // An island without a balance counts as level 0, so it gets no level plate.
        var level = Game.IslandsController.GetIslandBalance(_island.Name)?.PlayerLevel ?? 0;
        // Level plate and timer exclude each other. With a level of 7, a player at 6 sees the
        // plate, and one at 7 sees the timer if this is the current event island.
        if (Game.PlayerProfile.GetPlayerLevel() < level)
            ShowLevel(level);
        else
            _timerPlate.Active = islandEntity.Has<CurrentEventIsland>();
        ShowPicture(islandEntity);
        (_checkTransform.Active, _ribbonTransform.Active) = (!isActive, isActive);
        if (isActive)
            ShowProgressionBar();
        // The lambda reads the field _entity when it is called, so each call gives the state of
        // that moment.
        _alarmCounter?.InitExclamation(() => _entity.Has<CurrentEventIsland>() ? 1 : 0);
    }

    /// <summary>Nothing but the island's name shows; each kind of slot then switches on what it needs.</summary>
    void Begin(Entity entity)
    {
        (_entity, _notification, Object.Active) = (entity, null, true);
        // Match writes _island on either outcome, so no island of an earlier use stays behind.
        IslandName = entity.Match(out _island) ? _island.Name : null;
        _islandName.Text = IslandName == null ? "" : Strings.Islands.IslandName(IslandName);
        foreach (var part in (ReadOnlySpan<SceneObject>)[_levelPlate, _timerPlate, _text.Object, _checkTransform, _ribbonTransform, progressBarGo])
            part.Active = false;
        // Cards come from a pool, so a counting function from an earlier use is replaced here.
        _alarmCounter?.Init(static () => 0);
    }

    void ShowLevel(int level) => (_levelPlate.Active, _level.Text) = (true, Strings.Islands.LevelRequirement(Strings.Number(level)));

    void ShowPicture(Entity island, float alpha = 1, Material? material = null)
    {
        if (island.Match(out Island record))
            _islandIcon.Sprite = Game.IslandsController.GetIslandIcon(record.Name);
        // Set on each call, even without an island, so that grey or half transparency from an
        // earlier use gives way to the defaults.
        _islandIcon.Material = material;
        Utils.SetAlpha(_islandIcon, alpha);
    }

    public void ShowProgressionBar()
    {
        var done = Game.Quests.GetCompleteQuestsCount(_island.Name);
        // An island without a finished quest shows no bar.
        progressBarGo.Active = done > 0;
        if (done < 1)
            return;
        // The cast comes before the division, or whole numbers would give 0 until the end: 3 of 12
        // quests fill 0.25.
        progressBarFill.FillAmount = (float)done / Game.Quests.GetQuestsCountByWorldName(_island.Name);
        progressBarText.Text = AmountText.Percent(progressBarFill.FillAmount);
    }

    protected override void OnFrame()
    {
        if (_entity.Has<CurrentEventIsland>())
        {
            // The card of the current event island lasts as long as its timer and hides once that
            // is gone.
            if (_entity.Match(out Timer timer))
                _time.Show(_timerText, timer.Remain);
            else
                Object.Active = false;
        }
        else if (_entity.Match(out Competition competition) && !competition.IsNull && Game.GetServerTimeStamp() < competition.EndTime)
        {
            // A running competition takes its time from the current event island, not from its own
            // entity.
            foreach (var (_, timer) in Game.HomeWorld.Group<CurrentEventIsland>().Enumerate<Timer>())
                _time.Show(_timerText, timer.Remain);
        }
        else
        {
            // What remains visible is an announcement, an island with a timer, or the empty slot.
            Object.Active = _notification != null || _entity.Has<Timer>() || _entity.IsNull;
        }
    }

    public void OnClick()
    {
        // On the island itself a tap only closes the chart. This comes first, before the
        // notification and the entity are looked at.
        if (Game.CurrentWorld.Name == _island.Name)
        {
            if (Game.Gui!.WindowManager.TryGet(out MapWindow? chart))
                chart.Close(hard: true);
        }
        else if (_notification != null)
            Game.Gui!.ShowPopupFlyMessage(_islandIcon.Object, Strings.Islands.LevelRequirement(Strings.Number(_notification.MaxLevel)));
        else if (_entity.Has<Island>())
            Travel(_island.Name);
        else
            TellWhatComesFirst();
    }

    /// <summary>The islands of a contest open one after the other.</summary>
    public static void TellWhatComesFirst() => Game.Gui!.ShowPopupMessage(Game.IslandsController.activeEventIsland.Name is { } active
        ? Strings.Get("gui/map/contest_first", ("island", Strings.Islands.IslandName(active)))
        : Strings.Get("common/soon"));

    /// <summary>The first visit to the island of a new league begins with that news.</summary>
    void Travel(string island)
    {
        // The dialog needs a new island that is the competition's present location, and a league
        // number one above the count of completed locations: league 3 with 2 completed opens it,
        // league 3 with 1 travels at once.
        if (_entity.Has<New>() && LeaguesSystem.TryGetCurrentCompetition(out var competition) && competition.Location == island
            && competition.Data is { ComplatedLocations: { } completed, LeagueID: { } league } && league == completed.Length + 1)
        {
            Object.GetInParents<WindowBehaviour>()?.Close();
            // The journey is handed over as a callback, so it doesn't start here.
            LeagueUpdateDialog.Open(league, () => Game.ToIslandView(island));
        }
        else
        {
            Game.ToIslandView(island);
        }
    }
}
