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

    public SceneObject? GetWall() => Draw(walls);
    public SceneObject? GetItem() => Draw(items);
    public SceneObject? GetCell() => Draw(cells);

    static SceneObject? Draw(SceneObject[] choice) => choice.Length == 0 ? null : choice[Dice.Int(0, choice.Length)];
}
