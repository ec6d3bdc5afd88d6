using System.Numerics;

namespace VazuZududuv;

static class RendererExtensions
{
    /// <summary>Gives a picture the place in the drawing order of something that stands at this point of the world.</summary>
    public static void SortAt(this Renderer picture, Field field, Vector2 point)
    {
        var place = field.WorldToField(point);
        picture.Order = Field.GetSortingOrder(place.X, place.Y);
    }

    /// <summary>Fades a picture in or out and switches its object accordingly.</summary>
    public static void Show(this SpriteRenderer picture, bool visible, bool fast)
    {
        Animation.StopAnimations(picture.Object);
        if (visible)
            picture.Object.Active = true;
        if (fast)
        {
            Utils.SetAlpha(picture, visible ? 1 : 0);
            picture.Object.Active = visible;
            return;
        }
        var fade = picture.DOAlpha(visible ? 1 : 0);
        if (!visible)
            fade.FinishCallback(() => picture.Object.Active = false);
    }

    /// <summary>Gives a mesh another colour, at once or little by little.</summary>
    public static void SetColor(this MeshRenderer mesh, Color color, bool fast)
    {
        if (fast)
            mesh.OwnMaterial.Color = color;
        else
            mesh.DOColor(color);
    }
}
