/*
 * Completes when the home world's last visit is stamped at or after the quest's start; without a
 * stamp it stays open.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for a voyage home.</summary>
public class VisitHomeIsland : VisitGoal
{
    public override void Update()
    {
        if (Game.HomeWorld.Singleton.Match(out LastVisitingTime visit) && IsSinceStart(visit.VisitTimestamp))
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.HomeButton);

    public override void ShowHints() => ShowWayHome();
}
