using System.Numerics;

namespace VazuZududuv;

public static class DialogUtils
{
    const int LargestSide = 4;

    /// <summary>Hangs a dialog on a building and brings both into view. The dialog frees the camera and gives it back its size when it closes.</summary>
    public static void MoveToTarget(Entity ownerWindow, CanvasTarget target, Vector2 dialogOffset)
    {
        if (!ownerWindow.Match(out PrefabView view, out Position position, out Size size))
            return;
        var (field, camera) = (Game.FieldView!, Game.Camera!);
        var extent = field.FieldToWorldPosition(size.x > LargestSide || size.y > LargestSide ? new Vector2(LargestSide) : new Vector2(size.x, size.y));
        target.SetTarget(new TargetTransform(view.Object), new Vector3(extent * new Vector2(0.5f, 0.6f) + view.ProductionGuiOffset, 0));

        var middle = field.FieldToWorldPosition(position) + extent / 2;
        camera.Block();
        camera.RememberScale();
        camera.MoveTo(new Vector3(middle + dialogOffset + view.ProductionGuiOffset + view.ProductionGuiOffset2, 0), Animation.DefaultDuration, null);
        camera.SizeTo(Math.Clamp(Screen.Width / 2160f * 5.5f, 5, 6.5f), Animation.DefaultDuration, null);
    }
}
