/*
 * Runs the build steps in a fixed order, holding a lock in the cache folder until the program
 * ends. The three steps run through Follow share the texts in made, which Mirror then writes into
 * the target; the later builders share one report. Exit code 2 means a wrong number of arguments,
 * 1 a failed step in Follow, and 0 a run that reached its end, even with warnings.
 */
using System.Diagnostics;
using ContentBuilder;

// Turns the sources in content/ into what the game reads at run time.
if (args.Length != 3)
{
    Console.Error.WriteLine("ContentBuilder <content folder> <target folder> <cache folder>");
    return 2;
}

var (source, target, cache) = (args[0], args[1], args[2]);
var watch = Stopwatch.StartNew();
var report = new Report(source, target);

Directory.CreateDirectory(target);
Directory.CreateDirectory(cache);
using var turn = BuildLock.Wait(Path.Combine(cache, "lock"));

Dictionary<string, string> made = [];
// The first step replaces the dictionary, so it must precede those that add to it. A failure skips
// the remaining steps and leaves before Mirror changes the target.
if (!Follow("copies.json", () => made = new IslandCopies(source).Make()) || !Follow("rota.json", () => RotaBuilder.Build(source, made))
    || !Follow("jigsaws.json", () => JigsawBuilder.Build(source, made)))
    return 1;
PlainFiles.Mirror(source, target, made, "art", "sounds", "rota");
new AtlasBuilder(Path.Combine(source, "art"), Path.Combine(target, "atlases"), new PageCache(cache), report).Build();
ProgramIcon.Build(Path.Combine(source, "art", "gui", "app_icon.svg"), Path.Combine(cache, "app_icon.ico"), report);
new IslandBuilder(Path.Combine(source, "islands"), Path.Combine(source, "art", "ground"), Path.Combine(target, "grounds"), report).Build();
// Takes the islands from the target, so Mirror must have run.
new MapBuilder(Path.Combine(target, "islands"), Path.Combine(source, "settings"), target, report).Build();
new SoundBuilder(Path.Combine(source, "sounds"), Path.Combine(target, "sounds"), report).Build();
new FontBuilder(Path.Combine(AppContext.BaseDirectory, "fonts"), Path.Combine(target, "fonts"), report).Build();

Console.WriteLine($"Content: {report.Describe()} in {watch.ElapsedMilliseconds} ms");
return 0;

// A game without its seasons, contests or jigsaws would look whole, so a mistake in the rota ends the build.
bool Follow(string name, Action build)
{
    try
    {
        build();
        return true;
    }
    catch (Exception exception)
    {
        report.Broken(Path.Combine(source, "rota", name), exception);
        return false;
    }
}
