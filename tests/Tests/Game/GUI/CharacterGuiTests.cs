/*
 * Tests the panel in which characters speak. Say queues a phrase under the shared quest, so a
 * second call waits behind the first until a tap or the skip button moves things on.
 */
using System.Numerics;

namespace Tests;

public sealed class CharacterGuiTests : PlayerTest
{
    readonly Entity _quest;

    public CharacterGuiTests()
    {
        _player.StartToIsland();
        _quest = Game.HomeWorld.CreateEntity();
    }

    static CharacterGui Panel => Game.Gui!.Character;

    /// <summary>
    /// Both phrases need a click, so time alone doesn't end them.
    /// </summary>
    void Say(string id, string text)
    {
        Game.Settings.TryGet(id, out Entity speaker);
        Panel.Show(_quest, speaker, text, needClick: true, Orientation.Left, Vector2.Zero, showSkipButton: true);
    }

    [Theory]
    [InlineData("dunya", true)]
    [InlineData("jack", false)]
    public void A_phrase_waits_for_a_tap_and_the_same_speaker_stays(string second, bool stays)
    {
        Say("dunya", "one");
        _player.Wait(1);
        Say(second, "two");
        _player.Wait(1);
        Assert.Contains("one | Dunya", GamePlayer.TextsOf(Panel));

        var portrait = Panel.Object.GetAllInChildren<Image>().Find(image => image.Object.Name == "characterImage")!;
        // Keeps the lowest opacity seen in 90 frames after the tap. The same speaker must stay at
        // 1 all along; a new one makes the portrait fade to 0 and return.
        var faintest = 1f;
        _player.Tap(new Vector2(500, 400));
        for (var i = 0; i < 90; i++, _player.Frame())
            faintest = Math.Min(faintest, portrait.Color.A);
        Assert.Equal((stays ? 1 : 0, 1, false), (faintest, portrait.Color.A, Panel.IsEmpty));
        Assert.Contains("two", GamePlayer.TextsOf(Panel));

        _player.Tap(new Vector2(500, 400));
        _player.Wait(1);
        Assert.True(Panel.IsEmpty && !Panel.Object.Active);
    }

    [Fact]
    public void Skipping_drops_what_else_the_quest_had_to_say()
    {
        Say("dunya", "one");
        _player.Wait(1);
        Say("dunya", "two");
        _player.Answer(Panel, "skipButton");
        _player.Wait(1);
        // The waiting phrase is dropped with the current one, and the panel refuses further
        // dialogs of this quest.
        Assert.True(Panel.IsEmpty && !Panel.Object.Active && !Panel.CanShowDialog(_quest));
    }
}
