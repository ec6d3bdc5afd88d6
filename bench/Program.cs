using Bench;
using BenchmarkDotNet.Running;

var withWindow = args is [_, "window"];
switch (args)
{
    case ["start"]: StartProbe.RunAll(); break;
    case ["start-once"]: StartProbe.RunOnce(); break;
    case ["frames", ..]: FrameProbe.Run(withWindow); break;
    case ["dialogs", ..]: DialogProbe.Run(withWindow); break;
    case ["voyages", ..]: VoyageProbe.Run(withWindow); break;
    case ["tour", ..]: TourProbe.Run(withWindow); break;
    case ["sprites"]: DrawingProbe.Run(); break;
    case ["view", .. var picture]: ViewProbe.Run(picture.FirstOrDefault()); break;
    default: BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args); break;
}
