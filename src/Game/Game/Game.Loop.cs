using System.Runtime.InteropServices;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>The delayed calls, each with the seconds until it is due.</summary>
    static readonly List<(Action Action, float Seconds)> callTimer = [];

    /// <summary>Garbage is collected at the end of this frame, in which a delay won't be noticed.</summary>
    static bool needCollectGarbage;

    /// <summary>The worlds are loaded, and neither a reload nor a reset is under way.</summary>
    static bool IsRunningGame => CurrentWorld != null && !_reset && HomeWorld is { Loaded: true } && !Loading.IsReloading;

    /// <summary>Asks for a save in the next frame.</summary>
    public static bool SaveOnNextFrame { get; set; }

    /// <summary>When the player last touched the screen or a key, on the device's clock.</summary>
    public static DateTime LastInputTime { get; private set; }

    /// <summary>Cleans up at the end of the frame.</summary>
    public static void CollectGarbage() => needCollectGarbage = true;

    protected override void OnUpdate()
    {
        if (!_isInitialized || !IsRunningGame)
            return;
        PlayerRest.Update();
        Camera?.UpdatePosition();
        Gui?.UpdatePosition();
        if (SaveOnNextFrame)
        {
            Save();
            SaveOnNextFrame = false;
        }
        RunDelayedCalls();
        ReloadIfDue();
    }

    protected override void OnFrameEnd()
    {
        if (!IsRunningGame)
            return;
        Now = GetInGameTime();

        HomeWorld.IdleUpdate();
        CurrentWorld.Update();
        Quests?.OnUpdate();
        GoldPass?.Update();
        EnergyBoost.Update();
        PuzzleEvent?.Update();
        if (CurrentWorld != HomeWorld)
            HomeWorld.PostUpdate();
        CurrentWorld.PostUpdate();
        Events.Clear();

        Flow.Animation.Update();
        Sound.Update();
        StepSaving();
        UploadSave(false);
        OfferSavedPlayers();

        if (!StepTransition())
            return;
        if (needCollectGarbage)
        {
            needCollectGarbage = false;
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
        }
    }

    static void OfferSavedPlayers()
    {
        if (Server.SelectUsers is { } users && Gui is { } gui && !gui.WindowManager.HasWindowOpenOrQueue(typeof(SelectUserDialog)))
            SingletonWindowBehaviour.GetInstance<SelectUserDialog>().Open(users);
    }

    /// <summary>Offers the gifts that came with push messages.</summary>
    public void CheckDeepLinks()
    {
        NotificationRewardDialog.TryOpen(Notifications.serverNotificationGiftHardId);
        NotificationRewardDialog.TryOpen(Notifications.serverNotificationGiftEnergyId);
    }

    // ---- delayed calls

    /// <summary>Runs the action once. A reload drops it.</summary>
    public static void CallAfterSeconds(float seconds, Action? action)
    {
        if (action != null)
            callTimer.Add((action, seconds));
    }

    public static void CallNextFrame(Action? action) => CallAfterSeconds(0, action);

    static void RunDelayedCalls()
    {
        // What an action adds is looked at in the same frame. What that one adds waits, or the frame might never end.
        var next = RunDelayedCalls(0);
        RunDelayedCalls(next);
    }

    /// <summary>Looks at the calls from this place to the present end. Gives the place after them.</summary>
    static int RunDelayedCalls(int i)
    {
        // A reload empties the list.
        var count = callTimer.Count;
        while (i < count && i < callTimer.Count)
        {
            ref var call = ref CollectionsMarshal.AsSpan(callTimer)[i];
            call.Seconds -= Time.Delta;
            if (call.Seconds > 0)
            {
                i++;
                continue;
            }
            var action = call.Action;
            callTimer.RemoveAt(i);
            count--;
            RunSafely(action);
        }
        return i;
    }

    /// <summary>Runs the action once unless the subscription ends before. A reload doesn't drop it.</summary>
    public static IDisposable CallAfterSecondsOld(float seconds, Action action) => Delay.After(seconds, () => RunSafely(action));

    public static IDisposable CallNextFrameOld(Action action) => Delay.NextFrame(() => RunSafely(action));

    static void RunSafely(Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Log.Error(exception.ToString());
        }
    }
}
