/*
 * Tests the content check from both sides: the real content must come out without a problem, and
 * small contents with one planted mistake must have it named at the right file and line. The
 * planted cases write their files through GiveContent and then run the whole check on them, so all
 * passes take part. Keys in code are covered in the same way, with a source folder handed to the
 * check.
 */
namespace Tests;

public sealed class ContentTests : StageTest
{
    /// <summary>
    /// The guid of the one resource in the small contents. Zinc gets another, so that the guid
    /// beginning with 22222222 belongs to nothing.
    /// </summary>
    const string Wood = "11111111-1111-1111-1111-111111111111";

    public ContentTests()
    {
        // xUnit makes a new instance for each case, so this runs before every one of them.
        World.Register(ComponentRegistry.Table);
    }

    [Fact]
    public void Everything_in_the_content_leads_somewhere()
    {
        // With a source folder the keys written in the code are checked too; without one CodePass
        // returns at once.
        var problems = ContentCheck.Run(Repository.PathOf("src"));
        Assert.True(problems.Count == 0, string.Join("\n", problems));
    }

    /// <summary>
    /// The line breaks inside a text decide the expected line. A flaw of a whole record is named
    /// where its opening brace stands, which is why several cases expect 1.
    /// </summary>
    [Theory]
    [InlineData("settings/Resources/zinc.json", "\n\"NotMovable\"", 2, "takes no NotMovable")]
    [InlineData("settings/Resources/zinc.json", "\n\"NotMoveable\"", 2, "NotMoveable")]
    [InlineData("settings/Resources/zinc.json", "\n{ \"GuiImageLazyLoad\": \"icons/wod\" }", 2, "no sprite \"icons/wod\"")]
    [InlineData("settings/Resources/zinc.json", "\n{ \"ID\": \"wood\" }", 2, "two objects with the id \"wood\"")]
    [InlineData("settings/Resources/zinc.json", "\n{ \"ID\": \"clay\" }", 2, "no text \"resources/clay\"")]
    [InlineData("balance/decor.json", "\"Cost\":\n{ \"wod\": 3 }", 2, "no resource \"wod\"")]
    [InlineData("balance/decor.json", "\"Cots\": { \"wood\": 3 }", 1, "has no \"Cots\"")]
    [InlineData("balance/decor.json", "\n\"CountsOnLevel\": { \"3\": \"many\" }", 2, "many")]
    [InlineData("balance/decor.json", "\n\"AssetGuid\": \"22222222-2222-2222-2222-222222222222\"", 2, "22222222")]
    [InlineData("balance/islands.json", "\n\n\"RequiredIsland\": \"atlantis\"", 3, "no id \"atlantis\"")]
    [InlineData("balance/roulette.json", "\"RemoveCost\": 0, \"PointInSectors\": [5]", 1, "points to reach")]
    [InlineData("balance/resources.json", "\"Price\": 0", 1, "more than 0")]
    [InlineData("balance/resources.json", "\"Category\": \"Capacity\"", 1, "above 0")]
    [InlineData("balance/dailyQuests.json", "\"Chests\": [{ \"RequiredPoints\": 0 }]", 1, "last chest")]
    [InlineData("balance/pandora.json", "\"Chests\": [{ \"Rewards\": [] }]", 1, "a reward")]
    [InlineData("balance/offers.json", "\n\"Name\": \"nuts\"", 1, "no text \"offers/nuts_descr\"")]
    [InlineData("balance/offers.json", "\"InAppId\": \"nuts\" }, {\n\"InAppId\": \"nuts\"", 2, "sold as \"nuts\"")]
    [InlineData("balance/decors.json", "", 1, "no design data called \"Decors\"")]
    [InlineData("templates/Hold.xml", "<Group>\n<HoldGui><Image name=\"rnig\" /></HoldGui></Group>", 2, "Nothing fills \"_topPart\"")]
    [InlineData("texts/de.txt", "resources/wood = {count} Holz", 1, "other words")]
    public void A_mistake_is_named_with_its_file_and_line(string file, string text, int line, string words)
    {
        // The category is the file's name with a capital: balance/dailyQuests.json gives
        // DailyQuests. For decors.json this yields Decors, which no category is called, and that
        // is the mistake of that case.
        var category = char.ToUpperInvariant(file[file.IndexOf('/') + 1]) + Path.GetFileNameWithoutExtension(file)[1..];
        // A settings text lands among the components, a balance text inside the braces of a single
        // record, anything else is the whole file. The second offer case closes that record and
        // opens another, so two offers share an InAppId.
        GiveContent(
            ("settings/Resources/wood.json", $$"""{ "type": "ResourceSettings", "guid": "{{Wood}}", "components": [{ "ID": "wood" }] }"""),
            ("texts/en.txt", "resources/wood = Wood\nresources/wood_descr = It was a tree."),
            (file, file.StartsWith("settings") ? $$"""{ "type": "ResourceSettings", "guid": "33333333-3333-3333-3333-333333333333", "components": [{{text}}] }"""
                : file.StartsWith("balance") ? $$"""{ "{{category}}": [{ {{text}} }] }"""
                : text));

        // So small a content may have other problems as well; one has to match in place and words.
        Assert.Contains(ContentCheck.Run(), problem => problem.StartsWith($"content/{file}({line})") && problem.Contains(words));
    }

    [Fact]
    public void A_mistake_in_a_style_is_named_in_the_style()
    {
        GiveContent(("styles/looks.xml", "<Styles>\n<Style name=\"sign\" ancor=\"top\" /></Styles>"), ("templates/Sign.xml", "<Group style=\"sign\" />"));
        Assert.Contains(ContentCheck.Run(), problem => problem.StartsWith("content/styles/looks.xml(2)"));
    }

    [Theory]
    [InlineData("""Show("resources/wod");""", true)]
    [InlineData("""Strings.Get("recources/wood");""", true)]
    [InlineData("""Show($"resources/clay_{kind}");""", true)]
    [InlineData("""Show("resources/wood", "resources/" + id, $"resources/wo{rest}", "text/plain");""", false)]
    [InlineData("""// Such as "resources/wod".""", false)]
    public void A_key_in_the_code_has_to_exist(string code, bool isWrong)
    {
        GiveContent(("texts/en.txt", "resources/wood = Wood"), ("code/Shop.cs", "\n" + code));
        Assert.Equal(isWrong, ContentCheck.Run(ContentFolder.PathOf("code")).Any(problem => problem.StartsWith("src/Shop.cs(2)")));
    }

    [Fact]
    public void Two_types_of_one_name_are_noticed() => Assert.Contains((typeof(HoldGui), typeof(Twins.HoldGui)), ContentTypes.Namesakes);

    /// <summary>
    /// Nesting allows a second class with the same short name in this assembly.
    /// </summary>
    static class Twins
    {
        public sealed class HoldGui : Behaviour;
    }
}
