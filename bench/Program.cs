/*
 * The first word of the command line picks one probe or benchmark to run in this process. The
 * "-once" commands are the child halves of start, return and rota, whose RunAll launches them
 * through Child.Run and reads the figures they print.
 */
using Bench;
using BenchmarkDotNet.Running;

// True for exactly two words, as in "frames window"; with a third word no window is opened.
var withWindow = args is [_, "window"];
switch (args)
{
    case ["start", ..]: StartProbe.RunAll(); break;
    case ["start-once", var folder]: StartProbe.RunOnce(folder); break;
    case ["return", ..]: ReturnProbe.RunAll(); break;
    case ["return-once"]: ReturnProbe.RunOnce(); break;
    case ["rota", ..]: RotaProbe.RunAll(); break;
    case ["rota-once", var kept]: RotaProbe.RunOnce(int.Parse(kept)); break;
    case ["chat", ..]: ChatProbe.Run(); break;
    case ["frames", ..]: FrameProbe.Run(withWindow); break;
    case ["dialogs", ..]: DialogProbe.Run(withWindow); break;
    case ["voyages", ..]: VoyageProbe.Run(withWindow); break;
    case ["tour", ..]: TourProbe.Run(withWindow); break;
    case ["saving", ..]: SaveProbe.Run(); break;
    case ["sprites", ..]: DrawingProbe.Run(); break;
    // The word "window" must not be taken for the path of a picture to save.
    case ["view", .. var picture]: ViewProbe.Run(withWindow ? null : picture.FirstOrDefault()); break;
    case ["interface", ..]: Benchmarks.Run(typeof(GuiBench)); break;
    case ["ways", ..]: Benchmarks.Run(typeof(FieldBench)); break;
    case ["text", ..]: Benchmarks.Run(typeof(FlowSaveWriting), typeof(FlowSaveReading)); break;
    case ["entities", ..]: Benchmarks.Run(typeof(FlowWalking), typeof(FlowAsking), typeof(FlowChanging)); break;
    default: BenchmarkSwitcher.FromAssembly(typeof(Limit).Assembly).Run(args); break;
}
