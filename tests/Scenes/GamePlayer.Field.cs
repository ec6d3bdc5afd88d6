using System.Numerics;

namespace TestScenes;

// What the player does on the island. He drags the map to what he wants, and looks for a spot of it that nothing covers.
public sealed partial class GamePlayer
{
    internal static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>The objects of a kind, such as "thistle", that stand on the present island and not under clouds.</summary>
    public static List<Entity> Things(string id) =>
        [.. Game.CurrentWorld.Group<Position>().Enumerate<ID>().Where(found => found.Component1.Value == id).Select(found => found.Entity).Where(thing => !Game.FieldView!.IsUnderFog(thing))];

    /// <summary>The first of <see cref="Things"/>.</summary>
    public static Entity Thing(string id) => Things(id) is [var first, ..] ? first : throw new InvalidOperationException($"No \"{id}\" can be seen on the island.");

    /// <summary>The animals or pets of a kind, such as "hen". They wander, so they stand on no cell.</summary>
    public static List<Entity> Creatures(string id) =>
        [.. Game.CurrentWorld.Group<WithAny<AnimalView, PetView>>().Enumerate<ID>().Where(found => found.Component1.Value == id).Select(found => found.Entity)];

    public void Tap(Entity thing) => Hand.Click(Reach(thing));

    public void Tap(Cell cell) => Hand.Click(Reach(cell));

    /// <summary>Taps an obstacle for its bubble and once more to pay, and waits until it is gone.</summary>
    public void Clear(Entity obstacle)
    {
        Tap(obstacle);
        WaitFor(obstacle.Has<ObstacleBubble>, atMost: 1);
        Tap(obstacle);
        WaitFor(() => !obstacle.Exists());
    }

    /// <summary>A long press, by default long enough to lift the object.</summary>
    public void Hold(Entity thing, double seconds = 1.5)
    {
        Grip(thing);
        Wait(seconds);
        Hand.Release();
    }

    /// <summary>Presses on an object and doesn't let go.</summary>
    public void Grip(Entity thing)
    {
        Hand.MoveTo(Reach(thing));
        Hand.Press();
    }

    /// <summary>Carries a lifted object until its front corner is over a cell.</summary>
    public void Drag(Entity thing, Cell to)
    {
        var field = Game.FieldView!;
        for (var step = 0; step < 20; step++)
        {
            if (!thing.Match(out Move move))
                throw Stuck($"{thing.GetId()} isn't lifted.");
            if (move.Position == to)
                return;
            var from = Reach(thing);
            var way = ToPixel(field.FieldToWorldPosition(to)) - ToPixel(field.FieldToWorldPosition(move.Position));
            Carry(from, from + Vector2.Clamp(way, -ScreenSize / 5, ScreenSize / 5));
        }
        throw Stuck($"{thing.GetId()} doesn't follow the hand to {to}.");
    }

    /// <summary>Carries an element, such as a seed or a sickle, over objects that are in view, and lets go on the last.</summary>
    public void Drag(Behaviour element, params Entity[] things) =>
        Carry(Reach(element), [.. things.Select(thing => ToPixel(BoundsOf(thing).Center) is var pixel && IsOnScreen(pixel) ? pixel : throw Stuck($"{thing.GetId()} can't be seen."))]);

    /// <summary>Drags the map until the object is near the middle, or the map ends.</summary>
    public void LookAt(Entity thing) => LookAt(BoundsOf(thing).Center);

    void LookAt(Vector2 point)
    {
        for (var step = 0; step < 20; step++)
        {
            var way = ScreenSize / 2 - ToPixel(point);
            if (Math.Abs(way.X) < Screen.Width / 4 && Math.Abs(way.Y) < Screen.Height / 4)
                return;
            var grip = Search(new Rect(Screen.Width / 4, Screen.Height / 4, Screen.Width / 2, Screen.Height / 2), pixel => IsOpenField(pixel) && !ThingAt(pixel).Has<Move>())
                ?? throw Stuck($"The map can't be dragged: {CoverOf(ScreenSize / 2)} covers it.");
            var before = ToPixel(point);
            Carry(grip, Vector2.Clamp(grip + way, Vector2.One, ScreenSize - Vector2.One));
            if (Vector2.Distance(before, ToPixel(point)) < 1)
                return;
        }
    }

    /// <summary>Moves the view at once until the object's middle lies at that share of the screen, or the map ends.</summary>
    public void ShowAt(float x, float y, Entity thing)
    {
        var camera = Game.Camera!;
        camera.MoveTo(new Vector3(camera.Object.Position.XY() + BoundsOf(thing).Center - camera.ScreenToWorldPoint(ScreenSize * new Vector2(x, y)), 0), 0, null);
        Frame();
    }

    Vector2 Reach(Entity thing)
    {
        LookAt(thing);
        Vector2? spot = null;
        if (Happens(() => !HasNewPrice() && (spot = FindSpot(thing)) != null, Patience))
            return spot!.Value;
        throw Stuck($"{thing.GetId()} can't be touched: {CoverOf(ToPixel(BoundsOf(thing).Center))} covers it.");

        bool HasNewPrice() => SelectSystem.IsBomb(thing) && thing.Match(out ObstacleBubble price) && price.IsTooNew;
    }

    Vector2 Reach(Cell cell)
    {
        var point = Game.FieldView!.FieldToWorldPosition(cell, 0.5f);
        LookAt(point);
        return Happens(() => IsOpenField(ToPixel(point)), Patience) ? ToPixel(point) : throw Stuck($"{cell} can't be touched: {CoverOf(ToPixel(point))} covers it.");
    }

    internal static Vector2? FindSpot(Entity thing)
    {
        var bounds = BoundsOf(thing);
        return Search(Rect.FromCorners(ToPixel(bounds.Min), ToPixel(bounds.Max)), pixel => IsOpenField(pixel) && ThingAt(pixel) == thing);
    }

    /// <summary>Of a grid of pixels in the area, the good one that is nearest to its middle.</summary>
    internal static Vector2? Search(Rect area, Func<Vector2, bool> isGood) =>
        (from x in Enumerable.Range(-5, 11)
         from y in Enumerable.Range(-5, 11)
         orderby x * x + y * y
         select (Vector2?)(area.Center + area.Size * new Vector2(x, y) / 11)).FirstOrDefault(pixel => isGood(pixel!.Value));

    /// <summary>The shape that takes touches, else the middle of the footprint.</summary>
    internal static Rect BoundsOf(Entity thing)
    {
        if (thing.Match(out PrefabView view) && view.Object.GetInChildren<Collider>() is { } shape)
            return shape.Bounds;
        if (!thing.Match(out Position position, out Size size))
            throw new InvalidOperationException($"{thing.GetId()} is nowhere on the island.");
        var middle = Game.FieldView!.FieldToWorldPosition(position.Value, size.x / 2f, size.y / 2f);
        return Rect.FromCorners(middle - new Vector2(0.3f), middle + new Vector2(0.3f));
    }

    internal static Entity ThingAt(Vector2 pixel) => Game.FieldView!.GetTouched(Game.Camera!.ScreenToWorldPoint(pixel));

    internal static bool IsOpenField(Vector2 pixel) => IsOnScreen(pixel) && EventSystem.HitAt(pixel) is { } hit && hit == EventSystem.Rest?.Object;

    internal static string CoverOf(Vector2 pixel) =>
        IsOpenField(pixel) ? ThingAt(pixel).GetId() ?? "nothing"
        : IsOnScreen(pixel) && EventSystem.HitAt(pixel) is { } hit ? PathOf(hit)
        : "the window's edge";

    internal static Vector2 ToPixel(Vector2 point) => Game.Camera!.WorldToScreenPoint(point);
}
