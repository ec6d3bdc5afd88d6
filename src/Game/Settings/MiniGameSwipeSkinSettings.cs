/*
 * Holds the measures and templates of a swipe board. Single templates are handed out as they are
 * set, while walls, items and cells come in variants, of which one is drawn with the caller's
 * random source.
 */
namespace VazuZududuv;

/// <summary>What the swipe puzzle is drawn with.</summary>
public class MiniGameSwipeSkinSettings : DataAsset
{
    [Field] float cellSize = 136;
    [Field] float borderWidth = 14;
    [Field] SceneObject? rayStart;
    [Field] SceneObject? ray;
    [Field] SceneObject? rayEnd;
    [Field] SceneObject? back;
    [Field] SceneObject? border;
    [Field] SceneObject? borderInner;
    [Field] SceneObject? borderOuter;
    [Field] SceneObject? finalAnimation;
    [Field] SceneObject[] walls = [];
    [Field] SceneObject[] items = [];
    [Field] SceneObject[] cells = [];

    public float CellSize => cellSize;
    public float BorderWidth => borderWidth;
    public SceneObject? RayStart => rayStart;
    public SceneObject? Ray => ray;
    public SceneObject? RayEnd => rayEnd;
    public SceneObject? Back => back;
    public SceneObject? Border => border;
    public SceneObject? BorderInner => borderInner;
    public SceneObject? BorderOuter => borderOuter;
    public SceneObject? FinalAnimation => finalAnimation;

    /// <summary>
    /// Null when no walls are listed, and then lots isn't advanced. Otherwise each entry is equally
    /// likely, so a template listed twice among three comes up two times in three.
    /// </summary>
    public SceneObject? GetWall(Random lots) => Draw(walls, lots);
    public SceneObject? GetItem(Random lots) => Draw(items, lots);
    public SceneObject? GetCell(Random lots) => Draw(cells, lots);

    /// <param name="lots">The board's own, so that starting it again repeats none of the game's draws.</param>
    static SceneObject? Draw(SceneObject[] choice, Random lots) => choice.Length == 0 ? null : choice[lots.Next(choice.Length)];
}
