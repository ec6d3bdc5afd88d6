using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// The buttons and panels around the field, one set for each view. Dialogs and tools ask for it to go out of the way; it
/// comes back when the last of them is done.
/// </summary>
public partial class FieldGUI : GuiModule
{
    [Field] SceneObject containerTop = null!;
    [Field] SceneObject containerBottom = null!;
    [Field] public ResourcePanelGui topPanel = null!;
    [Field] Panel bottomPanel = null!;
    [Field] Panel leftPanel = null!;
    [Field] Panel rightPanel = null!;
    [Field] OffersPanel offersPanel = null!;
    [Field] BoostersPanel boostersPanel = null!;
    [Field] QuestPanel _questPanel = null!;
    [Field] IconColumn _iconColumn = null!;
    [Field] public BlurPanel _blurPanel = null!;
    [Field] Image _vignette = null!;

    // What a visitor has no use for.
    [Field] SceneObject resourcePanel = null!;
    [Field] SceneObject eventPanel = null!;
    [Field] SceneObject bottomLeftPanel = null!;
    [Field] SceneObject bottomRightPanel = null!;

    [Field] VisitPanel _visitPanel = null!;

    int hideIndex;
    bool _isLessonPointing;

    /// <summary>For what hangs over the field in front of the bubbles.</summary>
    public SceneObject ContainerTop => containerTop;

    /// <summary>For what hangs over the field behind the bubbles.</summary>
    public SceneObject ContainerButton => containerBottom;

    public ResourcePanelGui Resources => topPanel;
    public OffersPanel OffersPanel => offersPanel;
    public BoostersPanel BoostersPanel => boostersPanel;
    public QuestPanel QuestPanel => _questPanel;
    public IconColumn IconColumn => _iconColumn;
    public BlurPanel BlurPanel => _blurPanel;

    public bool IsHidden => hideIndex > 0;

    /// <summary>The marks that are part of the field itself go by it, too.</summary>
    public bool AreBubblesPutAway { get; private set; }

    static bool IsGuest => Game.CurrentWorldType == WorldType.Guest;

    // ---- life

    public override void OnInitialized()
    {
        BindButtons();
        BindBadges();
        ShowButtonsOfWorld();
        ScaleQuestContent();
        CheckCompetitionButton();
        UpdateBombButton();
        ShowOlimpProgressionButton();

        // Reading the largest template takes a frame's time, which nobody misses behind the loading picture.
        SingletonWindowsCache.Get<ShopDialog>();
    }

    public override void OnActivated() => boostersPanel.EnergyBoost.Show(fast: true);

    public override void OnDeactivated()
    {
        // A dialog takes its shade with it, so they are listed first.
        foreach (var dialog in Game.Gui!.DialogsContainer.GetAllInChildren<Window>(includeInactive: true))
            dialog.Close(fast: true);
    }

    public void OnWorldLoaded()
    {
        Resource.SettleViews();
        ShowBubbles(true);
        ShowSideQuestsButton();

        // The panels were out of the way of the chart when this view was left.
        if (!IsHidden)
            ShowPanels();
        foreach (var group in (ReadOnlySpan<SceneObject>)[resourcePanel, offersPanel.Object, leftPanel.Object, eventPanel, bottomLeftPanel, bottomRightPanel])
            group.Active = !IsGuest;
        _visitPanel.Show(Game.CurrentWorld.HostId);
        if (IsGuest)
        {
            RefreshAvatar();
            return;
        }
        _weakUpgradeButton.Object.Active = Game.Settings.Build.GetVersionInt() < Game.Server.RequiredVersion;
        ShowButtonsOfStory();
        RefreshClansButton();
        RefreshAvatar();
        AvatarDialog.RefreshAvatarNew();
        UpdateBombButton();
        CheckEventButton();
        CheckCompetitionButton();
        CheckGoldPassButton();
        ShowPuzzleEventIcon();
        ShowOlimpProgressionButton();
        Delay.NextFrame(ShowQuestIfNeeded, this);
    }

    public void OnWorldLeave()
    {
        Game.Gui!.WindowManager.ClearQueue();
        Game.Gui.DropProfit.Cancel();
        Game.Gui.Hints.Clear();
        _questPanel.OnWorldLeave();
        hideIndex = 0;
    }

    public void OnLevelUp()
    {
        ShowButtonsOfStory();
        CheckEventButton();
        CheckAvatarCounter();
        RefreshClansButton();
        UpdateBombButton();
        ShowOlimpProgressionButton();
    }

    public void OnEventStarted()
    {
        CheckEventButton();
        CheckCompetitionButton();
        if (Game.CurrentWorldType != WorldType.Island || !LeaguesSystem.TryGetCurrentCompetition(out var competition))
            return;
        MapWindow.MarkToOpen(competition.Location, null);
        if (!Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(MapWindow)))
            OnMapClick();
    }

    protected override void OnFrame()
    {
        if (noClanTransform.Active == Game.Server.Clans.TryGetCurrentClan(out _))
            RefreshAvatar();
        if (_shownBombs != Resource.GetValue(Game.Settings.Resources.Bombs))
            UpdateBombButton();
        ScaleQuestContent();
    }

    // ---- panels

    /// <summary>Counts: only as many <see cref="Show"/> bring the panels back.</summary>
    public void Hide(bool includeResource)
    {
        if (hideIndex++ == 0)
        {
            leftPanel.Hide();
            rightPanel.Hide();
            bottomPanel.Hide();
            offersPanel.Hide();
        }
        if (includeResource)
            topPanel.Hide();
    }

    public void Show()
    {
        hideIndex = Math.Max(hideIndex - 1, 0);
        if (!IsHidden)
            ShowPanels();
    }

    /// <summary>The counters come ahead of the rest, if so many calls of <see cref="Show"/> would bring them.</summary>
    public void ShowCountersAhead(int shows)
    {
        if (hideIndex <= shows)
            topPanel.Show();
    }

    /// <summary>A window on the sharp field wants its building to be seen, not the bubbles of all the others.</summary>
    public void ShowBubbles(bool isShown)
    {
        AreBubblesPutAway = !isShown;
        UpdateBubbles();
    }

    /// <summary>While a lesson points at an object, no bubble may lie in its light and take the tap.</summary>
    public void MakeWayForLesson(bool isPointing)
    {
        _isLessonPointing = isPointing;
        UpdateBubbles();
    }

    void UpdateBubbles()
    {
        var isShown = !AreBubblesPutAway && !_isLessonPointing && !IsGuest;
        foreach (var layer in (ReadOnlySpan<SceneObject>)[containerBottom, Container, containerTop])
        {
            var group = layer.GetOrAdd<CanvasGroup>();
            group.BlocksRaycasts = isShown;
            group.DOAlpha(isShown ? 1 : 0);
        }
    }

    /// <summary>Darkens the edges of the field behind a workbench, but not the counters.</summary>
    public void ShowVignette(bool isShown)
    {
        Tween.StopAll(_vignette);
        _vignette.Object.Active = true;
        _vignette.FadeTo(isShown ? 1 : 0).WhenDone(() => _vignette.Object.Active = isShown);
    }

    void ShowPanels()
    {
        // A panel switches itself on when it is shown.
        if (!IsGuest)
            leftPanel.Show();
        rightPanel.Show();
        bottomPanel.Show();
        topPanel.Show();
        offersPanel.Show();
    }

    /// <summary>In a narrow window the whole interface shrinks; the quests make up for it, as far as there is room between the edge and their tooltip.</summary>
    public void ScaleQuestContent() => _questPanel.Container.LocalScale = new Vector3(AspectScale.GrownBy(0.2f, most: 1.35f));

    public void ShowQuestIfNeeded() => _questPanel.Container.GetInChildren<QuestPanelItem>()?.MarkTooltipNeeded();

    public void ShowPopupMessage(string text) => Game.Gui?.ShowPopupMessage(text);

    public void ShowPopupMessageWithKey(string key) => Game.Gui?.ShowPopupMessageWithKey(key);
}
