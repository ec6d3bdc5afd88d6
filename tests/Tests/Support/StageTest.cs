namespace Tests;

/// <summary>A fresh stage without a window and without what an earlier test left in the game, with a data folder and a content folder of its own.</summary>
public abstract class StageTest : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("kovane-test-").FullName;
    readonly LogRecorder _log = new();

    protected StageTest()
    {
        Stage.Reset();
        VazuZududuv.Game.Forget();
        Dice.Seed(1);
        VazuZududuv.GameContent.Register();
        ContentTypes.Add(GetType().Assembly);
        DataFolder.Open(Path.Combine(_folder, "data"));
    }

    /// <summary>What went wrong since the start of the test.</summary>
    protected List<string> Errors => _log.Errors;

    protected static void Frames(int count, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++)
            Stage.Step(seconds);
    }

    /// <summary>Puts files into the content of this test alone, in place of the game's.</summary>
    protected void GiveContent(params (string Name, string Text)[] files)
    {
        ContentFolder.Use(Path.Combine(_folder, "content"));
        foreach (var (name, text) in files)
        {
            var path = ContentFolder.PathOf(name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        Assets.Open();
    }

    public virtual void Dispose()
    {
        _log.Dispose();
        Stage.Reset();
        ServiceLog.Stop();
        Assets.Close();
        ContentFolder.Use(null);
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
