/*
 * Each PandoraBoxOpened event adds one towards the count, whether or not the hint led the player
 * there.
 */
using System.Numerics;

namespace VazuZududuv.Goals;

/// <summary>Asks for a number of lost parcels to be opened.</summary>
public class OpenPandoraBoxGoal(int count) : Goal<PandoraBoxOpened>(count)
{
    public OpenPandoraBoxGoal() : this(1) { }

    public override string Description => Strings.Get("quest_goals/open_pandora_box");

    protected override int CheckEvent(Entity eventEntity, PandoraBoxOpened e) => 1;

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.PandoraIcon);

    public override void ShowHints()
    {
        // The building is sought only on the current island, so elsewhere the hint would point at
        // the shop even with one standing at home.
        if (IsAtHome)
            ShowBuildingHint<PandoraBoxBalance>(new Vector2(0, 2), new Vector2(0, 4));
        else
            ShowWayHome();
    }
}
