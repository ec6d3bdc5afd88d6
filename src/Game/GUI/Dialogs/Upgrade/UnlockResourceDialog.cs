/*
 * Collects the goals a recipe asks for and unlocks it once they are all paid. Open is the way in:
 * it unlocks at once when nothing is left to pay, and otherwise fills the window with a slot for
 * each goal. A slot takes its own payment, notes the goal's index in UpgradeCompletedGoal on the
 * resource's entity, and then calls CheckUnlockStatus, which unlocks and closes after the last
 * one.
 */
namespace VazuZududuv;

/// <summary>Takes what a recipe costs before it can be made for the first time. What is paid is noted on the product's entity.</summary>
public class UnlockResourceDialog : WindowBehaviour
{
    [Field] EntityImage entityImage = null!;
    [Field] Label nameText = null!;
    [Field] SceneObject needContainer = null!;
    [Field] UpgradeDialogGoalSlot needGoalTemplate = null!;

    ResourceMeta resourceMeta = null!;
    ResourceDescription resourceDescription = null!;
    Entity entity;
    Entity buildingEntity;

    public static void Open(Entity buildingEntity, ResourceMeta resourceMeta)
    {
        if (Game.BalanceManager.ResourcesBalance.GetDescription(resourceMeta.Name) is not { } description || Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(UnlockResourceDialog)))
            return;
        var resourceEntity = Resource.GetEntity(resourceMeta.Guid, init: true);
        if (CheckResources(resourceEntity, description))
            UnlockResource(resourceMeta, description, buildingEntity);
        else
            SingletonWindowBehaviour.GetInstance<UnlockResourceDialog>().OpenInternal(buildingEntity, resourceEntity, resourceMeta, description);
    }

    /// <summary>
    /// Goals count by their place in the list: with two of them, indexes 0 and 1 must both be
    /// noted. An empty list counts as paid, so Open then unlocks without a window.
    /// </summary>
    public static bool CheckResources(Entity entity, ResourceDescription resourceDescription) => UpgradeDialogGoalSlot.AreAllPaid(entity, resourceDescription.UnlockResources);

    /// <summary>Opens the recipe, and shows it where the production window is open.</summary>
    public static void UnlockResource(ResourceMeta resourceMeta, ResourceDescription resourceDescription, Entity buildingEntity)
    {
        Resource.Unlock(resourceMeta.Guid);
        UpgradeReports.SendUnlockEvent("resource_unlocked", resourceMeta, resourceDescription.UnlockResources, buildingEntity);
        if (Game.Gui!.WindowManager.TryGet(out ProductionWindow? production))
            production.ShowRecipe(resourceDescription, resourceMeta, true);
    }

    void OpenInternal(Entity building, Entity resourceEntity, ResourceMeta product, ResourceDescription description)
    {
        (buildingEntity, entity, resourceMeta, resourceDescription) = (building, resourceEntity, product, description);
        nameText.Text = Strings.Name(entity);
        entityImage.Init(entity);
        // A slot refuses payment while this component is absent, so it must be there before one is
        // pressed. One that exists is kept, and with it the goals paid on an earlier visit.
        if (!entity.Has<UpgradeCompletedGoal>())
            entity.Set(new UpgradeCompletedGoal([]));
        Motion.Deal(needContainer.Fill(needGoalTemplate, description.UnlockResources.Values.Index(), (slot, goal) => slot.Initialize(goal.Item, goal.Index, entity, CheckUnlockStatus)));
        UpgradeReports.SendUnlockEvent("factories_unlock_resources", product, description.UnlockResources, building);
        Enqueue(WindowPriority.OnTop);
    }

    void CheckUnlockStatus()
    {
        if (CheckResources(entity, resourceDescription))
        {
            UnlockResource(resourceMeta, resourceDescription, buildingEntity);
            Game.Settings.Sounds.Game.Congratulation.Play(fadeIn: false);
            Close();
        }
        // Saves after a part payment as well, so that what was taken and what was noted for it are
        // kept together.
        Game.Save();
    }
}
