using System.Numerics;

namespace VazuZududuv;

/// <summary>What the search for a hint's target has found. Of all that it is offered, it keeps the best.</summary>
public class HintNavigation
{
    const int BuildingPenalty = 10;
    const int SitePenalty = 1000;

    /// <summary>An obstacle that is hard to see counts as so much farther away.</summary>
    const float HiddenPenalty = 8;

    /// <summary>How far the arrow stands above the middle of a footprint, as a share of the footprint's height.</summary>
    const float ArrowLift = 0.4f;

    public Vector3 CameraPos;

    /// <summary>0 for a target that was chosen by the way there.</summary>
    public float CameraDist = float.MaxValue;
    public Vector3 HintOffset;
    public Position ObstaclePosition;
    public Size ObstacleSize;
    public bool IsExists;
    public Entity Entity;

    /// <summary>Takes the candidate if it is a better source of the resource, or as good a one and nearer.</summary>
    public void Update(Vector3 cameraPos, float cameraDist, Position obstaclePosition, Size obstacleSize, Vector3 hintOffset, Entity entity, Guid resource)
    {
        var lead = IsExists && Game.Settings.TryGet(resource, out ID id) ? GetUpdatePoints(entity, id.Value) - GetUpdatePoints(Entity, id.Value) : 0;
        if (!IsExists || lead > 0 || lead == 0 && cameraDist < CameraDist)
            (CameraPos, CameraDist, ObstaclePosition, ObstacleSize, HintOffset, Entity, IsExists) = (cameraPos, cameraDist, obstaclePosition, obstacleSize, hintOffset, entity, true);
    }

    /// <summary>Offers an object that stands on cells of the field.</summary>
    /// <param name="cameraDist">In place of its distance from the camera.</param>
    public void Offer(Entity entity, Guid resource, float? cameraDist = null)
    {
        if (!entity.Match(out Position position, out Size size))
            return;
        var field = Game.FieldView!;
        var (left, right) = (field.FieldToWorldPosition(position.Value, 0, size.y).X, field.FieldToWorldPosition(position.Value, size.x, 0).X);
        var (top, bottom) = (field.FieldToWorldPosition(position.Value, size.x, size.y).Y, field.FieldToWorldPosition(position.Value).Y);
        var center = new Vector3((left + right) / 2, (top + bottom) / 2, 0);
        var distance = cameraDist ?? DistanceTo(center);
        if (cameraDist == null && distance < CameraDist && entity.Has<Obstacle>() && field.IsHidden(entity))
            distance += HiddenPenalty;
        Update(center, distance, position, size, new Vector3(0, (top - bottom) * ArrowLift, 0), entity, resource);
    }

    /// <summary>From the middle of the view, and farther for an obstacle that is hard to see.</summary>
    public static float DistanceTo(Entity entity)
    {
        var target = new HintNavigation();
        target.Offer(entity, Guid.Empty);
        return target.CameraDist;
    }

    public static float DistanceTo(Vector3 point) => Vector3.Distance(Game.Camera!.Object.Position, point);

    /// <summary>Among beds the ripest comes first. Buildings come after other sources, and building sites last.</summary>
    public static int GetUpdatePoints(Entity entity, string id) =>
        (entity.Match(out GardenFieldSession crop) && crop.Resource == id ? crop.Stage : 0)
        - (entity.Has<BuildingBalance>() ? BuildingPenalty : 0)
        - (entity.Has<BuildStage>() ? SitePenalty : 0);
}
