/*
 * Opens the shop and the storage ten times each in a running late game and times the thirty frames
 * that follow each opening. Run measures an empty action first, so that each result is told beside
 * the cost of frames without a dialog. Measure keeps the dearest frame of each opening, sets the
 * first opening apart and takes the median of the other nine.
 */
using TestScenes;
using VazuZududuv;
using Window = Engine.Window;

namespace Bench;

/// <summary>The dearest frame, up to the drawing, while a large dialog opens: the first time in a run, and later.</summary>
static class DialogProbe
{
    const int Length = 30;
    const int Openings = 9;

    public static void Run(bool withWindow)
    {
        if (withWindow)
            Frames.OpenWindow();
        using var player = LateGame.Start();
        player.Server!.IsWaitedFor = false;
        var floor = Measure(player, "floor, no dialog", static () => { });
        Judge("shop", Game.FieldView!.Gui!.OnBuildClick);
        Judge("storage", static () => Game.FieldView.Gui!.OnStorageClick(hintForUpgrade: false));
        Frames.PrintErrors(player);

        void Judge(string name, Action open)
        {
            var (first, later) = Measure(player, name, open);
            Limit.Tell($"the dearest frame while the {name} first opens", first, 30, "ms", floor.First);
            Limit.Tell($"the dearest frame while the {name} opens again", later, 8, "ms", floor.Later);
        }
    }

    static (double First, double Later) Measure(GamePlayer player, string name, Action open)
    {
        // Combined delegates run in the order they were added: the frame, the collection, the
        // pause.
        Action frame = player.Frame;
        frame += Frames.Collect;

        // Other threads get their time between the frames, as in play.
        frame += static () => Thread.Sleep(8);
        var dearest = new List<double>();
        for (var i = 0; i <= Openings; i++)
        {
            // The opening counts into frame 0. On Linux the pause adds nothing, since Cpu.Time
            // counts there only the work of this thread.
            dearest.Add(Enumerable.Range(0, Length).Max(number => Cpu.Time(number == 0 ? open + frame : frame)));
            if (Window.IsOpen)
                Window.Show();
            Game.Gui!.WindowManager.CloseAll();
            player.Wait(1);
        }
        var later = dearest[1..];
        Console.WriteLine($"{name}: {dearest[0]:0.0} ms the first time, then {later.Median():0.0} ms ({later.Min():0.0} to {later.Max():0.0})");
        return (dearest[0], later.Median());
    }
}
