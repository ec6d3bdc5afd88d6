/*
 * Tests how lesson files are loaded and checked, with small lessons built by Lesson. One test
 * loads three of them through TutorialService, the other runs the whole content check on a single
 * one.
 */
namespace Tests;

public sealed class LessonFileTests : StageTest
{
    const string Wait = """{ "WaitAction": { "time": 1 } }""";

    public LessonFileTests() => World.Register(ComponentRegistry.Table);

    /// <summary>
    /// Only doubled braces are filled in, so single ones stay JSON. The number becomes the first
    /// group of the guid: 2 gives one that begins with 00000002.
    /// </summary>
    static (string, string) Lesson(string name, int guid, string steps) =>
        ($"settings/Tutorials/save/{name}.json", $$"""{ "type": "TutorialSettings", "guid": "{{new Guid(guid, 0, 0, new byte[8])}}", "islandName": "save", "actions": [{{steps}}] }""");

    [Theory]
    [InlineData(1, Wait)]
    [InlineData(2, "")]
    [InlineData(2, Wait + """, { "DanceAction": {} }""")]
    [InlineData(2, """{ "ClickAction": { "window": "NoSuchDialog" } }""")]
    public void A_broken_or_doubled_lesson_is_named_and_keeps_its_place(int guid, string steps)
    {
        GiveContent(Lesson("1_first", 1, Wait), Lesson("2_bad", guid, steps), Lesson("10_last", 3, Wait));
        using var log = new LogRecorder();
        // The order matters as well: sorted as text, "10_last" would come before "2_bad" and the
        // result would be true, true, false.
        Assert.Equal([true, false, true], TutorialService.Load().Select(lesson => lesson.Enabled));
        Assert.Contains(log.Errors, error => error.Contains("2_bad.asset is broken"));
    }

    [Theory]
    [InlineData("""{ "SelectObjectByTagAction": { "tag": "no_such_thistle" } }""", "target")]
    [InlineData("""{ "UIClickAction": { "buttonName": "shpo" } }""", "target")]
    [InlineData("""{ "UISelectAction": { "uiName": "needs", "window": "UpgradeWindow" } }""", "target")]
    [InlineData("""{ "StartQuestAction": { "quest": "22222222-2222-2222-2222-222222222222" } }""", "22222222")]
    public void What_a_lesson_points_at_has_to_exist(string step, string words)
    {
        // IslandStock lists the balance folder, which has to exist, so an empty file is put there.
        GiveContent(Lesson("1_first", 1, step), ("balance/decor.json", "{}"));
        Assert.Contains(ContentCheck.Run(), problem => problem.Contains("1_first.json(1)") && problem.Contains(words));
    }
}
