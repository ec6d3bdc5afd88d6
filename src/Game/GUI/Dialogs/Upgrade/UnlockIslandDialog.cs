/*
 * Collects the resources that unlock an island and unlocks it once all are paid. The static Open
 * either unlocks at once or queues the dialog, unless one is already open or queued. Show fills a
 * slot for each required resource, and the slots call CheckUnlockStatus, which saves, tests the
 * payment and finishes. Both ways end in UnlockIsland, which also plays the animation on the map
 * if that window is found.
 */
namespace VazuZududuv;

/// <summary>Takes the provisions for the voyage to the next island. What is paid is noted on the island's entity.</summary>
public class UnlockIslandDialog : WindowBehaviour
{
    [Field] EntityImage entityImage = null!;
    [Field] Label islandNameText = null!;
    [Field] Label _story = null!;
    [Field] SceneObject cautionTransform = null!;
    [Field] Label cautionText = null!;
    [Field] SceneObject needContainer = null!;
    [Field] UpgradeDialogGoalSlot needGoalTemplate = null!;
    [Field] SceneObject? _cheatPanel;

    Entity _islandEntity;

    protected override void OnCreated() => _cheatPanel?.Active = CheatPanel.ShowsDialogButtons;

    /// <summary>An island that is paid for is unlocked at once.</summary>
    public static void Open(Entity islandEntity)
    {
        if (CheckResources(islandEntity))
            UnlockIsland(islandEntity);
        else if (islandEntity.Match(out IslandBalance balance) && !Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(UnlockIslandDialog)))
            SingletonWindowBehaviour.GetInstance<UnlockIslandDialog>().Show(islandEntity, balance.Description);
    }

    static bool CheckResources(Entity entity) => IslandsController.IsPaidFor(entity);

    static void UnlockIsland(Entity entity)
    {
        entity.Match(out IslandBalance balance);
        // The event is sent only if a story island is active before Unlock is called.
        if (Game.IslandsController.IsStoryIslandActive())
            UpgradeReports.SendIslandEvent("islands_unlocked", balance.Description);
        Game.IslandsController.Unlock(entity);
        if (Game.Gui!.WindowManager.TryGet(out MapWindow? chart))
            chart.UnlockAnimation(balance.Name);
    }

    void Show(Entity entity, IslandDescription design)
    {
        _islandEntity = entity;
        islandNameText.Text = Strings.Islands.IslandName(design.Name);
        _story.Text = Strings.Buildings.Description(design.Name);
        entityImage.Init(entity);
        var previous = Game.IslandsController.activeStoryIsland;
        // The caution appears only while another story island is active, and only then is the
        // previous island's Meta read.
        cautionTransform.Active = Game.IslandsController.IsStoryIslandActive();
        if (cautionTransform.Active)
        {
            var name = Strings.Islands.IslandName(previous.Name);
            // With fewer stars than MostStars on the active island the player is cautioned; from
            // MostStars on, the text says that all are found.
            cautionText.Text = previous.Meta!.Stars < IslandsController.MostStars ? Strings.Islands.Caution(islandNameText.Text, name) : Strings.Islands.AllFound(islandNameText.Text, name);
        }

        // An existing component is kept, so reopening the dialog doesn't wipe out what was already
        // paid. Only an island without one starts with an empty list.
        if (!entity.Has<UpgradeCompletedGoal>())
            entity.Set(new UpgradeCompletedGoal([]));
        IslandsController.KeepInSave(entity);
        // Each slot gets its resource together with its position in the list, and the callback
        // that checks the whole payment.
        Motion.Deal(needContainer.Fill(needGoalTemplate, design.ResourcesToUnlock.Values.Index(), (slot, goal) => slot.Initialize(goal.Item, goal.Index, entity, CheckUnlockStatus)));
        UpgradeReports.SendIslandEvent("islands_unlock_resources", design);
        Enqueue(WindowPriority.OnTop);
    }

    void CheckUnlockStatus()
    {
        // Saving comes before the test, so that a part payment is kept even when more is still
        // owed.
        Game.Save();
        if (!CheckResources(_islandEntity))
            return;
        UnlockIsland(_islandEntity);
        Close();
    }

    // ---- for the debug panel

    public void OnUnlockCheatButtonClick()
    {
        // Skips the payment; without an Island component the button only closes the dialog.
        if (_islandEntity.Match(out Island island))
            Game.IslandsController.CheatStart(island);
        Close();
    }

    public void OnResetCheatButtonClick()
    {
        if (_islandEntity.Match(out Island island))
            Game.ResetIsland(island.Name, hard: true);
        Close();
    }
}
