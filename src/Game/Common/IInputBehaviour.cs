using System.Numerics;

namespace VazuZududuv;

/// <summary>Takes part in touching the play field. See <see cref="GameBehaviour"/> for who gets what.</summary>
public interface IInputBehaviour
{
    void OnPointerDown(PointerEvent pointer);
    void OnPointerBeginDrag(PointerEvent pointer);
    void OnPointerDrag(PointerEvent pointer);
    void OnPointerUp(PointerEvent pointer);
    void OnPointerEndDrag(PointerEvent pointer);

    /// <param name="zoom">Below 1 when the fingers move apart.</param>
    /// <param name="beginPosition">The middle between the fingers in the last frame, in window pixels.</param>
    void OnPinch(float zoom, Vector2 beginPosition, Vector2 endPosition);
}
