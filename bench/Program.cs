using Bench;
using BenchmarkDotNet.Running;

switch (args)
{
    case ["start"]: StartProbe.RunAll(); break;
    case ["start-once"]: StartProbe.RunOnce(); break;
    case ["dialogs"]: DialogProbe.Run(); break;
    case ["view", .. var picture]: ViewProbe.Run(picture.FirstOrDefault()); break;
    default: BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args); break;
}
