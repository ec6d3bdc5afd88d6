/*
 * Resets the game's static state so that the next start builds it anew in the same process. Forget
 * first clears what Game itself holds through ForgetOwn, then lets the other classes clear theirs,
 * so their Forget methods run when HomeWorld, Server and Gui are already null. The worlds are only
 * let go of here; InitWorlds disposes them later through DisposeAllWorlds.
 */
namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Goes back to the state in which a process starts. Every class with static state has a line here, in alphabetical order.</summary>
    public static new void Forget()
    {
        ForgetOwn();
        AdLogger.Forget();
        Analytics.Forget();
        CalendarGiftSystem.Forget();
        CanUpgradeSystem.Forget();
        ClansDialog.Forget();
        ConfirmGui.Forget();
        CrashReports.Forget();
        BuildSettings.Forget();
        CheatPanel.Forget();
        GoldPassDialog.Forget();
        EnergyBoost.Forget();
        Field.Forget();
        GameBehaviour.Forget();
        Hints.Resource.Forget();
        InGameCursor.Forget();
        LeaguesSystem.Forget();
        LevelUpDialog.Forget();
        Loading.Forget();
        MapWindow.Forget();
        Notifications.Forget();
        ObstacleBubble.Forget();
        OffersSystem.Forget();
        PlayerRest.Forget();
        PrefabLazyLoad.Forget();
        ProductionWindow.Forget();
        PuzzleCollectionSection.Forget();
        PuzzleDialog.Forget();
        PuzzleDialogRewardChest.Forget();
        PuzzleEvent.Forget();
        QuickHand.Forget();
        RateUsDialog.Forget();
        ResourcesSettings.Forget();
        SelectSystem.Forget();
        // The property of the same name is null by now, but the static call binds to the type and
        // dereferences nothing.
        Server.Forget();
        EventWindow.Forget();
        ShopDialog.Forget();
        SingletonWindowsCache.Forget();
        Tooltip.Forget();
        ElbowRoom.Forget();
        Valdrix.IAP.Forget();
    }

    /// <summary>
    /// _isLoaded and BalanceManager must be reset together: the first makes Init take its full
    /// path, but InitGameSettings returns early while a BalanceManager exists. The two server
    /// reference times also belong together: with both at default, ToInGameTime(t) gives default +
    /// (t - default) = t.
    /// </summary>
    static void ForgetOwn()
    {
        (_isInitialized, _isLoaded, NoSync, LowMemoryWarning, IsNewPlayer) = (false, false, false, false, false);
        (IsMegaCheat, SkipDialogsCheat, UltimateObstacleRemoverCheat) = (false, false, false);
        (_lastSavePlaytime, _balanceSource) = (0, null);
        IgnoreException();
        ServiceLog.Stop();
        ForgetSaves();
        // Emptied in place, as the list is readonly. An action run by RunDelayedCalls may cause
        // this, because the loop checks the list's Count again on each pass: at index 2 of an
        // emptied list, 2 < 0 ends it.
        callTimer.Clear();
        DeepLinks.Clear();
        downloadingBundle = null;
        (_toViewMode, _retry, _inactiveSince, _isReloadDue) = (TransitionMode.None, null, null, false);
        (HomeWorld, CurrentWorld, IslandWorld, CurrentWorldType) = (null!, null!, null, WorldType.Home);
        (BalanceManager, Settings, Server, Sound) = (null!, null!, null!, null!);
        (Options, AdvertisingManager) = (new Options(), new AdvertisingManager());
        // The null callback leaves the window without a way to try again.
        Valdrix.ServerBase.NoInternet = static () => ShowNoInternetWindow(null);
        (_isNew, _synchronized, _toViewError, needCollectGarbage, SaveOnNextFrame) = (false, false, false, false, false);
        (LastSaveVersion, _lastSaveTime, lastSaveSeconds, lastUploadSeconds, _lastActiveTime) = (0, default, 0, 0, 0);
        (_clock, Now, serverSideTime, serverSyncTime, LastInputTime, _savedInputTime) = (new SteadyClock(), default, default, default, default, default);
        (_toView, _toViewHandle, afterLoadIslandID, afterLoadHint, _log) = (default, default, null, null, null);
        (Gui, Camera, FieldView, Tutorial) = (null, null, null, null);
        (IAP, GoldPass, SweetPass, Olimp, PuzzleEvent, CalendarSystem) = (null!, null!, null!, null!, null!, null!);
        (IslandsController, MerchantSystem, PlayerProfile) = (null!, null!, null!);
        (Quests, SideQuests, EventQuests, DailyQuests) = (null!, null!, null!, null!);
    }
}
