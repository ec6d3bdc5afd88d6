/*
 * Tests GalleryVisit itself: when it keeps a game for the next case, when it starts from a clean
 * one, and what it reports as an error.
 */
namespace Tests;

public sealed class GalleryVisitTests : IDisposable
{
    static readonly GalleryCase _harmless = GalleryCase.All.Single(item => item.Name == "Settings.Options");

    readonly GalleryVisit _visit = new();

    [Fact]
    public void Cases_share_a_game_until_one_leaves_a_trace()
    {
        _visit.Open(_harmless, "de");
        var world = Game.HomeWorld;
        // Adding to the delegate runs the usual opening first and then changes the wood, so this
        // case leaves a trace for the next one.
        _visit.Open(_harmless with { Open = _harmless.Open + (_ => States.Owning("wood", 77).Apply()) }, "de");
        Assert.Same(world, Game.HomeWorld);
        Assert.Equal("de", Texts.Language);

        _visit.Open(_harmless, "de");
        Assert.NotEqual(77, Resource.GetValue(Game.Settings.Resources.Wood));
    }

    [Fact]
    public void A_missing_text_and_a_dialog_that_stays_away_are_noticed()
    {
        _visit.Open(_harmless with { Open = _harmless.Open + (_ => Strings.Get("gui/no_such_text")) }, "en");
        Assert.Contains("gui/no_such_text", Assert.Single(_visit.Errors));
        // Here the opening is replaced, not extended, so no dialog appears.
        Assert.Throws<InvalidOperationException>(() => _visit.Open(_harmless with { Open = _ => { } }, "en"));
    }

    public void Dispose() => _visit.Dispose();
}
