/*
 * Builds a fixed set of scraps once, then computes each one's place and angle every frame from its
 * index and the elapsed time alone. Nothing is stored per scrap, so Lot must return the same
 * number for the same arguments. When the time is up the object switches itself off.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Lets scraps of paper flutter down through its rectangle, once.</summary>
public sealed class Confetti : Behaviour, IGuiBehaviour
{
    const int Count = 90;
    const float Seconds = 9;

    static readonly Color[] _colors = [new(1, 0.84f, 0.23f), new(1, 0.42f, 0.35f), new(1, 0.54f, 0.94f), new(0.3f, 0.88f, 0.78f), new(0.7f, 0.93f, 0.3f), new(0.35f, 0.76f, 1)];

    [Field] Sprite _scrap = null!;

    float _time;

    protected override void OnCreated()
    {
        for (var i = 0; i < Count; i++)
        {
            var image = new SceneObject("Scrap", Object).Add<Image>();
            (image.Sprite, image.Color, image.IsRaycastTarget) = (_scrap, _colors[i % _colors.Length], false);
            image.Gui.SetSize(new Vector2(18 + 16 * Lot(i, 3)));
        }
    }

    protected override void OnFrame()
    {
        _time += Time.UnscaledDelta;
        var room = Object.Gui!.Size;
        for (var i = 0; i < Count; i++)
        {
            // Scrap i is found by child order, so no other child may come before the scraps.
            var scrap = Object.GetChild(i);
            // In room heights from the anchor: a scrap starts at 0.1 to 0.9 and falls 1.5 to 2.5
            // in all, so even the highest and slowest ends at or below 0.9 - 1.5 = -0.6.
            var height = 0.1f + 0.8f * Lot(i, 1) - _time / Seconds * (1.5f + Lot(i, 2));
            scrap.Gui!.AnchoredPosition = new Vector2((Lot(i, 0) - 0.5f) * room.X + 24 * MathF.Sin(2 * _time + i), height * room.Y);
            scrap.LocalAngle = 360 * Lot(i, 3) + (Lot(i, 2) - 0.5f) * 400 * _time;
        }
        Object.Active = _time < Seconds;
    }

    /// <summary>A number from 0 to 1 that only looks drawn by chance: paper must not use up the game's own lots.</summary>
    static float Lot(int scrap, int which) => MathF.Abs(MathF.Sin(scrap * 7.31f + which * 3.77f + 1) * 917.3f) % 1;
}
