/*
 * Builds a small canvas from a line of markup, lets ScreenCheck.Run look it over and compares the
 * findings with what the row expects. Assets, texts and a camera are set up before the markup is
 * parsed, and two frames run before the check. A row carries either a fragment of the expected
 * message or null, which demands silence. Rows that differ in one attribute, such as minFontSize
 * 20 and 6, mark where a finding begins.
 */
namespace Tests;

/// <summary>Each check of the gallery finds its flaw, and leaves alone what only resembles it.</summary>
public sealed class ScreenCheckTests : StageTest
{
    /// <summary>
    /// Fills its parent, so that a group around it has something to show. It has a colour and no
    /// sprite, and the rows that expect null with it rely on such an image passing the check.
    /// </summary>
    const string Tile = """<Image color="#804020" anchor="stretch" />""";

    /// <summary>
    /// Two labels 300 wide and 100 apart share 200 units of their boxes and still pass, so the
    /// boxes alone don't decide for labels. Two buttons 200 wide and 150 apart share only 50 and
    /// are reported.
    /// </summary>
    [Theory]
    [InlineData("""<Label text="one two three four five six seven" size="120 30" minFontSize="20" />""", "doesn't fit")]
    [InlineData("""<Label text="one two three four five six seven" size="120 30" minFontSize="6" />""", null)]
    [InlineData("""<Label text="one two three four" size="120 30" wordWrap="false" />""", "doesn't fit")]
    [InlineData("""<Label text="Leuchtturmwärter" size="120 300" />""", "breaks a word")]
    [InlineData("""<Label text="one" size="300 40" /><Label text="two" size="300 40" position="20 5" />""", "overlaps")]
    [InlineData("""<Label text="one" size="300 40" /><Label text="two" size="300 40" position="100 0" />""", null)]
    [InlineData("""<Button size="200 80" /><Button size="200 80" position="150 0" />""", "overlaps")]
    [InlineData("""<Button size="200 80" /><Button size="200 80" />""", "overlaps")]
    [InlineData("""<Label text="one" size="100 40" /><Button size="600 400" />""", "overlaps")]
    [InlineData("""<Button size="600 400" /><Button size="200 80"><Label text="one" anchor="stretch" /></Button>""", null)]
    [InlineData($"""<Group size="200 80" position="900 0">{Tile}</Group>""", "beyond the window")]
    [InlineData($"""<RectMask size="400 400"><Group size="200 3000">{Tile}</Group></RectMask>""", null)]
    [InlineData($"""<Group size="9000 9000">{Tile}</Group>""", null)]
    [InlineData("""<Label text="3 resources/wood" size="600 40" />""", "shows the key resources/wood")]
    [InlineData("""<Label text="wood and/or clay, 3/10" size="600 40" />""", null)]
    [InlineData("""<Label text="Hello, {name}!" size="600 40" />""", "leaves {name} unfilled")]
    [InlineData("""<HorizontalLayout size="180 80"><Button size="200 80" /></HorizontalLayout>""", "sticks out of its row")]
    [InlineData("""<HorizontalLayout size="180 80" fitWidth="true"><Button size="200 80"><Has.LayoutElement preferred="200 80" /></Button></HorizontalLayout>""", null)]
    [InlineData("""<Image size="80 80" />""", "has no picture")]
    [InlineData("""<Image size="80 80" color="#808080" keepAspect="true" />""", "has no picture")]
    [InlineData("""<Image name="lost" size="80 80" color="#808080" sprite="gui/gift" />""", "has no picture")]
    [InlineData("""<CanvasGroup alpha="0" size="80 80"><Image size="80 80" /></CanvasGroup>""", "Nothing of it")]
    public void A_flaw_is_found(string template, string? flaw)
    {
        Assets.Open();
        Texts.Open();
        new SceneObject("Camera").Add<Camera>();
        var canvas = SceneObject.Copy(TemplateReader.Parse($"<Canvas><Has.CanvasScaler />{template}</Canvas>", "test"));
        // Only one row names an image "lost"; its good sprite is swapped for the result of a
        // failed search. The other rows find no such child and skip this.
        canvas.FindChild("lost")?.Get<Image>()!.Sprite = Sprites.Find("gui/misspelt");
        Frames(2);

        var findings = ScreenCheck.Run(canvas);
        Assert.Empty(Errors);
        // Assert.Single fails on two findings as it does on none, so a template must hold one flaw
        // that is reported once.
        if (flaw == null)
            Assert.Empty(findings);
        else
            Assert.Contains(flaw, Assert.Single(findings));
    }
}
