/*
 * Turns the Move component of an entity into what is seen on the field. Update first gives lifted
 * entities a MoveView through Lift, then puts objects whose Move is new or changed at their cell,
 * then hands entities that lost Move to PutDown, and last hides or shows the bubbles. The sorting
 * layers tie both ends together: BringToFront raises them and OnRemoveFinish lowers them, often
 * only after a tween. OnWorldLeave puts things down by itself, without waiting for Update.
 */
namespace VazuZududuv;

/// <summary>Shows what the player has lifted: in front of everything else, swaying, over cells that tell where it may stand.</summary>
public static class MoveSystem
{
    const float SwayHeight = 0.1f;

    public static void Update()
    {
        var world = Game.CurrentWorld;
        // Has to come before the loop below, which asks for a MoveView and passes over an entity
        // that has none yet.
        world.Group<Move>().AddView<PrefabView, Size, Move, MoveView>(static (entity, view, _, _) => Lift(entity, view));
        world.Group<WithAny<Move.Added, Move.Changed>>().ForeachDeprecated<Move, MoveView, PrefabView>(static (entity, move, cells, view) =>
        {
            if (entity.Has<Move.Added>())
                ShowEffect(view, true);
            cells.Refresh();
            PutAt(view, move.Position);
        });
        // The explosion area follows the cell in Move, not the stored Position, so it fits the
        // place that is still being chosen.
        world.Group<WithAny<Move.Added, Move.Changed>>().ForeachDeprecated<BombWithCost, Move>(static (entity, bomb, move) =>
        {
            bomb.UpdateExplosionArea(entity, move.Position);
            entity.Set(bomb);
        });
        world.Group<Without<Move>>().RemoveView<MoveView>(static (entity, cells) => PutDown(entity, cells));

        // Bubbles are touched only when a move begins or ends, not at each step of it. Whether
        // they show depends on IsPlacing, so a move that ends while placing goes on leaves them
        // hidden.
        if (world.Group<Move.Added>().HasEntities() || world.Group<Move.Removed>().HasEntities())
            ShowBubbles(world, !Game.FieldView!.IsPlacing);
    }

    /// <summary>Bubbles would hide the places among which the player chooses.</summary>
    static void ShowBubbles(World world, bool isShown)
    {
        foreach (var (_, flyers) in world.Group().Enumerate<Multi<FlyResourceView>>())
            foreach (var flyer in flyers)
                if (isShown)
                    flyer.Show();
                else
                    flyer.Hide();
        foreach (var (_, bubble) in world.Group().Enumerate<RestoreBubble>())
            if (isShown)
                bubble.Show();
            else
                bubble.Hide();
        foreach (var (_, bubble) in world.Group().Enumerate<HasteBubble>())
            bubble.StandAside(!isShown);
        foreach (var (_, countdown) in world.Group().Enumerate<MerchantTimer>())
            countdown.StandAside(!isShown);
        // A Gui of another kind fails the cast and is passed over. An AnimalGui may also be a
        // component of its own, which the next loop covers.
        foreach (var (_, panel) in world.Group().Enumerate<BaseFieldGui>())
            (panel.Gui as AnimalGui)?.StandAside(!isShown);
        foreach (var (_, pet) in world.Group().Enumerate<AnimalGui>())
            pet.StandAside(!isShown);
    }

    /// <summary>A view may bring an effect that plays only while it is carried.</summary>
    static void ShowEffect(PrefabView view, bool isShown) => view.Object.GetInChildren<ParticleEffect>(includeInactive: true)?.Object.Active = isShown;

    static MoveView Lift(Entity entity, PrefabView view)
    {
        var cells = Pool.GetInstance(Game.Settings.Assets.MoveView!, GameBehaviour.ViewContainer);
        BringToFront(view);
        cells.Show(entity);
        // Rises by SwayHeight from the present height and sinks back, and -1 repeats that without
        // end until PutDown starts the next tween. An entity with a RoadBuildView stays still.
        if (!entity.Has<RoadBuildView>())
            view.Object.DOMoveLocalY(SwayHeight).Time(1).Ease(Flow.Ease.SineInOut).Loop(Animation.LoopType.PingPong, -1).Relative();
        return cells;
    }

    /// <summary>
    /// Renderers on other layers keep theirs, and a second call changes nothing, because the
    /// selected layers match neither case. OnRemoveFinish is the exact reverse, so a pair of layers
    /// added here is needed there too.
    /// </summary>
    public static void BringToFront(PrefabView view) =>
        view.ForeachRenderer(static renderer =>
        {
            if (renderer.SortingLayerId == SortingLayers.Buildings)
                renderer.SortingLayerId = SortingLayers.SelectedBuildings;
            else if (renderer.SortingLayerId == SortingLayers.Ground)
                renderer.SortingLayerId = SortingLayers.SelectedGround;
        });

    static void PutDown(Entity entity, MoveView cells)
    {
        // Without a living view there is nothing to settle, but the cells still have to go.
        if (!entity.Match(out PrefabView view) || !view.Exists())
        {
            cells.Hide();
            return;
        }
        // Move is gone by now, so the place comes from Position: an object dragged to a cell that
        // was not stored there jumps back.
        if (entity.Match(out Position position))
            PutAt(view, position);
        view.ShowTurn();
        ShowEffect(view, false);

        // The last tween of its kind ends those before it, and so the swaying.
        var settling = view.Object.DOMoveLocalY(0).Relative();
        // With FastView the layers are lowered within this call. Otherwise that waits for the end
        // of the tween, and the object may be lifted again meanwhile, which is why OnRemoveFinish
        // looks for Move.
        if (entity.Has<FastView>())
        {
            settling.Time(0);
            OnRemoveFinish(entity, view);
        }
        else
            settling.FinishCallback(() => OnRemoveFinish(entity, view));
        cells.Hide();
    }

    static void PutAt(PrefabView view, Cell cell)
    {
        if (Game.FieldView is { } field && view.Exists())
            view.Object.DOMoveLocalXY(field.FieldToWorldPosition(cell)).Time(0);
    }

    /// <summary>Puts the object back among the others, unless it was lifted again.</summary>
    public static void OnRemoveFinish(Entity entity, PrefabView view)
    {
        if (!entity.Has<Move>())
            view.ForeachRenderer(static renderer =>
            {
                if (renderer.SortingLayerId == SortingLayers.SelectedBuildings)
                    renderer.SortingLayerId = SortingLayers.Buildings;
                else if (renderer.SortingLayerId == SortingLayers.SelectedGround)
                    renderer.SortingLayerId = SortingLayers.Ground;
            });
    }

    /// <summary>Puts down whatever is being moved.</summary>
    public static void OnWorldLeave() =>
        Game.CurrentWorld?.Group<Move>().ForeachDeprecated(static entity =>
        {
            // Goes first, since OnRemoveFinish leaves the layers raised as long as the entity has
            // Move.
            entity.Remove<Move>();
            ConfirmGui.TakeOff(entity);
            if (entity.Match(out PrefabView view, out MoveView cells))
            {
                cells.Hide();
                OnRemoveFinish(entity, view);
            }
        });
}
