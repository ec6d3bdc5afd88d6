using Flow;

namespace VazuZududuv;

public partial class Field
{
    /// <summary>Puts in an obstacle's place what it turns into. The null entity when it turns into nothing.</summary>
    public Entity ReplaceObstacle(Entity entity) => default;
}
