/*
 * Completes when the island has been visited since the quest began, or when it is a story island
 * already done. An island that can't be found gets the goal marked with Skip instead.
 */
using System.Numerics;

namespace VazuZududuv.Goals;

/// <summary>Asks for a voyage to an island. A story island that is over needs none.</summary>
public class VisitIsland : VisitGoal
{
    [Field] string _id = "";

    public string Island => _id;

    public override void Update()
    {
        var islands = Game.IslandsController;
        if (!islands.TryGetIslandEntity(_id, out var island))
            Entity.Set(new Skip());
        else if (IsSinceStart(islands.GetIslandVisitedTime(_id))
            || islands.GetIslandBalance(_id) is { IslandType: IslandType.Story } && IslandsController.IsIslandDone(island, false))
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Game.IslandsController.GetIslandIcon(_id));

    public override void ShowHints() => Game.CurrentWorld.CallNextFrame(ShowWayThere);

    void ShowWayThere()
    {
        // At home, or where no portal is found, the map button is pointed at instead.
        if (!IsAtHome && FindView<PortalObject>() is { } portal)
            ShowCameraHint(portal, Vector2.Zero, new Vector2(0, 3));
        else
            ShowMapButtonHint(_id);
    }
}
