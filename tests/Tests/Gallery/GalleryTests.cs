/*
 * Checks the gallery's screens for flaws of layout and text, and the gallery itself for gaps. The
 * tests share one GalleryVisit, which opens a case and returns its subject; they then set the size
 * of the screen, let it settle and look at the result. FlawsOf joins the checks of ScreenCheck and
 * serves GalleryPictures too. GalleryOrder sorts the tests by Cases, so the order of that query
 * decides which cases follow each other.
 */
using System.Xml.Linq;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Tests;

/// <summary>Opens every case of the gallery without a window, in each language and each shape of the window.</summary>
[TestCaseOrderer("Tests." + nameof(GalleryOrder), "Tests")]
public sealed class GalleryTests(GalleryVisit visit) : IClassFixture<GalleryVisit>
{
    /// <summary>
    /// The root element of a bubble's template is named like its class, which lets FlawsOf
    /// recognise bubbles by type name.
    /// </summary>
    static readonly Lazy<HashSet<string>> _bubbles = new(() => [.. TemplatesIn("Bubbles").Select(template => template.Root)]);

    /// <summary>
    /// Language is the outer loop, so all cases of one language come before the next language.
    /// </summary>
    public static IEnumerable<object[]> Cases =>
        from language in GalleryVisit.Languages
        from item in GalleryCase.All
        select new object[] { item.Name, language };

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_screen_has_no_flaw(string name, string language)
    {
        var item = GalleryCase.All.Single(item => item.Name == name);
        var subject = visit.Open(item, language);
        var findings = new List<string>();
        // The subject is opened once and goes through the shapes one after the other.
        foreach (var (shape, width, height) in GalleryVisit.Shapes)
        {
            Screen.SetSize(width, height);
            visit.Settle();
            findings.AddRange(FlawsOf(item, subject).Select(finding => $"{shape}: {finding}"));
        }
        // Comes after the shapes because it clicks on the dialog and may close it. Errors are
        // collected later still, so those caused by the clicks count.
        if (subject is WindowBehaviour dialog)
            findings.AddRange(ScreenCheck.TouchesLostBy(dialog));
        findings.AddRange(visit.Errors);
        Assert.True(findings.Count == 0, string.Join('\n', findings));
    }

    [Theory]
    [InlineData("Calendar.SecondWeek", "_content")]
    [InlineData("Chores.Morning", "_scaleTransform")]
    public void A_dialog_that_grows_in_a_narrow_window_shrinks_again_when_that_is_widened(string name, string part)
    {
        var content = visit.Open(GalleryCase.All.Single(item => item.Name == name), "en").Object.Children.ToArray().Single(child => child.Name == part);
        var scale = content.LocalScale.X;
        Screen.SetSize(1440, 1080);
        visit.Settle();
        Assert.True(content.LocalScale.X > scale);
        Screen.SetSize(1920, 1080);
        visit.Settle();
        // Compared without tolerance: the scale has to return to exactly the value it had after
        // opening.
        Assert.Equal(scale, content.LocalScale.X);
    }

    [Fact]
    public void Every_dialog_and_bubble_has_a_case()
    {
        var types = typeof(Game).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(WindowBehaviour))).Select(type => type.Name).ToHashSet();
        // Cases are counted against templates by class: a dialog with three templates and two
        // cases is reported with all three files. Roots in Dialogs that are no window are left
        // out.
        var missing = TemplatesIn("Dialogs").Where(template => types.Contains(template.Root)).Concat(TemplatesIn("Bubbles"))
            .GroupBy(template => template.Root, template => template.File)
            .Where(files => GalleryCase.All.Count(item => item.Subject.Name == files.Key) < files.Count())
            .Select(files => $"{files.Key} needs a case in tests/Scenes/Gallery for each of: {string.Join(", ", files)}")
            .ToList();
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    /// <summary>
    /// What is a screen of its own below the subject is not searched. While the teacher speaks, she
    /// must not hide the subject or, if she is the subject, what the lesson shows. A finding is
    /// dropped if it contains one of the case's intended texts.
    /// </summary>
    internal static IEnumerable<string> FlawsOf(GalleryCase item, Behaviour subject) =>
        ScreenCheck.Run(subject.Object, part => part is WindowBehaviour or ConfirmGui || _bubbles.Value.Contains(part.GetType().Name))
            .Concat(Game.Gui is { Teacher: { IsSpeaking: true } teacher } ? ScreenCheck.HiddenBy(teacher, subject == teacher ? GamePlayer.ShownByLesson : [subject.Object]) : [])
            .Where(finding => !item.Intended.Any(finding.Contains));

    static IEnumerable<(string File, string Root)> TemplatesIn(string folder) =>
        Directory.EnumerateFiles(ContentFolder.PathOf("templates/" + folder), "*.xml", SearchOption.AllDirectories)
            .Select(file => (Path.GetRelativePath(ContentFolder.Path, file), XDocument.Load(file).Root!.Name.LocalName));
}

/// <summary>Keeps the gallery's own order, in which cases that can share a game follow each other.</summary>
public sealed class GalleryOrder : ITestCaseOrderer
{
    public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> tests) where T : ITestCase
    {
        var rows = GalleryTests.Cases.ToList();
        // Tests whose arguments are no row of Cases, such as the fact without any, get -1 and run
        // first.
        return tests.OrderBy(test => rows.FindIndex(row => row.SequenceEqual(test.TestMethodArguments ?? [])));
    }
}
