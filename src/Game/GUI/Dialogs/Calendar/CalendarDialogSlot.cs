/*
 * Shows one day of the calendar in one of three states and lets the player tear it off.
 * UpdateState compares the leaf's index with the calendar's progress, so the leaf keeps no state
 * of its own about being taken. A tap asks the calendar system to collect, and only a success
 * leads to a redraw. The throbbing gift is put to rest before each redraw and when the leaf is
 * disabled.
 */
namespace VazuZududuv;

/// <summary>A leaf of the calendar: torn off, today's, or still to come.</summary>
public class CalendarDialogSlot : Behaviour, IGuiBehaviour
{
    [Field] Button _button = null!;
    [Field] SceneObject _taken = null!;
    [Field] SceneObject _takenGift = null!;

    /// <summary>A leaf for each <see cref="CalendarSlotType"/>: plain, red and purple.</summary>
    [Field] SceneObject[] _closed = [];
    [Field] SceneObject _today = null!;
    [Field] Image _activeImage = null!;
    [Field] ResourceRow _reward = null!;
    [Field] Label _numberText = null!;
    [Field] Label _numberRedText = null!;
    [Field] Label _numberPurpleText = null!;
    [Field] Sprite _redGift = null!;
    [Field] Sprite _purpleGift = null!;
    [Field] float _completeScale = 1.15f;
    [Field] float _completeAnimationDuration = 0.33f;

    CalendarSlotDescription _slot = null!;
    int _index;

    protected override void OnCreated() => _button.Init(OnButtonClick, addDefaultSound: true);

    public void Initialize(CalendarSlotDescription slot, int index)
    {
        (_slot, _index) = (slot, index);
        UpdateState();
    }

    public void UpdateState()
    {
        DisableAllStates();
        // With a gift index of 3, leaves 0 to 2 are torn off, 3 is today's and those from 4 on are
        // closed.
        var (today, isSmall) = (Game.CalendarSystem.GetCalendarProgress().GiftIndex, _slot.SlotType == CalendarSlotType.Small);
        if (_index < today)
            (isSmall ? _taken : _takenGift).Active = true;
        else if (_index == today)
        {
            _today.Active = true;
            _activeImage.Sprite = isSmall ? _purpleGift : _redGift;
            StartActiveAnimation();
        }
        else
        {
            // The type's number is the array index, so the leaves must be assigned in the order of
            // the enum, one for each value.
            _closed[(int)_slot.SlotType].Active = _reward.Object.Active = true;
            // All three labels are written, since which leaf is visible depends on the type. Days
            // count from one: index 0 reads 1.
            _numberText.Text = _numberRedText.Text = _numberPurpleText.Text = $"{_index + 1}";
            _reward.Show(_slot.Reward);
        }
    }

    void DisableAllStates()
    {
        GiftMotion.Rest(_activeImage);
        foreach (var state in _closed.Concat([_taken, _takenGift, _today, _reward.Object]))
            state.Active = false;
    }

    void StartActiveAnimation() => GiftMotion.Throb(_activeImage, _completeScale, _completeAnimationDuration);

    void OnButtonClick()
    {
        // The calendar system decides, so a tap on a past or future leaf needs no check here; a
        // refusal shakes the button and changes nothing else.
        if (!Game.CalendarSystem.TryCollect(_index))
        {
            Motion.Refuse(_button.Object);
            return;
        }
        Game.Settings.Sounds.Gui.TearLeaf.Play();
        UpdateState();
    }

    protected override void OnDisabled() => GiftMotion.Rest(_activeImage);
}
