namespace VazuZududuv;

public sealed partial class Game
{
    enum TransitionMode
    {
        FadeOut = -1,
        None,
        FadeIn,
    }

    readonly record struct Destination(string Name, WorldType Type, World? World);

    static TransitionMode _toViewMode;
    static Destination _toView;
    static AssetHandle<Living> _toViewHandle;
    static bool _toViewError;

    /// <summary>A failed trip that the player wants to try again, as soon as the overlay is gone.</summary>
    static Destination? _retry;

    static string? afterLoadIslandID;
    static Hint? afterLoadHint;

    /// <summary>The overlay stays a moment after the switch, so that nobody sees the new island being set up.</summary>
    float _holdSeconds;

    public static void ToHomeView() => TransitionToView("Field", WorldType.Home, null);

    public static void ToIslandView(string islandName) => TransitionToView(islandName, WorldType.Island, null);

    public static void ToGuestView(World world) => TransitionToView("base", WorldType.Guest, world);

    /// <summary>Loads content under the overlay; the player stays where he is.</summary>
    public static void DownLoadBundle(string bundle) => TransitionToView(bundle, WorldType.Bundle, null);

    /// <summary>Goes to another island behind a fading overlay. Nothing happens while the player is under way already.</summary>
    public static void TransitionToView(string name, WorldType worldType, World? world)
    {
        Camera?.SavePosition();
        if (_toViewMode != TransitionMode.None)
            return;
        _toViewMode = TransitionMode.FadeIn;
        _toView = new Destination(name, worldType, world);
        (_toViewHandle, _toViewError) = PrepareView(name, worldType);
        Sprites.GiveUpLate(Flow.Animation.DefaultDuration * 2);
        Gui?.BeginLoading(_toViewHandle);
    }

    /// <summary>Brings the overlay a frame nearer to 0 or 1. True when it is there.</summary>
    static bool MoveOverlay(GUI gui, float target)
    {
        var step = Time.Delta / Flow.Animation.DefaultDuration;
        gui.LoadingAlpha = target > 0 ? Math.Min(gui.LoadingAlpha + step, 1) : Math.Max(gui.LoadingAlpha - step, 0);
        return gui.LoadingAlpha == target;
    }

    /// <summary>Shows the hint when the next trip to that island ends.</summary>
    public static void SetAfterLoadHint(string id, Hint? hint) => (afterLoadIslandID, afterLoadHint) = (id, hint);

    /// <summary>One frame of the trip to another island. False while the overlay has to stay closed.</summary>
    bool StepTransition()
    {
        switch (_toViewMode)
        {
            case TransitionMode.FadeIn:
                FadeIn();
                LastInputTime = Time.LocalNow;
                return true;
            case TransitionMode.FadeOut:
                _holdSeconds -= Time.Delta;
                if (_holdSeconds >= 0)
                    return false;
                FadeOut();
                LastInputTime = Time.LocalNow;
                return true;
            default:
                // The clock may have gone back.
                if (Input.AnyHeld || Time.LocalNow < LastInputTime)
                    LastInputTime = Time.LocalNow;
                CheckDeepLinks();
                return true;
        }
    }

    void FadeIn()
    {
        if (Gui is not { } gui || !MoveOverlay(gui, 1) || !gui.IsLoadingComplate)
            return;

        var view = _toViewHandle.Result as SceneObject;
        if (_toViewError || _toViewHandle is { IsValid: true, Result: null })
            AskForAnotherTry(_toView);
        else if (_toView.Type != WorldType.Bundle)
            GoThere(_toView, view);

        gui.EndLoading();
        _toViewMode = TransitionMode.FadeOut;
        _toViewHandle = default;
        _toView = default;
        _holdSeconds = Flow.Animation.DefaultDuration;
    }

    void GoThere(Destination destination, SceneObject? view)
    {
        // An island that can't be saved would be lost on leaving it.
        if (SaveForce())
            LoadWorld(destination.Name, destination.Type, destination.World, view, unloadResources: true);
        else
            ShowErrorMessage(Strings.Errors.Error, Strings.Get("errors/save_failed"), reload: false);
    }

    void FadeOut()
    {
        if (Gui is not { } gui || !MoveOverlay(gui, 0))
            return;
        _toViewMode = TransitionMode.None;

        if (_retry is { } retry)
        {
            _retry = null;
            TransitionToView(retry.Name, retry.Type, retry.World);
        }
        else if (afterLoadHint is { } hint && afterLoadIslandID == CurrentWorld.Name)
        {
            (afterLoadIslandID, afterLoadHint) = (null, null);
            gui.PrepareForHint();
            gui.Hints.Clear();
            gui.Hints.Add(hint);
        }
    }

    static void AskForAnotherTry(Destination destination)
    {
        void Retry()
        {
            if (_toViewMode == TransitionMode.None)
                TransitionToView(destination.Name, destination.Type, destination.World);
            else
                _retry = destination;
        }
        Analytics.Exception($"The view \"{destination.Name}\" can't be loaded.");
        SingletonWindowBehaviour.GetInstance<MessageDialog>().OpenConfirm("errors/view_missing", Retry, null, WindowPriority.OnTop, TextAlignment.Left, "errors/error", "errors/try_again", "common/cancel");
    }
}
