/*
 * Climbs from the running tests' folder to the nearest one that holds Directory.Build.props, and
 * resolves names against it; without one it throws.
 */
namespace Tests;

/// <summary>The sources that the tests were built from.</summary>
static class Repository
{
    static readonly string _root = FindRoot(AppContext.BaseDirectory);

    public static string PathOf(string name) => Path.Combine(_root, name);

    static string FindRoot(string folder) =>
        File.Exists(Path.Combine(folder, "Directory.Build.props")) ? folder
        : FindRoot(Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("The tests don't lie in the repository."));
}
