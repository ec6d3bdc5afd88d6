/*
 * Kills a separate saving process at random moments and checks that both worlds can still be
 * recovered, undamaged and at the same version. Eight players do this side by side, each in a
 * folder of its own and each going on from the version recovered last, while a semaphore guards
 * the shared data folder during the check.
 */
namespace Tests;

public sealed class KilledSaveTests : StageTest
{
    const int Players = 8;
    const int KillsEach = 13;

    /// <summary>The data folder is the process's, so the players look at theirs in turns.</summary>
    readonly SemaphoreSlim _turn = new(1);

    [Fact]
    public async Task Whenever_the_program_is_killed_the_last_save_is_there_or_the_one_before_it()
    {
        // Read before the players start, because each of them redirects the data folder.
        var folder = DataFolder.Path;
        await Task.WhenAll(Enumerable.Range(1, Players).Select(player => Task.Run(() => Play(Path.Combine(folder, $"player{player}"), new Random(player)))));
        Assert.Empty(Errors);
    }

    async Task Play(string folder, Random random)
    {
        var known = 0L;
        for (var kill = 0; kill < KillsEach; kill++)
        {
            using var process = new SavingProcess(folder, known + 1);
            var done = await process.KillAfter(random.NextDouble() * 30);
            await _turn.WaitAsync();
            try
            {
                DataFolder.Open(folder);
                SaveFiles.Recover();
                known = Read(Game.HomeIslandName);
                // A kill can fall between a finished save and its report: after a reported 41,
                // both 41 and 42 are right.
                Assert.InRange(known, done, done + 1);
                Assert.Equal(known, Read(SavingProcess.Island));
            }
            finally
            {
                // Released even when an assertion fails, or the other players would wait forever.
                _turn.Release();
            }
        }
    }

    static long Read(string world)
    {
        using var save = SaveFiles.Open(world, out var damaged);
        Assert.Empty(damaged);
        return save!.Data.GetProperty("IncrementalVersion").GetInt64();
    }
}
