/*
 * Shows the porch's upgrade on a card where a second button repeats the first; its Interactable is
 * copied from the first, whose Init has to run before.
 */
namespace VazuZududuv;

/// <summary>The chair that the porch's next level brings.</summary>
public class FriendsDialogUpgrade : Behaviour, IGuiBehaviour
{
    [Field] UpgradeBuildingButton upgradeButton = null!;
    [Field] Button upgradeButton2 = null!;

    protected override void OnCreated() => upgradeButton2.Init(upgradeButton.OnClick, addDefaultSound: true);

    public void Init(WindowBehaviour window, Entity entity)
    {
        upgradeButton.Init(window, entity);
        upgradeButton2.Interactable = upgradeButton.interactable;
    }
}
