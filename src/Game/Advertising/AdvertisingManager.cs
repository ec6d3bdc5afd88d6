namespace VazuZududuv;

/// <summary>
/// Shows an ad for a reward, one at a time, and keeps the next one loaded. An ad pays once, when the service has reported
/// both its reward and its end, in whichever order. What it pays and its being counted go into the same save.
/// </summary>
public sealed partial class AdvertisingManager
{
    const float RetrySeconds = 2;

    /// <summary>What the service has reported of the last ad.</summary>
    sealed class FinishState
    {
        public bool Closed, Rewarded;

        public bool IsFinished => Closed && Rewarded;

        public void Clear() => (Closed, Rewarded) = (false, false);
    }

    readonly FinishState _finishState = new();
    bool _initialized;
    AdvertisingPlacementType _currentPlacement;
    Action? _onWatched;
    Action? _onUnwatched;

    /// <summary>The last ad can still pay. Without it, whatever the service repeats is passed over.</summary>
    bool _isRewardOpen;

    public AdMediationManager Mediation { get; } = new();

    /// <summary>An ad is on the screen.</summary>
    public bool IsWatching { get; private set; }

    /// <summary>At the start and after each reload, which may bring another home world.</summary>
    public void Initialize()
    {
        if (!_initialized)
        {
            // The adapter listens first, and so has its ad object by the time it is asked for.
            Mediation.Initialize();
            Mediation.Service.Initialized += _ => OnMediationInitialized();
        }
        else if (!IsTestAviable())
            LoadAd();
        CreateEntities();
        _initialized = true;
    }

    /// <summary>
    /// An ad goes with the scene, and so do those who waited for it. The handler for the service's start stays: the service
    /// may still be starting, and does so only once.
    /// </summary>
    public void Shutdown()
    {
        (_onWatched, _onUnwatched, _isRewardOpen) = (null, null, false);
        StopWatching();
        Mediation.Shutdown();
    }

    void OnMediationInitialized()
    {
        if (Mediation.RewardedVideoAd is not { } ad)
            return;
        ad.On(AdEvent.Closed, notice =>
        {
            endAdInfo = notice.Info;
            OnCloseEvent();
            LoadAd();
        });
        ad.On(AdEvent.Displayed, _ => OnOpenEvent());
        ad.On(AdEvent.DisplayFailed, notice =>
        {
            ReportDisplayError(notice);
            _isRewardOpen = false;
            OnCloseEvent();
            LoadAd();
        });
        ad.On(AdEvent.LoadFailed, notice =>
        {
            ReportLoadError(notice);
            Game.CallAfterSecondsOld(RetrySeconds, LoadAd);
        });
        ad.On(AdEvent.Rewarded, notice =>
        {
            endAdInfo = notice.Info;
            OnRewardEvent();
        });
        ad.On(AdEvent.Loaded, notice => startAdInfo = notice.Info);
        LoadAd();
    }

    void LoadAd()
    {
        Mediation.LoadAd();
        ReportRequest();
    }

    public bool IsTestAviable() => Mediation.IsRewardedVideoAdReady();

    /// <summary>All placements share one ad.</summary>
    public bool IsRewardedAdReady(AdvertisingPlacementType placementType) => IsTestAviable();

    public void CheckIntegration() => Mediation.ValidateIntegration();

    // ---- showing

    /// <param name="onWatched">Gives what the place promised. A placement that is free runs it at once.</param>
    /// <param name="onUnwatched">
    /// Runs when the ad doesn't come, or ends without a reward. Should the service report one after that, the other still follows.
    /// </param>
    public void ShowAdvertising(AdvertisingPlacementType placementType, Action? onWatched, Action? onUnwatched = null)
    {
        Log.Info($"AdvertisingManager::ShowAdvertising(AdvertisingPlacementType: {placementType})");

        // The ad on the screen keeps its reward.
        if (IsWatching)
        {
            onUnwatched?.Invoke();
            return;
        }
        var state = GetPlacementState(placementType, checkReady: true);
        if (!state.IsAvailable())
        {
            Log.Error($"Check advertising state. It's not available: {state}");
            Game.Gui?.ShowPopupMessageWithKey("common/ad_not_available");
            onUnwatched?.Invoke();
            return;
        }
        (_currentPlacement, _onWatched, _onUnwatched) = (placementType, onWatched, onUnwatched);
        if (state == AdvertisingPlacementState.Available)
            ShowAd(GetPlacement(placementType));
        else
            Reward(fromAd: false);
    }

    /// <summary>Shows an ad whatever the limits say.</summary>
    public void TestAdvertising()
    {
        if (IsWatching)
            return;
        (_currentPlacement, _onWatched, _onUnwatched) = (AdvertisingPlacementType.Bank, null, null);
        ShowAd(null);
    }

    void ShowAd(string? placementName)
    {
        if (!Mediation.IsRewardedVideoAdReady())
            return;
        _finishState.Clear();
        (IsWatching, _isRewardOpen) = (true, true);
        try
        {
            ReportStart(placementName);
            OnOpenEvent();
            Mediation.ShowAd(placementName);
        }
        catch (Exception exception)
        {
            Log.Warning($"The ad at {_currentPlacement} couldn't be started, and is paid unseen: {exception.Message}");
            Analytics.Exception(exception);
            EmulateAdvertisingFinish();
            LoadAd();
        }
    }

    public void EmulateAdvertisingFinish()
    {
        OnRewardEvent();
        OnCloseEvent();
    }

    void OnOpenEvent()
    {
        if (IsWatching)
            Game.Sound.Pause();
    }

    void OnRewardEvent()
    {
        _finishState.Rewarded = true;
        OnFinishEventReceived();
    }

    void OnCloseEvent()
    {
        _finishState.Closed = true;
        StopWatching();
        OnFinishEventReceived();

        var onUnwatched = _onUnwatched;
        _onUnwatched = null;
        onUnwatched?.Invoke();
    }

    void StopWatching()
    {
        if (IsWatching)
            Game.Sound.Play();
        IsWatching = false;
    }

    void OnFinishEventReceived()
    {
        if (_isRewardOpen && _finishState.IsFinished)
            Reward(fromAd: true);
    }

    // ---- paying

    void Reward(bool fromAd)
    {
        var (type, onWatched) = (_currentPlacement, _onWatched);
        (_onWatched, _onUnwatched, _isRewardOpen) = (null, null, false);
        _finishState.Clear();

        Resource.Add(GetReward(type), $"{type}", IncomeSource.Advertising, UpdateMode.Model);
        ReportExchange(type);
        OnPlacementWatched(type);
        rewardEventsCount = 0;
        onWatched?.Invoke();
        CountView(type, fromAd);
        if (rewardEventsCount == 0)
            ReportEnd(endAdInfo?.Placement, endAdInfo == null ? 0 : 1);
        Game.SaveOnNextFrame = true;
    }

    static void CountView(AdvertisingPlacementType type, bool fromAd)
    {
        if (!fromAd)
            AdLogger.OnRewardGranted(false, $"{type}", -1);
        else if (Game.HomeWorld.Singleton.Match(out ZuviAnalyticsData data))
        {
            data.RewardedViews++;
            Game.HomeWorld.Singleton.Set(data);
            Log.Info($"ZUVI Rewarded: {data.RewardedViews}");
            AdLogger.OnRewardGranted(true, $"{type}", data.RewardedViews);
        }
    }
}
