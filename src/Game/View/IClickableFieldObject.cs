using System.Numerics;

namespace VazuZududuv;

/// <summary>Something on the field that answers taps by itself, such as a ship.</summary>
public interface IClickableFieldObject
{
    void OnClick(Vector2 worldPoint);
}
