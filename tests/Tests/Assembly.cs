using System.Runtime.CompilerServices;

// Worlds, settings and the stage's clock are shared by the whole process, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestFramework("Tests." + nameof(Tests.SharedRun), "Tests")]
[assembly: TestCollectionOrderer("Tests." + nameof(Tests.LongTestsFirst), "Tests")]

namespace Tests;

static class TestProcess
{
    /// <summary>Thousands of games start in this process, all from the same files.</summary>
    [ModuleInitializer]
    internal static void Prepare() => ContentMemory.SwitchOn();
}
