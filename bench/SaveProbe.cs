using Engine;
using VazuZududuv;

namespace Bench;

/// <summary>What a save takes from the frame in which it happens. The floor is a frame without one. Another thread writes the files.</summary>
static class SaveProbe
{
    const int Saves = 41;

    public static void Run()
    {
        using (var player = LateGame.Start())
        {
            Judge("level 40", player.Frame);
            Limit.Tell("  its upload", Measure(player.WaitForServer, static () => Game.UploadSave(force: true)), 15, "ms");
            Limit.Tell("  its file", new FileInfo(DataFolder.PathOf("save.json")).Length / 1e3, 200, "KB");
            Frames.PrintErrors(player);
        }
        using var island = new BusyIsland();
        island.Start();
        Judge("3,000 objects", BusyIsland.Step);
    }

    static void Judge(string name, Action frame)
    {
        var time = Measure(WaitAndAsk, BusyIsland.Step);
        Limit.Tell($"a frame with a save: {name}", time, 15, "ms", Measure(frame, BusyIsland.Step));

        // Saves that are only asked for keep a second's distance.
        void WaitAndAsk()
        {
            for (var i = 0; i < 70; i++)
                frame();
            Game.Save();
        }
    }

    /// <summary>Each time the last save is on the disk, and the player has done something since.</summary>
    static double Measure(Action before, Action work) => Enumerable.Range(0, Saves).Select(_ =>
    {
        Game.SaveForce();
        before();
        foreach (var (entity, position) in Game.HomeWorld.Group().Enumerate<Position>().Take(100).ToList())
            entity.Set(position);
        return Cpu.Time(work);
    }).Median();
}
