/*
 * Asks the ad manager each frame about one placement and shows its state or waiting time with the
 * views used and allowed. Init names the placement, and until then OnFrame does nothing, as the
 * enum's default value would pass for a real choice.
 */
namespace VazuZududuv;

/// <summary>One place where ads are offered: its state and its count.</summary>
public class CheatPlacementSlot : Behaviour, IGuiBehaviour
{
    const int Hour = 3600;

    [Field] Label _placementName = null!, _cooldown = null!;
    [Field] Button _rewindButton = null!, _watchButton = null!;

    bool _initialized;
    AdvertisingPlacementType _placementType;

    static AdvertisingManager Ads => Game.AdvertisingManager;

    protected override void OnCreated()
    {
        _rewindButton.Init(OnRewindClick, addDefaultSound: true);
        _watchButton.Init(() => Ads.ShowAdvertising(_placementType, onWatched: null), addDefaultSound: true);
    }

    public void Init(AdvertisingPlacementType placementType) => (_placementType, _initialized, _placementName.Text) = (placementType, true, placementType.ToString());

    protected override void OnFrame()
    {
        if (!_initialized)
            return;
        var state = Ads.GetPlacementState(_placementType, out var seconds, checkReady: true);
        Ads.GetAvailableCount(_placementType, out var allowed, out var watched);
        // With 0 seconds or int.MaxValue the state's name is shown, with 90 the time; 2 views of 5
        // add "[2 / 5]".
        _cooldown.Text = $"{(seconds is < 1 or int.MaxValue ? state.ToString() : TimeUtils.SecondsToTimeString(seconds, useLetters: true))} [{watched} / {allowed}]";
        _watchButton.Interactable = state.IsAvailable();
    }

    void OnRewindClick()
    {
        if (Ads.GetAdvertisingPlacementWithEntity(_placementType).Placement.Meta is not { } meta)
            return;
        // Both stamps move back together, so each click makes the placement's views an hour older.
        meta.TimeOfFirstAdvToday -= Hour;
        meta.TimeOfLastAdv -= Hour;
    }
}
