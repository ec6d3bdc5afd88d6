using System.Numerics;

namespace VazuZududuv.Actions;

/// <summary>Shows what is talked about. The dialogue goes on while the camera is still on its way.</summary>
public class CameraAction : CompletableAction
{
    const float MoveTime = 1;

    [Field] string _tag = "";

    public string Tag => _tag;

    protected override void OnBegin()
    {
        foreach (var (_, tag, position, size) in Game.CurrentWorld.Group().Enumerate<ObjectTag, Position, Size>())
            if (tag.Tag == _tag)
            {
                var (field, camera) = (Game.FieldView!, Game.Camera!);
                var (corner, extent) = (field.FieldToWorldPosition(position.Value), field.FieldToWorldPosition(size.Value));
                camera.MoveTo(new Vector3(corner.X, corner.Y + extent.Y / 2, 0), MoveTime, null);
                camera.SetDefaultSize();
                return;
            }

        // The player may have cleared it before anybody spoke of it.
        if (!Game.CurrentWorld.Group().Enumerate<RemovedObstacle>().Any(found => found.Component1.Tag == _tag))
            Log.Error($"Тэг {_tag} не найден");
    }
}
