using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Tests;

/// <summary>
/// Lets several processes share one run of the tests (see Directory.Build.targets). All go through the same list of classes,
/// and a class belongs to the one that first makes its file in the folder TEST_CLAIMS. Without that folder a process runs them all.
/// </summary>
public sealed class SharedRun(IMessageSink diagnostics) : XunitTestFramework(diagnostics)
{
    static readonly string? _claims = Environment.GetEnvironmentVariable("TEST_CLAIMS");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName name) => new Executor(name, SourceInformationProvider, DiagnosticMessageSink);

    static bool TryClaim(ITestCollection tests)
    {
        if (_claims == null)
            return true;
        var file = Path.Combine(_claims, tests.DisplayName);
        try
        {
            // Shared, because a lock that is refused would leave the file made and the class to nobody.
            File.Open(file, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(file))
        {
            return false;
        }
    }

    sealed class Executor(AssemblyName name, ISourceInformationProvider sources, IMessageSink diagnostics) : XunitTestFrameworkExecutor(name, sources, diagnostics)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> cases, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            using var runner = new Runner(TestAssembly, cases, DiagnosticMessageSink, results, options);
            await runner.RunAsync();
        }
    }

    sealed class Runner(ITestAssembly assembly, IEnumerable<IXunitTestCase> all, IMessageSink diagnostics, IMessageSink results, ITestFrameworkExecutionOptions options)
        : XunitTestAssemblyRunner(assembly, all, diagnostics, results, options)
    {
        protected override Task<RunSummary> RunTestCollectionAsync(IMessageBus bus, ITestCollection tests, IEnumerable<IXunitTestCase> cases, CancellationTokenSource cancel) =>
            TryClaim(tests) ? base.RunTestCollectionAsync(bus, tests, cases, cancel) : Task.FromResult(new RunSummary());
    }
}

/// <summary>Whole games come first, so that no process begins a long one when the others are done.</summary>
public sealed class LongTestsFirst : ITestCollectionOrderer
{
    static readonly string[] _longest = ["Gallery", "Restless", "FirstHour", "Story"];

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> collections) =>
        collections.Shuffle().OrderBy(tests => _longest.TakeWhile(word => !tests.DisplayName.Contains(word)).Count());
}
