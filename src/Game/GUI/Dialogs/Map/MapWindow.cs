using System.Numerics;

namespace VazuZududuv;

/// <summary>The chart: pages of islands, the way home, the event islands, and the pet that the islands' stars bring.</summary>
public partial class MapWindow : WindowBehaviour
{
    /// <summary>The island that the chart points at when it next opens, and the hint that waits there.</summary>
    static string? _markedIslandId;
    static Hint? _markedHint;

    [Field] GameButton _homeButton = null!;
    [Field] SceneObject pagesTransform = null!;
    [Field] SceneObject petTransform = null!;
    [Field] SceneObject islandStarsRectTransform = null!;
    [Field] Image islandStarsFill = null!;
    [Field] Label islandStarsText = null!;
    [Field] Label petNameText = null!;
    [Field] EntityImage petImage = null!;
    [Field] SceneObject petLockTransform = null!;
    [Field] Button _petButton = null!;
    [Field] GameButton _leftButton = null!;
    [Field] GameButton _rightButton = null!;
    [Field] Label chapterNameText = null!;

    readonly CompositeDisposable compositeDisposable = new();
    List<(SceneObject Page, List<MapDialogSlot> Slots)> _pages = [];
    int _pageIndex;

    /// <summary>The stars that the counter shows; new ones count when they arrive.</summary>
    int starsCount;

    /// <summary>The next pet's settings and the stars that it takes; 0 when the player has every pet.</summary>
    Entity currentPet;
    int currentPetStars;

    public SceneObject PetTransform => petTransform;

    /// <summary>Delayed steps that end with the chart.</summary>
    public CompositeDisposable CompositeDisposable => compositeDisposable;

    public GameButton HomeButton => _homeButton;

    /// <summary>The chart covers the field.</summary>
    public override bool NeedBlur => false;

    IEnumerable<MapDialogSlot> Slots => _pages.SelectMany(static page => page.Slots);

    static IslandsController Islands => Game.IslandsController;

    /// <summary>The chart points at this island when it is next opened.</summary>
    /// <param name="hint">Shown when the player arrives there.</param>
    public static void MarkToOpen(string? islandId, Hint? hint) => (_markedIslandId, _markedHint) = (islandId, hint);

    public static void Forget() => MarkToOpen(null, null);

    /// <summary>Null for an island that has no place on the chart.</summary>
    public MapDialogSlot? GetSlot(string? islandId) => Slots.FirstOrDefault(slot => slot.GetName() == islandId);

    protected override void OnCreated()
    {
        _homeButton.Init(OnHomeClick, addDefaultSound: true);
        _petButton.Init(static () => Game.Gui!.ShowPopupMessageWithKey("gui/map/how_stars"), addDefaultSound: true);
        _leftButton.Init(OnLeftButtonClick, addDefaultSound: true);
        _rightButton.Init(OnRightButtonClick, addDefaultSound: true);
    }

    public void Open()
    {
        _pages = [.. pagesTransform.Children.ToArray().Select(static page => (page, page.GetAllInChildren<MapDialogSlot>(includeInactive: true)))];
        Game.Quests.QuestDialogQueue.TellLastLinesNow();
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        Game.Settings.Sounds.Gui.OpenMerchant.Play();

        // Before the slots are filled, so that they show the islands that start just now.
        Islands.CheckStartCondition();
        ShowEventButtons();
        _homeButton.Object.Active = Game.CurrentWorldType != WorldType.Home;
        foreach (var slot in Slots)
            slot.Initialize(this);

        _pageIndex = GetPageToIsland(Islands.activeStoryIsland.Name) is >= 0 and var active ? active : IsStoryOver() ? _pages.Count - 1 : 0;
        UpdatePage();
        ShowMarkedIsland();
        starsCount = IslandsController.CountStars();
        UpdatePet();
        UpdateStars();
        ChartNews.MarkSeen();
        StartAnimation();
    }

    static bool IsStoryOver() => Game.Settings.Quests.LastQuestOfStoryIslands is var last && last != Guid.Empty && Game.Quests.IsQuestCompleted(last);

    // ---- pages

    int GetPageToIsland(string? island) => _pages.FindIndex(page => page.Slots.Exists(slot => slot.GetName() == island));

    void UpdatePage()
    {
        for (var i = 0; i < _pages.Count; i++)
            _pages[i].Page.Active = i == _pageIndex;
        _leftButton.Object.Active = _pageIndex > 0;
        _rightButton.Object.Active = _pageIndex + 1 < _pages.Count;
        chapterNameText.Text = Strings.Get($"gui/map_header_chapter{_pageIndex + 1}");
    }

    public void OnLeftButtonClick() => TurnPage(-1);

    public void OnRightButtonClick() => TurnPage(1);

    void TurnPage(int by)
    {
        _pageIndex = Math.Clamp(_pageIndex + by, 0, _pages.Count - 1);
        UpdatePage();
    }

    void ShowMarkedIsland()
    {
        if (_markedIslandId is not { } island || string.IsNullOrWhiteSpace(island))
            return;
        Game.SetAfterLoadHint(island, _markedHint);
        Forget();
        if (island == Game.HomeIslandName)
        {
            PointAt(_homeButton);
        }
        else if (island == Islands.activeEventIsland.Name)
        {
            PointAtActiveEvent();
        }
        else if (GetSlot(island) is { } slot)
        {
            _pageIndex = GetPageToIsland(island);
            UpdatePage();
            slot.Point();
        }
        else if (eventButtons.Exists(static button => button.IslandName == null))
        {
            // A later island of the contest has no card of its own yet.
            PointAtActiveEvent();
            EventMapButton.TellWhatComesFirst();
        }
    }

    /// <summary>From the side: above a card stands the next one.</summary>
    void PointAtActiveEvent() => PointAt(eventButtons.Find(static button => button.IslandName == Islands.activeEventIsland.Name), rotation: 90);

    static void PointAt(Behaviour? target, float rotation = 0)
    {
        if (target is { IsRunning: true })
            Game.Gui!.Hints.Add(new Hint(target.Object, rotation));
    }

    // ---- stars and the pet

    void UpdatePet()
    {
        currentPet = IslandsController.GetNextPet(out currentPetStars);
        petImage.Object.Active = !currentPet.IsNull;
        if (!currentPet.IsNull)
            petImage.Init(currentPet);
        petNameText.Text = currentPet.IsNull ? Strings.Get("common/coming_soon") : Strings.Get("gui/map/unlock_pet", ("name", Strings.Name(currentPet)));
    }

    public void AddStars(int count)
    {
        starsCount += count;
        UpdateStars();
    }

    void UpdateStars()
    {
        var isLocked = starsCount < currentPetStars;
        islandStarsRectTransform.Active = petLockTransform.Active = isLocked;
        if (isLocked)
            (islandStarsText.Text, islandStarsFill.FillAmount) = ($"{starsCount}/{currentPetStars}", (float)starsCount / currentPetStars);
        else if (!currentPet.IsNull)
            petNameText.Text = Strings.Get("gui/map/pet_at_home", ("name", Strings.Name(currentPet)));
    }

    /// <summary>The island that the player stands on gets the stars that it has earned since the chart last saw it.</summary>
    void AwardStars(MapDialogSlot slot)
    {
        if (slot.Island.Meta is not { Stars: var old } meta || !slot.IslandEntity.Has<IsCollected>()
            || !IslandsController.RaiseStars(slot.IslandEntity, IslandsController.CalcIslandStars(slot.IslandEntity, Game.CurrentWorld)))
            return;
        IslandsController.UpdateStarsPet();
        Game.Save();

        slot.UpdateStars();
        if (GetPageToIsland(slot.GetName()) == _pageIndex)
            slot.AnimateStars(old, dropStars: !currentPet.IsNull);
        else
            AddStars(meta.Stars - old);
    }

    // ---- motion

    /// <summary>One after the other, the places that the player may want to go to give a hop.</summary>
    void StartAnimation()
    {
        const float pause = 0.2f;
        var delay = pause;
        if (_homeButton.IsRunning)
            delay = PopUpAnimation(_homeButton.Object, delay) + pause;

        List<MapDialogSlot> calling = [.. _pages.SelectMany(static page => page.Slots.Where(static slot => slot.IsReadyToStart).Take(1))];
        if (calling.Count == 0 && Islands.activeStoryIsland.Name != Game.CurrentWorld.Name && GetSlot(Islands.activeStoryIsland.Name) is { } active)
            calling.Add(active);
        foreach (var slot in calling)
            delay = PopUpAnimation(slot.GetIslandImageTransform(), delay) + pause;

        if (Game.CurrentWorldType == WorldType.Island && GetSlot(Game.CurrentWorld.Name) is { } current)
            AwardStars(current);
        foreach (var button in eventButtons.Where(static button => button.IsRunning))
            delay = PopUpAnimation(button.Object, delay);
    }

    /// <summary>Returns when the target springs back.</summary>
    static float PopUpAnimation(SceneObject target, float delay)
    {
        const float squeeze = 0.2f;
        target.LocalScale = Vector3.One;
        target.ScaleTo(0.85f, squeeze).Delay(delay).Ease(EaseKind.SineOut);
        target.ScaleTo(1, 1).Delay(delay + squeeze).Ease(Engine.Ease.Elastic(1.5f, 0.5f));
        return delay + squeeze;
    }

    /// <summary>An island was unlocked under the open chart, which also changes those before and behind it.</summary>
    public void UnlockAnimation(string name)
    {
        foreach (var slot in Slots)
            slot.Refresh();
        ChartNews.MarkSeen();
        if (GetSlot(name) is not { } unlocked)
            return;
        unlocked.UnlockAnimation();
        unlocked.Point();
    }

    // ---- leaving

    void OnHomeClick()
    {
        Game.SaveForce();
        Game.ToHomeView();
    }

    protected override void OnClosing() => compositeDisposable.Clear();
}
