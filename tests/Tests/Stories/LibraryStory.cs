/*
 * Plays the library's call from bubble to dialog and checks the energy at the end of each stretch.
 * FollowBubble is the way in before each reading, and the test then presses the dialog's button
 * itself. Energy starts at 200 and a page is worth 10, so the totals of 210 and 230 tell how many
 * pages have paid.
 */
namespace Tests;

/// <summary>The library calls the player for each new page, and pays for it once.</summary>
public sealed class LibraryStory : PlayerTest
{
    static bool IsCalling => GamePlayer.Thing("library").Has<LibraryBubble>();

    /// <summary>
    /// Needs a library that is calling, since it waits for the bubble and presses its button. The
    /// returned dialog belongs to this visit only, so each reading has to fetch a new one.
    /// </summary>
    LibraryDialog FollowBubble()
    {
        _player.LookAt(GamePlayer.Thing("library"));
        _player.Answer(_player.WaitFor<LibraryBubble>(), "_button");
        var dialog = _player.WaitFor<LibraryDialog>();
        _player.Wait(0.6);
        return dialog;
    }

    [Fact]
    public void Each_page_pays_once_and_the_bubble_stays_until_the_last_is_read()
    {
        _player.StartIn(States.BuiltUpTo(7) + States.BuildingStanding("library", 1) + States.Owning("energy", 200));

        // A page that no shelf shows can't be read, and must not keep the bubble up.
        Game.BalanceManager.LibraryBalance.Add(new LibraryItemDescription { Name = "lost", Category = "isles" }, null, AbGroupType.A);
        var dialog = FollowBubble();
        _player.Answer(dialog.Object.GetAllInChildren<LibraryDialogItem>().Single(item => item.Description.Name == "the_evening_call"), "_card");
        Assert.Equal("a_missed_lunch", dialog.SelectedDescription!.Name);
        _player.Answer(dialog, "openButton");
        // A second opening of the same page, straight after the click, must add nothing: 210 is
        // one payment, 220 would be two.
        dialog.OnOpenClick();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Assert.Equal(210, Energy);

        Game.BalanceManager.LibraryBalance.Add(new LibraryItemDescription { Name = "lost", Category = "isles" }, null, AbGroupType.A);
        foreach (var page in new[] { "after_you", "diary_first_year" })
        {
            dialog = FollowBubble();
            Assert.Equal(page, dialog.Object.GetAllInChildren<LibraryDialogItem>().Single(item => item.IsSelected).Description.Name);
            _player.Answer(dialog, "openButton");
            _player.Escape();
            _player.WaitForCounters();
        }
        Assert.Equal((230, false), (Energy, IsCalling));

        // The bubble has gone, so only the newly earned level can bring it back.
        States.MeetRequirements(7);
        States.EarnLevel();
        _player.WaitFor(() => IsCalling);
    }
}
