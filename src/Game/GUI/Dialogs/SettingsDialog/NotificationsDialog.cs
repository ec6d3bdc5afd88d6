/*
 * Ties four switches to the stored reminder settings: a switch writes its setting as soon as it is
 * turned, so there is nothing to confirm, and Open reads all four back before queuing the window.
 */
namespace VazuZududuv;

/// <summary>Lets the player choose what to be reminded of.</summary>
public sealed class NotificationsDialog : SingletonWindowBehaviour
{
    [Field] Switch energySwitch = null!;
    [Field] Switch eventSwitch = null!;
    [Field] Switch goldPassSwitch = null!;
    [Field] Switch presentSwitch = null!;

    protected override void OnCreated()
    {
        energySwitch.onValueChanged += static isOn => Notifications.IsEnergyEnabled = isOn;
        eventSwitch.onValueChanged += static isOn => Notifications.IsEventEnabled = isOn;
        goldPassSwitch.onValueChanged += static isOn => Notifications.IsGoldPassEnabled = isOn;
        presentSwitch.onValueChanged += static isOn => Notifications.IsPresentEnabled = isOn;
    }

    public void Open()
    {
        // The handlers stay attached from OnCreated, so the stored values are set without calling
        // them; showing a setting must not count as changing it.
        energySwitch.SetIsOn(Notifications.IsEnergyEnabled, callOnValueChanged: false);
        eventSwitch.SetIsOn(Notifications.IsEventEnabled, callOnValueChanged: false);
        goldPassSwitch.SetIsOn(Notifications.IsGoldPassEnabled, callOnValueChanged: false);
        presentSwitch.SetIsOn(Notifications.IsPresentEnabled, callOnValueChanged: false);
        Enqueue(WindowPriority.OnTop);
    }
}
