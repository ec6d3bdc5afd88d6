/*
 * Adds and removes bubbles by comparing an object's state with the bubble component it carries.
 * RestoreObjectViewSystem refreshes views first, then offers the next step through
 * CanShowRestoreBubble and IsWithinReach, and last lets haste bubbles come and go with the Timer.
 * BombBubbleSystem only adds bubbles. The component stored on the entity is what prevents a second
 * bubble, so it has to be set whenever one is shown.
 */
namespace VazuZududuv;

// The bubbles that come without a tap: over what can be restored, over work under way, over the bombs of the map.
public partial class World
{
    static SceneObject BubbleContainer => Game.FieldView!.Gui!.Container;

    void RestoreObjectViewSystem(bool isGuest)
    {
        // A guest gets no further than this: views are brought up to date, but no bubbles appear.
        Group<PrefabView.Added, BuildingPrefabLazyLoad>().ForeachDeprecated<RestorableObjectView>(static (entity, view) => view.UpdateView(entity));
        if (isGuest)
            return;
        Group<Upgrading.Removed>().ForeachDeprecated<RestorableObjectView>(static (entity, view) =>
        {
            view.RefreshWithAnimation(entity);
            entity.Remove<ShowedHint>();
        });
        if (Game.Gui == null)
            return;

        Group<RestorableObjectView, ShowBubble>().ForeachDeprecated<RestorableObjectBalance, Level>(static (entity, restorable, level) =>
        {
            // The level test stands first so that the steps are not indexed past the last one:
            // with three levels, level 3 hides the bubble before LevelIndex is used. Losing reach
            // doesn't take down a bubble that is already shown here.
            if (level >= restorable.LevelsCount || entity.Has<Upgrading>() || !CanShowRestoreBubble(entity, restorable.Levels, level))
                HideRestoreBubble(entity);
            else if (!entity.Has<RestoreBubble>() && IsWithinReach(entity, restorable.Levels[level.LevelIndex]))
                ShowRestoreBubble(entity);
        });
        Group<DecorView>().ForeachDeprecated<DecorBalance, Level>(static (entity, decor, level) =>
        {
            // Unlike a restorable object, a decoration also loses its bubble when it gets out of
            // reach, or while it holds FlyResourceView or DisableView.
            if (level >= decor.Levels.Count || entity.Has<Upgrading>() || entity.Has<Multi<FlyResourceView>>() || entity.Has<DisableView>()
                || !IsWithinReach(entity, decor.Levels[level.LevelIndex]) || !CanShowRestoreBubble(entity, decor.Levels, level))
                HideRestoreBubble(entity);
            else if (!entity.Has<RestoreBubble>())
            {
                ShowRestoreBubble(entity);
                entity.Remove<Select>();
            }
        });

        Group<RestorableObjectBalance, Timer, PrefabView, Without<HasteBubble>>().ForeachDeprecated(static entity => HasteBubble.ShowOver(entity));
        Group<WithAny<BuildingBalance, DecorBalance, RestorableObjectBalance>, Without<Timer>>().ForeachDeprecated<HasteBubble>(static (entity, bubble) =>
        {
            bubble.Hide();
            entity.Remove<HasteBubble>();
        });
    }

    /// <summary>No quest holds the object's next step back.</summary>
    public static bool CanShowRestoreBubble(Entity entity, IReadOnlyList<FieldObjectLevel> levels, Level level) =>
        !Game.Quests.IsLocked(entity) && (Game.IsMegaCheat || Game.Quests.IsQuestStartedOrComplated(levels[level.LevelIndex].RequiredQuest));

    static bool IsWithinReach(Entity entity, FieldObjectLevel step) =>
        Game.PlayerProfile.GetPlayerLevel() >= step.NeedLevelForUpgrade && Game.FieldView!.IsReachable(entity);

    static void ShowRestoreBubble(Entity entity)
    {
        var bubble = Pool.GetInstance(Game.Gui!.RestoreBubble, BubbleContainer);
        bubble.Init(entity);
        entity.Set(bubble);
    }

    static void HideRestoreBubble(Entity entity)
    {
        if (!entity.Match(out RestoreBubble bubble))
            return;
        // Hiding and removing go together: a component left behind would keep the systems above
        // from showing a new bubble.
        bubble.Hide();
        entity.Remove<RestoreBubble>();
    }

    /// <summary>The bombs that the player places have no bubble.</summary>
    void BombBubbleSystem() =>
        Group<WithAny<BombWithCost, BombWithRadius>, Without<ObstacleBubble, ToRemove>, Without<Removing, Destroy>>().ForeachDeprecated<Position, ID>(static (entity, position, id) =>
        {
            var field = Game.FieldView!;
            // A bomb turned away here stays in the group and is asked again on the next run, so
            // lifted fog or an opened way is enough to bring its bubble. The prefix is compared
            // without case, so "User_1" is skipped too.
            if (id.Value.StartsWith("user_", StringComparison.OrdinalIgnoreCase) || field.IsUnderFog(position.Value) || !field.IsReachable(entity)
                || CanRemoveObstacleBubble.MakesWay(entity))
                return;
            var bubble = Pool.GetInstance(Game.Gui!.ObstacleBubbleTemplate, BubbleContainer);
            bubble.Show(entity);
            entity.Add(bubble);
            entity.Set(new ShowBubble());
        });
}
