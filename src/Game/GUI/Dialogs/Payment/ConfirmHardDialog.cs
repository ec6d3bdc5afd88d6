/*
 * Asks for a yes to a price and answers through two callbacks, of which at most one runs. A yes
 * clears onFailed before it closes the window, while other closings reach OnClosed with it still
 * set.
 */
namespace VazuZududuv;

/// <summary>Asks before hard currency is spent. Every way out but "yes" is a no.</summary>
public class ConfirmHardDialog : WindowBehaviour
{
    [Field] ResourceGui _price = null!;

    /// <summary>On: never ask again.</summary>
    [Field] Switch confirmSwitch = null!;
    [Field] Button noButton = null!;
    [Field] Button yesButton = null!;

    Action? onSuccess;
    Action? onFailed;

    protected override void OnCreated()
    {
        yesButton.Init(OnYesClick, addDefaultSound: true);
        noButton.Init(OnNoClick, addDefaultSound: true);
    }

    /// <summary>
    /// Only the hard currency among the resources is asked about, and none counts as 0.
    /// </summary>
    public void Open(IReadOnlyDictionary<Guid, int> resources, Action? onSuccess, Action? onFailed) =>
        Open(resources.GetValueOrDefault(Game.Settings.Resources.Hard), onSuccess, onFailed);

    public void Open(int count, Action? onSuccess, Action? onFailed)
    {
        (this.onSuccess, this.onFailed) = (onSuccess, onFailed);
        InitAndOpen(count);
    }

    void InitAndOpen(int count)
    {
        _price.Init(Game.Settings.Resources.Hard, count, ResourceGui.Style.Need);
        // Clears what an earlier question may have left, without setting off the switch's handler.
        confirmSwitch.SetIsOn(false, callOnValueChanged: false);
        Enqueue(WindowPriority.OnTop);
        QuickHand.HasBoughtNothing();
    }

    public void OnYesClick()
    {
        if (confirmSwitch.isOn)
            Game.Options.ConfirmHard = false;
        // Must come before Close, or OnClosed would report a no as well.
        onFailed = null;
        Close();
        onSuccess?.Invoke();
    }

    public void OnNoClick() => Close();

    protected override void OnClosed() => onFailed?.Invoke();
}
