/*
 * Launches the game on a temporary data folder, then crowds the camera's part of its home island
 * so that a step has a fixed load. Start comes first, because it builds the world that Step
 * advances by a sixtieth of a second. Dispose resets the stage and deletes the folder. Stage and
 * Game are static, so two instances would disturb each other.
 */
using Engine;
using Flow;
using VazuZududuv;
using Stage = Engine.Stage;
using Timer = VazuZududuv.Timer;

namespace Bench;

/// <summary>The game as a new player reaches it, with 3,000 objects in view and 300 timers running.</summary>
public sealed class BusyIsland : IDisposable
{
    const int Objects = 3000;
    const int Timers = 300;

    static readonly string[] Kinds = ["oak", "thistle", "boulder", "bramble", "lamp_post", "kitchen"];

    readonly string _folder = Directory.CreateTempSubdirectory("kovane-bench-").FullName;

    public void Start()
    {
        Stage.Reset();
        DataFolder.Open(_folder);
        File.WriteAllText(Path.Combine(_folder, "gdpr.txt"), "1");
        _ = new ScriptedInput(Step);
        Game.Launch();
        while (Game.FieldView == null)
            Step();
        Step();
        Fill();
    }

    /// <summary>All in the part of the island that the camera sees.</summary>
    static void Fill()
    {
        var (world, field) = (Game.HomeWorld, Game.FieldView!);
        world.Group<HeroView>().ForeachDeprecated(static hero => hero.Destroy());
        var middle = field.WorldToFieldPosition(Camera.Main!.Object.Position.XY());
        // Starts from the number of prefabs already there, so the loop tops them up to 3,000
        // instead of adding 3,000.
        for (var i = world.Group<PrefabView>().GetCount(); i < Objects; i++)
        {
            Game.Settings.TryGet(Kinds[i % Kinds.Length], out Entity kind);
            var entity = world.CreateEntity(kind);
            // Fills a block of 13 by 13 cells around the middle: i = 30 lands at X - 2, Y - 4.
            // After 169 objects the places repeat, and objects share cells.
            entity.Set(new Position(middle.X - 6 + i % 13, middle.Y - 6 + i / 13 % 13));
            entity.Set(new Serializable("Obstacles"));
            if (!entity.Has<Obstacle>())
                entity.Set(new Level(1));
            // Every tenth object gets a timer. As i may start above zero, that can leave fewer
            // than 300, which the loop below makes up from obstacles.
            if (i % (Objects / Timers) == 0)
                entity.Set(new Timer(100_000));
            field.AddEntity(entity);
        }
        while (world.Group<Timer>().GetCount() is var count && count < Timers)
            foreach (var entity in world.Group<Obstacle, Without<Timer>>().Enumerate())
            {
                entity.Set(new Timer(100_000));
                if (++count >= Timers)
                    break;
            }
    }

    public static void Step() => Stage.Step(1 / 60.0);

    public void Dispose()
    {
        Stage.Reset();
        Directory.Delete(_folder, recursive: true);
    }
}
