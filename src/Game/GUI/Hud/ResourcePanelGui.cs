/*
 * Fades the counters at the top in and out, switches single ones, and answers where a flying
 * resource is to land. isShow holds the state last asked for, so Show and Hide ignore repeated
 * calls even while a fade is running. GetRectTransform picks a counter of its own, an element in
 * an open window, or else the storage's button.
 */
namespace VazuZududuv;

/// <summary>The counters along the top of the screen. It knows where each resource flies to.</summary>
public class ResourcePanelGui : Behaviour, IGuiBehaviour
{
    [Field] SceneObject _hard = null!;
    [Field] SceneObject _hardRoot = null!;
    [Field] SceneObject _experience = null!;
    [Field] SceneObject _experienceRoot = null!;
    [Field] SceneObject _mana = null!;
    [Field] SceneObject _energyRoot = null!;
    [Field] ObjectsCounter _dailyBankSlot = null!;

    bool isShow = true;
    CanvasGroup _canvasGroup = null!;

    protected override void OnCreated() => _canvasGroup = Object.GetOrAdd<CanvasGroup>();

    protected override void OnStarted() => _dailyBankSlot.Init<With<DailyBankItem, Without<Timer>>>(static () => Game.HomeWorld);

    /// <summary>The element in which a flying resource lands. What has no counter of its own in sight goes into the storage.</summary>
    public SceneObject GetRectTransform(Guid resource)
    {
        var (known, hud) = (Game.Settings.Resources, Game.FieldView!.Gui!);
        // Arms that look into a window yield null while it is closed. Daily currency, for one,
        // lands in the quest window when that is open and otherwise falls through to the storage
        // below. The field view and its HUD have to exist in either case.
        var counter = resource == known.Experience ? _experience
            : resource == known.Hard ? _hard
            : resource == known.Energy ? _mana
            : resource == known.DailyCurrency ? Opened<DailyQuestWindow>()?.FryResourceTarget
            : resource == known.CompetitionCurrency ? hud.CompetitionButton.Object
            : IsIslandCurrency(resource) ? Opened<EventWindow>()?.ProgressBarResource
            : resource == known.GoldPassCurrency ? Opened<GoldPassDialog>()?.GoldPassTransform
            : resource == known.Popularity ? (Opened<FriendsDialog>()?.PopularityGui ?? Opened<FriendDialog>()?.PopularityGui)?.PopularityRectTransform
            : resource == known.InternalFriendPoint ? Opened<FriendDialog>()?.FriendPointsImage
            : null;
        return counter ?? hud.Storage.Object;
    }

    static T? Opened<T>() where T : WindowBehaviour => Game.Gui!.WindowManager.TryGet(out T? window) ? window : null;

    /// <summary>
    /// Only the currency of the world the player is in counts, so that of another island does not
    /// match here.
    /// </summary>
    static bool IsIslandCurrency(Guid resource) => Game.IslandsController.TryGetIslandCurrency(Game.CurrentWorld.Name, out var currency) && currency?.Guid == resource;

    public void Show()
    {
        if (isShow)
            return;
        // The object has to be on before the fade, or there would be nothing to see of it.
        isShow = Object.Active = true;
        _canvasGroup.FadePanel(true);
    }

    public void Hide()
    {
        if (!isShow)
            return;
        isShow = false;
        // The object goes off only after the fade, as it would otherwise vanish at once.
        _canvasGroup.FadePanel(false).WhenDone(() => Object.Active = false);
    }

    public void ShowExperiencePanel(bool show) => _experienceRoot.Active = show;

    /// <summary>
    /// This turns two counters off but doesn't turn energy on; ShowPanels brings back all three.
    /// </summary>
    public void ShowOnlyEnergyPanel() => _experienceRoot.Active = _hardRoot.Active = false;

    public void ShowPanels() => _experienceRoot.Active = _energyRoot.Active = _hardRoot.Active = true;

    public void SetInteract(bool interact) => _canvasGroup.Interactable = interact;
}
