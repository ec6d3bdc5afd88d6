/*
 * Shows one of two buttons, or neither, for an object's next upgrade step. Init picks the state: a
 * step within the player's level gets the enabled button, a step above it the disabled one with
 * the level it needs, and no step hides both. A press on the enabled button closes the host window
 * and opens UpgradeWindow for the same entity.
 */
namespace VazuZududuv;

/// <summary>Leads from a building's window to its upgrade, or names the player level that it waits for.</summary>
public class UpgradeBuildingButton : Behaviour, IGuiBehaviour
{
    [Field] Button upgradeEnableButton = null!;
    [Field] Button upgradeDisableButton = null!;
    [Field] Label upgradeLevelText = null!;
    [Field] Sprite buttonGreenSprite = null!;
    [Field] Sprite buttonOrangeSprite = null!;

    WindowBehaviour window = null!;
    Entity entity;

    public bool interactable => upgradeEnableButton.Object.Active && upgradeEnableButton.Interactable;

    protected override void OnCreated()
    {
        upgradeEnableButton.Init(OnClick, addDefaultSound: true);
        upgradeDisableButton.Init(() => Motion.Refuse(upgradeDisableButton.Object), addDefaultSound: true);
    }

    public void Init(WindowBehaviour window, Entity entity)
    {
        (this.window, this.entity) = (window, entity);
        var hasStep = UpgradeWindow.TryGetStep(entity, out var step);
        // The step is null when TryGetStep fails, so hasStep has to be tested first. A step that
        // needs level 5 is early at level 4 and open at level 5.
        var isEarly = hasStep && !Game.IsMegaCheat && Game.PlayerProfile.GetPlayerLevel() < step.NeedLevelForUpgrade;
        (upgradeEnableButton.Object.Active, upgradeDisableButton.Object.Active) = (hasStep && !isEarly, isEarly);
        if (isEarly)
            upgradeLevelText.Text = Strings.Get("common/required_level", ("level", Strings.Number(step.NeedLevelForUpgrade)));
        else if (hasStep)
            upgradeEnableButton.Object.Get<Image>()!.Sprite = CanUpgradeSystem.IsCanUpgrade(entity) ? buttonGreenSprite : buttonOrangeSprite;
    }

    public void OnClick()
    {
        // Without this component the slots of UpgradeWindow have nowhere to note a payment.
        if (!interactable || !entity.Has<UpgradeCompletedGoal>())
            return;
        window.Close();
        UpgradeWindow.Open(entity);
    }
}
