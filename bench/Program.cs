using Bench;
using BenchmarkDotNet.Running;

switch (args)
{
    case ["start"]: StartProbe.RunAll(); break;
    case ["start-once"]: StartProbe.RunOnce(); break;
    default: BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args); break;
}
