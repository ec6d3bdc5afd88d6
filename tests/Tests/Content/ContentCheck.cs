using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>
/// Reads everything in the content and names whatever leads nowhere, with file and line. What a value must lead to follows
/// from the type of its field and from <see cref="KeyAttribute"/>, so new fields are checked as soon as they exist.
/// The reading is done by every <see cref="ContentPass"/> there is, in no special order.
/// </summary>
sealed class ContentCheck
{
    readonly SortedSet<string> _problems = new(StringComparer.Ordinal);
    readonly List<(Func<bool> Holds, ContentProblem Otherwise)> _expected = [];

    ContentCheck(string? sources) => Sources = sources;

    /// <summary>The folder of the code that asks for the content; null where the content isn't the game's.</summary>
    public string? Sources { get; }

    /// <summary>The kinds of design data, from a manager that is made before there are files: broken ones would stop it.</summary>
    public IReadOnlyDictionary<string, Type> Categories { get; } = new BalanceManager(false, false, AbGroupType.A, withGlobalContainer: false).Categories;

    /// <summary>Keys that have to lead somewhere once all passes have run.</summary>
    public List<KeyUse> Uses { get; } = [];

    // What the passes have found to exist.
    public Dictionary<Guid, string> Guids { get; } = [];
    public HashSet<string> Ids { get; } = new(StringComparer.OrdinalIgnoreCase);
    public HashSet<string> Records { get; } = new(StringComparer.OrdinalIgnoreCase);
    public HashSet<string> Resources { get; } = [];

    /// <summary>One line for each problem.</summary>
    public static IReadOnlyCollection<string> Run(string? sources = null)
    {
        Assets.Close();
        var check = new ContentCheck(sources);
        ContentProblem.Found += check.Report;
        KeyUse.Read += check.Uses.Add;
        try
        {
            Assets.Open();
            foreach (var type in typeof(ContentPass).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ContentPass))))
            {
                var pass = (ContentPass)Activator.CreateInstance(type)!;
                pass.Check = check;
                pass.Run();
            }
            for (var i = 0; i < check.Uses.Count; i++)
                check.CheckKey(check.Uses[i]);
            foreach (var (_, problem) in check._expected.Where(expected => !expected.Holds()))
                check.Report(problem);
        }
        finally
        {
            ContentProblem.Found -= check.Report;
            KeyUse.Read -= check.Uses.Add;
        }
        return check._problems;
    }

    /// <summary>For what another pass may still find: it is asked once all have run.</summary>
    public void Expect(Func<bool> holds, string file, JToken at, string otherwise) =>
        _expected.Add((holds, new ContentProblem(file, ((IJsonLineInfo)at).LineNumber, otherwise)));

    public void Report(string file, int line, string text) => Report(new ContentProblem(file, line, text));

    void Report(ContentProblem problem)
    {
        // The build writes these out, one for each picture of each lap.
        if (problem.File.StartsWith(ContentFolder.PathOf("settings/Puzzles/"), StringComparison.Ordinal))
            problem = new ContentProblem(ContentFolder.PathOf("rota/jigsaws.json"), 1, problem.Text);
        var (name, folder) = Sources != null && problem.File.StartsWith(Sources, StringComparison.Ordinal) ? ("src", Sources) : ("content", ContentFolder.Path);
        _problems.Add($"{name}/{Path.GetRelativePath(folder, problem.File)}({problem.Line}): {problem.Text}");
    }

    void CheckKey(KeyUse use)
    {
        var leads = use.Kind switch
        {
            KeyKind.Text => Texts.Has(use.Key),
            KeyKind.Sprite => Sprites.Find(use.Key) != null,
            KeyKind.Template => Assets.Load<SceneObject>(use.Key.EndsWith(".prefab") ? use.Key : use.Key + ".prefab") != null,
            KeyKind.Data => Assets.Has(use.Key + ".asset"),
            KeyKind.Sound => SoundFile.Exists(use.Key) || Assets.Has($"Sounds/{use.Key}.asset"),
            KeyKind.Id => Ids.Contains(use.Key),
            KeyKind.Record => Records.Contains(use.Key),
            _ => false,
        };
        if (!leads)
            Report(use.File, use.Line, $"There is no {use.Kind.ToString().ToLowerInvariant()} \"{use.Key}\".");
    }
}
