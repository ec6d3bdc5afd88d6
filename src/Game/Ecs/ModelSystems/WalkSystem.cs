/*
 * Takes walkers through their cycle, at most one transition per view type and call: an ended rest
 * starts a walk, a finished path starts a rest, and a walk waiting for its next point gets another
 * leg. Selected animals are put into waiting before that.
 */
namespace VazuZududuv;

// Animals and pets rest, plan a way, walk it leg by leg, and rest again.
public partial class World
{
    void WalkSystem()
    {
        Group<Select>().ForeachDeprecated<Walk, AnimalView>(static (entity, walk, view) =>
        {
            // Without this check the idle animation would be started again on each call while the
            // selection lasts.
            if (walk.IsWaiting())
                return;
            StartWaiting(entity);
            view.PlayIdle();
        });
        WalkSystem<AnimalView, AnimalView.Added>();
        WalkSystem<PetView, PetView.Added>();
    }

    void WalkSystem<TView, TAdded>() where TView : AnimalView, IViewComponent where TAdded : struct, IEventAdded<TView> =>
        Group<Without<TAdded>>().ForeachDeprecated<Walk, TView>(static (entity, walk, view) =>
        {
            if (walk.IsIdle() && walk.IsEndOfIdle())
                view.Walk(ref walk);
            else if (walk.IsWalking() && walk.IsPathDone())
            {
                walk.OnPathDone();
                view.PlayIdle();
            }
            else if (walk.IsWaitNextPoint())
            {
                // NextPoint is read from the walk before GoToNextPoint changes it.
                view.WalkTo(walk.NextPoint, walk.WalkSpeed);
                walk.GoToNextPoint();
            }
            else
                return;
            // Reached only after a transition, so an unchanged walk isn't written back.
            entity.Set(walk);
        });

    /// <returns>False for what doesn't walk at present.</returns>
    static bool StartWaiting(Entity entity)
    {
        if (!entity.Match(out Walk walk))
            return false;
        walk.StartWaiting();
        entity.Set(walk);
        return true;
    }

    static void StopWaiting(Entity entity)
    {
        if (!entity.Match(out Walk walk))
            return;
        walk.StopWaiting();
        entity.Set(walk);
    }
}
