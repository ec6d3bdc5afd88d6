/*
 * Open keeps the reward and the place and puts the window in the queue, and OnOpen does the
 * showing. The slots grow one after another on delays counted from the opening, and the continue
 * button appears after them. OnClosing sends each slot's resource flying from where its picture
 * stands, so the slots must last until then.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows what a place has paid. The player has it already; the counters get it when the window closes.</summary>
public class CompetitionRewardWindow : WindowBehaviour
{
    const float GrowSeconds = 0.9f;

    [Field] RewardRaysAnimation? _rays;
    [Field] Label _placeText = null!;
    [Field] Image _cupImage = null!;
    [Field] Button _continueButton = null!;
    [Field] Sprite _energySprite = null!, _hardSprite = null!;
    [Field] ResourceCountGui _rewardTemplate = null!;
    [Field] SceneObject _rewardContainer = null!;
    [Field] float _slotInitialDelay = 1;
    [Field] float _slotDelay = 0.18f;

    /// <summary>For the first three places, and one for all others.</summary>
    [Field] Sprite[] _cups = [];

    List<ResourceCountGui> _slots = [];
    ItemsSet? _reward;
    int _place;

    public void Open(ItemsSet? reward, int place, WindowPriority priority)
    {
        (_reward, _place) = (reward, place);
        Enqueue(priority);
    }

    protected override void OnCreated() => _continueButton.Init(Close, addDefaultSound: true);

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        _continueButton.Object.Active = false;
        // With a null or empty reward there is nothing to show, so the window closes before any
        // slot, delay or sound is started.
        if (_reward is not { Count: > 0 })
        {
            Close();
            return;
        }
        _rays?.Show(_slotInitialDelay);
        _placeText.Text = _place >= 1 ? Strings.Islands.CompetitionPlace(Strings.Number(_place)) : "";
        // Place 1 takes the first cup. Place 0 asks for index -1 and a place beyond the array
        // finds nothing either, so both fall back to the last cup, which is why the array can't be
        // empty.
        _cupImage.Sprite = _cups.ElementAtOrDefault(_place - 1) ?? _cups[^1];
        _slots = _rewardContainer.Fill(_rewardTemplate, _reward.Values.Index(), (slot, amount) => ShowAmount(slot, amount.Item, amount.Index));
        // With three slots and the default delays the button comes after 0.18 * 3 + 2 = 2.54
        // seconds. The last slot starts at 1.36 and has grown by 2.26.
        Own(Game.CallAfterSecondsOld(_slotDelay * _slots.Count + 2 * _slotInitialDelay, () => _continueButton.Object.Active = true));
        Game.Settings.Sounds.Gui.OpenRewardWindow.Play();
        Analytics.DialogOpen("competition_reward", "");
    }

    void ShowAmount(ResourceCountGui slot, ResourceMeta amount, int index)
    {
        var known = Game.Settings.Resources;
        // Energy and hard are drawn with this window's own sprites, other resources with the
        // slot's usual picture.
        if (amount.Guid == known.Energy || amount.Guid == known.Hard)
            slot.Initialize(amount.Guid == known.Energy ? _energySprite : _hardSprite, amount, needX: true);
        else
            slot.Initialize(amount, needX: true);
        slot.Object.LocalScale = Vector3.Zero;
        Own(Game.CallAfterSecondsOld(_slotDelay * index + _slotInitialDelay, () => slot.Object.ScaleTo(1, GrowSeconds).Ease(Engine.Ease.Elastic(1.5f, 0.6f))));
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        foreach (var slot in _slots)
        {
            // A growth still running would go on changing the scale, so it stops before the slot
            // is set to full size and its picture's position is read.
            Tween.StopAll(slot.Object);
            slot.Object.LocalScale = Vector3.One;
            Game.Gui?.DropProfit.Fly(slot.GetImagePosition(), slot.GetResource()!);
        }
    }
}
