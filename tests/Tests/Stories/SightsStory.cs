/*
 * Watches which sprites a thing shows while it is cleared, while a timer runs, while a building
 * works and while quests are completed. Most tests put the thing beside the house, let time pass
 * or end the game in between, and compare the names from PicturesOf. Things are looked up again
 * after a return, since the world has been loaded anew.
 */
namespace Tests;

/// <summary>Things on the field that show more than their picture: when they go, while they wait, and as the story goes on.</summary>
public sealed class SightsStory : PlayerTest
{
    [Fact]
    public void The_mole_steps_out_before_his_hill_goes()
    {
        var hill = StartWith("molehill");
        _player.Tap(hill);
        // The first tap brings up the bubble, the second one clears the hill.
        _player.WaitFor(hill.Has<ObstacleBubble>);
        _player.Tap(hill);
        _player.WaitFor(hill.Has<RewardPaid>);
        // Half a second after the reward the mole is the one picture left, and within another
        // second the hill itself must be gone.
        _player.Wait(0.5);
        Assert.Equal(["nature/mole"], PicturesOf(hill));
        _player.WaitFor(() => !hill.Exists(), atMost: 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_gull_takes_the_mail_sack_and_leaves_its_place_free(bool isKilledMeanwhile)
    {
        var sack = StartWith("mail_sack");
        // Read before clearing, because the sack is gone by the time its cell is checked.
        sack.Match(out Position place);
        _player.Clear(sack);
        _player.Wait(1);
        Assert.StartsWith("saucer/air_mail", Assert.Single(PicturesOf(GamePlayer.Thing("air_mail"))), StringComparison.Ordinal);
        if (isKilledMeanwhile)
        {
            // The kill falls into the gull's flight, so the save has to hold a sack already taken
            // and a gull still on its way.
            _player.WaitForSave();
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        }
        _player.WaitFor(() => GamePlayer.Things("air_mail").Count == 0, atMost: 5);
        Assert.Empty(GamePlayer.Things("mail_sack"));
        // Exactly one record of the cleared sack may exist, also when the flight was cut short by
        // a kill.
        Assert.Single(Game.CurrentWorld.Group().Enumerate<RemovedObstacle>(), found => found.Component1.Settings == States.GuidOf("mail_sack"));
        Assert.False(Game.FieldView!.GetEntity(place).Has<NotInteract>());
    }

    [Fact]
    public void A_picked_bush_flowers_and_ripens_also_while_the_game_is_closed()
    {
        _player.StartIn(States.AtLevel(12));
        // The pictures are checked with about 8, 5 and 2 hours left. The third absence brings the
        // total to 9 hours, past the timer's 8, so the picked bush has to go.
        States.PutBesideTheHouse("berry_bush_picked").Set(new VazuZududuv.Timer(TimeSpan.FromHours(8)));
        foreach (var picture in (string[])["picked", "blossom", "unripe"])
        {
            _player.Wait(1);
            Assert.Equal([$"nature/berry_bush_{picture}"], PicturesOf(GamePlayer.Thing("berry_bush_picked")));
            _player.ComeBackAfter(TimeSpan.FromHours(3));
        }
        _player.WaitFor(() => GamePlayer.Things("berry_bush_picked").Count == 0, atMost: 2);
    }

    [Fact]
    public void A_gull_sleeps_on_the_chimney_only_while_nothing_is_on_order()
    {
        _player.StartIn(States.AtLevel(12) + States.BesideTheHouse("bakery"));
        var bakery = GamePlayer.Thing("bakery");
        _player.Wait(1);
        Assert.Contains("buildings/gull_asleep", PicturesOf(bakery));
        States.Ordered("bakery", done: 0, "bread").Apply();
        _player.Wait(2);
        Assert.DoesNotContain("buildings/gull_asleep", PicturesOf(bakery));
        // Two hours are enough for the bread to be finished, after which the gull is expected
        // back.
        _player.Away(TimeSpan.FromHours(2));
        _player.Wait(3);
        Assert.Contains("buildings/gull_asleep", PicturesOf(GamePlayer.Thing("bakery")));
    }

    [Fact]
    public void Brunos_tally_follows_his_story()
    {
        _player.FollowsTheStory = true;
        _player.StartIn(States.AtLevel(24) + States.StoryToldUpTo("dont_say_hello"));
        Game.ToIslandView("colander");
        _player.Wait(3);
        Assert.Equal(["colander/tally_1_begun"], PicturesOf(GamePlayer.Thing("brunos_tally")));
        // Quests are marked done directly, without being played, and each one moves the tally on
        // by one picture.
        foreach (var (quest, picture) in new[] { ("until_it_bumps", "2_half"), ("the_last_hole", "3_full"), ("the_other_bucket", "4_wiped") })
        {
            Game.Quests.SetQuestDone(States.QuestOf(quest).Guid);
            _player.Wait(0.5);
            Assert.Equal([$"colander/tally_{picture}"], PicturesOf(GamePlayer.Thing("brunos_tally")));
        }
        // The last picture must come from the saved quests, as the island is entered afresh.
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        Game.ToIslandView("colander");
        _player.Wait(3);
        Assert.Equal(["colander/tally_4_wiped"], PicturesOf(GamePlayer.Thing("brunos_tally")));
    }

    Entity StartWith(string id)
    {
        _player.StartIn(States.AtLevel(12));
        var thing = States.PutBesideTheHouse(id);
        _player.Wait(1);
        return thing;
    }

    /// <summary>
    /// Leaves out sprites that are disabled or fully transparent, so the list holds what can be
    /// seen. A thing without a PrefabView gives an empty list.
    /// </summary>
    static List<string> PicturesOf(Entity thing) => thing.Match(out PrefabView view)
        ? [.. view.Object.GetAllInChildren<SpriteRenderer>().Where(picture => picture.Enabled && picture.Color.A > 0).Select(picture => picture.Sprite!.Name)]
        : [];
}
