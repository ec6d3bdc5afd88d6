namespace VazuZududuv;

// Not built yet.
/// <summary>How well the player is liked by the friends of the match game.</summary>
public class PopularityGui : ModuleBehaviour
{
    [Field] public SceneObject popularityRectTransform = null!;
}
