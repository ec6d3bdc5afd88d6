namespace VazuZududuv;

/// <summary>The interface of the field scene: dialogs, messages, the overlay while an island is loading.</summary>
public class GUI : ModuleBehaviour
{
    [Field] public SceneObject modules = null!;
    [Field] public SceneObject dialogsContainer = null!;
    [Field] public SceneObject TopDialogsContainer = null!;
    [Field] public WaitPanel? waitPanel;
    [Field] public DropProfit? dropProfit;
    [Field] public HintsGui? hints;
    [Field] CanvasGroup? guiCanvas;
    [Field] CanvasGroup? _loading;
    [Field] SceneObject? _notSaving;
    [Field] PopupMessage? _popupMessage;

    AssetHandle<Living> _loadingHandle;

    public WindowBehaviour.Manager WindowManager { get; } = new();

    public bool IsCheatsVisible { get; set; }

    /// <summary>The interface takes touches.</summary>
    public bool IsRaycasts => guiCanvas is not { BlocksRaycasts: false };

    public override void OnInitialized() => EventSystem.Module = new InputModule();

    protected override void OnFrame() => WindowManager.Update();

    protected override void OnDestroyed() => WindowManager.OnDestroy();

    /// <summary>How far the overlay covers the field, from 0 to 1.</summary>
    public float LoadingAlpha
    {
        get => _loading?.Alpha ?? 0;
        set
        {
            if (_loading != null)
            {
                _loading.Object.Active = value > 0;
                _loading.Alpha = value;
            }
            if (guiCanvas != null)
                guiCanvas.Alpha = 1 - value;
        }
    }

    public bool IsLoadingComplate => _loadingHandle.IsDone;

    public void BeginLoading(AssetHandle<Living> handle) => _loadingHandle = handle;

    public void EndLoading() => _loadingHandle = default;

    public void UpdatePosition() => _notSaving?.Active = Game.IsNotSaving;

    /// <summary>While the story has the player's attention, nothing else can be touched.</summary>
    public void UpdateBlock() { } // Not built yet.

    /// <summary>Closes whatever could hide what a hint points at.</summary>
    public void PrepareForHint() => WindowManager.CloseAll();

    /// <summary>The buttons over an object that is being placed.</summary>
    public ConfirmGui CreateButtonsTemplate => AddressableResources.LoadPrefab<ConfirmGui>("Gui/Confirm")!;

    /// <summary>A copy of the dialog "Dialogs/[its type without the ending]", to be filled and opened; null when there is no such template.</summary>
    public T? TakeDialog<T>() where T : WindowBehaviour =>
        AddressableResources.LoadPrefab<T>("Dialogs/" + typeof(T).Name.Replace("Dialog", "")) is { } template
            ? Pool.GetInstance(template, dialogsContainer)
            : null;

    /// <summary>The ring over an object that is held.</summary>
    public HoldGui? HoldGuiTemplate => AddressableResources.LoadPrefab<HoldGui>("Bubbles/HoldGui");

    /// <summary>Says something in passing, over everything else.</summary>
    public void ShowPopupMessage(string text) => _popupMessage?.Show(text);

    public void ShowPopupMessageWithKey(string key) => ShowPopupMessage(Texts.Get(key));
}
