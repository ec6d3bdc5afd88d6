namespace VazuZududuv;

public partial class World
{
    /// <summary>Gives open quests their items. A finished quest is closed here, once the player can see it happen.</summary>
    void QuestViewSystem()
    {
        if (Game.FieldView?.Gui == null)
            return;
        Group<Quest, IsOpen, WithAny<NeedConfirm, Without<DialogNeeded, SideQuest>>, Without<GoldPassQuest>>().AddView<QuestRuntime, QuestPanelItem>(static (entity, _) =>
        {
            var item = Pool.GetInstance(Game.Gui!.QuestPanelItem, Game.FieldView!.Gui!.QuestPanel.Container);
            item.Show(entity);
            return item;
        });

        var isCovered = IsQuestPanelCovered;
        if (!isCovered)
            ForEachQuestItem<With<IsCompleted, Without<SideQuest>>>(CloseFinishedQuest);
        ForEachQuestItem<With<Skip, Without<SideQuest>>>(CloseSkippedQuest);
        // A tooltip takes the camera to its goal, away from the animal that a lesson has just had the player tap.
        if (!isCovered && !Group<AnimalBalance, Select>().HasEntities())
            Group<Quest, With<NeedTooltip, Without<NeedConfirm>>>().ForeachDeprecated<QuestPanelItem>(static (entity, item) =>
            {
                if (CanOpenTooltip(entity))
                    OpenQuestTooltip(entity, item);
            });
    }

    static bool IsQuestPanelCovered => Game.Gui!.WindowManager.HasAnyWindow() || Game.Gui.WindowManager.HasAnyWindowInQueue() || LevelUpDialog.IsAboutToOpen
        || Game.Tutorial?.IsTutorialActive() == true;

    /// <summary>Closing a quest asks the world about the changes that it has just made, so it can't happen inside a query.</summary>
    void ForEachQuestItem<TFilter>(Action<Entity, QuestPanelItem> action) where TFilter : IFilter
    {
        var quests = Group<Quest, QuestPanelItem, TFilter>();
        if (quests.HasEntities())
            foreach (var (entity, item) in quests.Enumerate<QuestPanelItem>().ToList())
                action(entity, item);
    }

    static void CloseFinishedQuest(Entity entity, QuestPanelItem item)
    {
        item.DropProfit();
        item.Hide();
        CloseQuest(entity);
    }

    static void CloseSkippedQuest(Entity entity, QuestPanelItem item)
    {
        item.Close();
        CloseQuest(entity);
        entity.Remove<Skip>();
    }

    static void CloseQuest(Entity entity)
    {
        Game.Quests.Close(entity);
        entity.Remove<QuestPanelItem>();
        entity.Remove<NeedTooltip>();
        entity.Remove<HighlightGoal>();
    }

    static bool CanOpenTooltip(Entity quest) => !IsQuestPanelCovered && QuestTooltip.HasRoomFor(quest);

    /// <summary>A frame later the item has its place in the column.</summary>
    static void OpenQuestTooltip(Entity entity, QuestPanelItem item)
    {
        entity.Remove<NeedTooltip>();
        Game.CurrentWorld.CallNextFrame(() =>
        {
            if (!entity.Has<QuestPanelItem>())
                return;
            if (!CanOpenTooltip(entity))
            {
                item.MarkTooltipNeeded();
                return;
            }
            item.ShowTooltip();
            item.ShowGoalIfNeeded();
            entity.Remove<HighlightGoal>();
        });
    }
}
