/*
 * Leads a newly selected obstacle to its price, its removal or a reason against it. The attached
 * ObstacleBubble is the memory between taps: ShowObstacleBubble adds it, and a later selection
 * that finds it calls RemoveObstacle. When Select goes, Update calls CloseObstacleBubble, unless
 * ShowBubble keeps the bubble. If the way is blocked, UpdateObstacles returns true and Update runs
 * once more for the obstacle now in focus.
 */
namespace VazuZududuv;

// The first tap on an obstacle shows its price, the second one pays it.
public static partial class SelectSystem
{
    static readonly Color SelectedTint = new(0.85f, 0.85f, 0.85f);

    public static bool IsBomb(Entity entity) => entity.Has<BombWithCost>() || entity.Has<BombWithRadius>();

    /// <returns>True when the player was led to something else, which has to be looked at in this frame.</returns>
    public static bool UpdateObstacles()
    {
        var (isAgain, count) = (false, 0);
        try
        {
            foreach (var (entity, view) in Game.CurrentWorld.Group<Select.Added, Obstacle, Without<NotInteract, Destroy>>().Enumerate<PrefabView>())
            {
                count++;
                // A bomb needs no way to it, just to be out of the fog.
                if (Field.IsReachable(entity) || IsBomb(entity) && !Field.IsUnderFog(entity))
                    OnObstacle(entity, view);
                else if (!IsBomb(entity))
                {
                    view.PlaySelectAnimation();
                    // With |= FlyNoPath is called even if isAgain is already true; || would skip
                    // its message.
                    isAgain |= FlyNoPath(entity);
                }
            }
            if (count > 1)
                Complain("selectionCount > 1");
        }
        catch (Exception exception)
        {
            // After a failure everything is deselected, and Update still goes on to its other
            // handlers.
            Complain(exception.ToString());
            DeselectAll();
        }
        return isAgain;
    }

    static void OnObstacle(Entity entity, PrefabView view)
    {
        // Removal is already under way, so a further tap must not start it again.
        if (entity.Has<ToRemove>() || entity.Has<Removing>())
            return;
        if (RefuseForQuest(entity))
            view.PlaySelectAnimation();
        else if (entity.Has<RemoveByRoulette>())
            SingletonWindowBehaviour.GetInstance<RouletteWindow>().Open(entity);
        else if (entity.Match(out ObstacleBubble bubble))
            bubble.RemoveObstacle();
        // What hangs over the obstacle already would lie under the price.
        else if (entity.Has<Multi<FlyResourceView>>() || entity.Has<WaitBubble>())
            view.PlaySelectAnimation();
        else
            ShowObstacleBubble(entity, view);
    }

    static void ShowObstacleBubble(Entity entity, PrefabView view)
    {
        var bubble = Pool.GetInstance(Game.Gui!.ObstacleBubbleTemplate, Field.Gui!.Container);
        bubble.Show(entity);
        if (!entity.Has<IgnorePopup>())
            view.PlaySelectAnimation();
        // The mark holds back the animation for one showing only.
        entity.Remove<IgnorePopup>();
        entity.Add(bubble);
        // The pulsing has no end of its own; ResetRGB stops it when the bubble closes or the
        // selection ends.
        view.DoRGB(SelectedTint).Ease(EaseKind.SineIn).Loops(-1, LoopMode.BackAndForth);
        PlaySelectSound(entity);
    }

    static void CloseObstacleBubble(Entity entity, ObstacleBubble bubble)
    {
        // The view may be gone before the bubble, which has to be hidden either way.
        if (entity.Match(out PrefabView view) && view.Exists())
            view.ResetRGB();
        bubble.Hide();
    }
}
