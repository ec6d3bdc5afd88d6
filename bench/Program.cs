using Bench;
using BenchmarkDotNet.Running;

var withWindow = args is [_, "window"];
switch (args)
{
    case ["start"]: StartProbe.RunAll(); break;
    case ["start-once"]: StartProbe.RunOnce(); break;
    case ["return", ..]: ReturnProbe.RunAll(); break;
    case ["return-once"]: ReturnProbe.RunOnce(); break;
    case ["rota", ..]: RotaProbe.RunAll(); break;
    case ["rota-once", var kept]: RotaProbe.RunOnce(int.Parse(kept)); break;
    case ["chat", ..]: ChatProbe.Run(); break;
    case ["frames", ..]: FrameProbe.Run(withWindow); break;
    case ["dialogs", ..]: DialogProbe.Run(withWindow); break;
    case ["voyages", ..]: VoyageProbe.Run(withWindow); break;
    case ["tour", ..]: TourProbe.Run(withWindow); break;
    case ["sprites"]: DrawingProbe.Run(); break;
    case ["view", .. var picture]: ViewProbe.Run(picture.FirstOrDefault()); break;
    default: BenchmarkSwitcher.FromAssembly(typeof(Limit).Assembly).Run(args); break;
}
