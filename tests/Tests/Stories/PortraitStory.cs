/*
 * Works the portrait window as a player does and checks what reaches the profile. A choice goes
 * through the window's save button, and the result is read from the home world's singleton, where
 * avatar and name are kept. The badge compares two counts there, items available and items viewed.
 */
namespace Tests;

/// <summary>The player picks a portrait, a frame and a name, but only from what is earned.</summary>
public sealed class PortraitStory : PlayerTest
{
    static Avatar Avatar => Game.HomeWorld.Singleton.Match(out Avatar avatar) ? avatar : default;

    static string Name => Game.HomeWorld.Singleton.Match(out PlayerName name) ? name : "";

    [Fact]
    public void A_locked_portrait_tells_why_and_is_not_saved_with_a_frame()
    {
        _player.StartIn(States.AtLevel(8));
        var dialog = _player.OpenPortraits();
        var items = dialog.Object.GetAllInChildren<AvatarDialogItem>();
        // False sorts before true and the sort is stable, so this holds just when no locked item
        // stands before an open one.
        Assert.Equal(items.OrderBy(item => item.IsLock), items);

        _player.Choose(dialog, "avatar_ottoline");
        Assert.Contains("From level 36\nFinish Butterdish first", GamePlayer.TextsOf(dialog));
        _player.Answer(dialog, "saveButton");
        // A refused save leaves the window open.
        Assert.True(dialog.IsOpen);

        _player.Answer(dialog, "frameButton");
        _player.Choose(dialog, "frame_plate");
        _player.Answer(dialog, "saveButton");
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        // The frame is saved while the locked portrait is dropped, and the earlier portrait stays.
        Assert.Equal((States.GuidOf("avatar_sophie"), States.GuidOf("frame_plate")), (Avatar.AvatarGuid, Avatar.FrameGuid));
    }

    [Fact]
    public void A_level_brings_a_new_frame_to_the_badge_until_the_player_has_looked()
    {
        _player.StartIn(States.BuiltUpTo(7));
        AvatarDialog.RefreshAvatarNew();
        _player.OpenPortraits();
        _player.Escape();
        // Opening the window is enough to count everything available as viewed.
        Assert.Equal(Avatar.ItemsAvailable, Avatar.ItemsViewed);

        States.MeetRequirements(7);
        States.EarnLevel();
        // The new level must add exactly one item that hasn't been looked at.
        _player.WaitFor(() => Avatar.ItemsAvailable == Avatar.ItemsViewed + 1);
    }

    [Theory]
    [InlineData("Tia 2!", "Tia2")]
    [InlineData("?", null)]
    public void A_name_keeps_letters_and_digits_and_is_never_empty(string typed, string? kept)
    {
        _player.StartIn(States.AtLevel(6));
        var before = Name;
        var field = _player.OpenPortraits().Object.GetInChildren<TextInput>()!;
        _player.Tap(field);
        // Puts the caret behind the last letter, so that one Backspace per letter empties the
        // field.
        _player.Hand.Strike(Key.End);
        foreach (var _ in before)
            _player.Hand.Strike(Key.Backspace);
        _player.Hand.Type(typed);
        _player.Press("gui/avatar/save");
        // For "?" no character is left, kept is null, and the old name must remain.
        Assert.Equal(kept ?? before, Name);
    }
}
