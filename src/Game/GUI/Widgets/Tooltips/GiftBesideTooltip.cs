using System.Numerics;

namespace VazuZududuv;

/// <summary>For a gift that has words above it and cards below: it stands to the right of it or, without room there, to the left.</summary>
public class GiftBesideTooltip : GiftTooltip
{
    [Field] SceneObject _paper = null!;

    protected override void OnEnabled() => Face(1);

    public override void Mirror() => Face(-1);

    void Face(int side) => (Object.Gui!.Pivot, _paper.LocalScale) = (new Vector2(side > 0 ? 0 : 1, 0.5f), new Vector3(side, 1, 1));
}
