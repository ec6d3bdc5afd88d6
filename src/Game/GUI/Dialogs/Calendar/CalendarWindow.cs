/*
 * Lays out a leaf for each calendar slot and collects what is due when it closes. Opening hides
 * the field's interface, fills the container and scales the content; closing shows the interface
 * again and hands over to CollectOnClosing. The leaves read the progress from the calendar system
 * themselves, so a change made here only has to ask them to update.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>All leaves of the calendar. Today's is torn off by a tap, or else when the window closes.</summary>
public class CalendarWindow : WindowBehaviour
{
    const float WideScale = 1.1f;

    /// <summary>Any larger, and it would be wider than a narrow window.</summary>
    const float LargestScale = 1.27f;

    [Field] SceneObject _content = null!;
    [Field] Label _description = null!;
    [Field] CalendarDialogSlot _slotPrototype = null!;
    [Field] SceneObject _container = null!;
    [Field] Button _reset = null!;
    [Field] Button _activateNext = null!;

    List<CalendarDialogSlot> _slots = [];

    protected override void OnCreated()
    {
        _reset.Object.Active = _activateNext.Object.Active = false;
        if (CheatPanel.ShowsDialogButtons)
            InitializeCheatButtons();
    }

    public void Show() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        Game.Settings.Sounds.Gui.OpenMerchant.Play();
        // The field view may be missing, here as in OnClosing, where the matching Show is called.
        Game.FieldView?.Gui?.Hide(includeResource: true);
        CreateSlots();
        ScaleContent();
    }

    /// <summary>
    /// Repeated each frame so that the scale follows a window whose shape changes while it is open.
    /// </summary>
    protected override void OnFrame() => ScaleContent();

    /// <summary>They take the place of whatever the container held.</summary>
    void CreateSlots()
    {
        var slots = Game.CalendarSystem.GetSlots();
        _description.Text = Strings.Get("gui/calendar_description", ("colorbegin", "<color=#01FF09>"), ("count", $"{slots.Count}"), ("colorend", "</color>"));
        // The position in the list becomes the leaf's index, which is later compared with the
        // progress and passed to TryCollect.
        _slots = _container.Fill(_slotPrototype, slots.Index(), static (view, slot) => view.Initialize(slot.Item, slot.Index));
        Motion.Deal(_slots);
    }

    void ScaleContent()
    {
        // The limit is divided by WideScale because the result is multiplied by it again: 1.1
        // times about 1.155 gives at most 1.27.
        var scale = WideScale * AspectScale.GrownBy(0.1f, LargestScale / WideScale);
        _content.LocalScale = new Vector3(scale, scale, 0);
    }

    public void InitializeCheatButtons()
    {
        _reset.Object.Active = _activateNext.Object.Active = true;
        _reset.Init(Reset, addDefaultSound: true);
        _activateNext.Init(ActivateNext, addDefaultSound: true);
    }

    void Reset()
    {
        // Closing comes first; the other way round, CollectOnClosing would run on the calendar
        // that has just been reset.
        Close(hard: true);
        Game.CalendarSystem.ResetCalendar();
    }

    void ActivateNext()
    {
        Game.CalendarSystem.ActivateGift(cheat: true);
        // All leaves are updated, because one step changes both the leaf that was today's and the
        // next one.
        _slots.ForEach(static slot => slot.UpdateState());
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        Game.CalendarSystem.CollectOnClosing();
    }
}
