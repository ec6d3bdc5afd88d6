using System.Numerics;

namespace VazuZududuv;

/// <summary>Strews its rectangle with stars that flash, each in its own time, and move on while they are dark.</summary>
public sealed class StarsGui : Behaviour, IGuiBehaviour
{
    /// <summary>At 1 the stars would cover the rectangle once.</summary>
    [Field] float density = 1;

    /// <summary>Each star gets a colour from somewhere along this row.</summary>
    [Field] Color[] color = [Color.White];
    [Field] float minScale = 1;
    [Field] float maxScale = 1;
    [Field] Image starTemplate = null!;

    readonly List<(Image Star, float Phase)> stars = [];

    protected override void OnEnabled() => Refresh();

    public void Refresh()
    {
        Utils.Clear(Object);
        stars.Clear();
        var (room, size) = (Object.Gui!.Size, starTemplate.NaturalSize);
        for (var left = MathF.Round(density * room.X * room.Y / (size.X * size.Y)); left > 0; left--)
        {
            var star = Pool.GetInstance(starTemplate, Object);
            var along = Dice.Float(0, color.Length - 1);
            star.Color = Color.Lerp(color[(int)along], color[(int)MathF.Ceiling(along)], along % 1);
            star.Object.LocalScale = new Vector3(Dice.Float(minScale, maxScale));
            Move(star);
            stars.Add((star, Dice.Float(0, 10)));
        }
        OnFrame();
    }

    protected override void OnFrame()
    {
        foreach (var (star, phase) in stars)
        {
            var angle = 2 * Time.Now + phase;
            if ((angle + MathF.PI / 2) % MathF.Tau < 2 * Time.Delta)
                Move(star);
            Utils.SetAlpha(star, Flow.Ease.ExponentialIn(Flow.Ease.ExponentialIn((MathF.Sin(angle) + 1) / 2)));
        }
    }

    void Move(Image star)
    {
        var room = Object.Gui!.Rect;
        star.Object.LocalPosition = new Vector3(Dice.Float(room.X, room.Right), Dice.Float(room.Y, room.Top), 0);
    }
}
