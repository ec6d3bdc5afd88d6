/*
 * Checks the bubble that offers to finish running work for crystals: its price, who gets a click
 * when bubbles overlap, and what happens when the work ends by itself or crystals are lacking. The
 * tests start timed work on the house or in the garden beds, wait for the HasteBubble and press
 * its button through Hasten. They then compare crystals and the Timer component, whose absence
 * means that the work is done.
 */
using System.Numerics;

namespace Tests;

/// <summary>The player doesn't want to wait.</summary>
public sealed class HasteStory : PlayerTest
{
    static State WithCrystals => States.AtLevel(8) + States.Owning("hard", 50);

    static Entity House => GamePlayer.Thing("house");

    /// <summary>
    /// Gives the bubble up to two seconds to appear, since it comes only after the work has begun.
    /// If crystals need a confirmation, this merely opens the question and the caller has to answer
    /// it.
    /// </summary>
    void Hasten(Entity thing)
    {
        _player.WaitFor(thing.Has<HasteBubble>, 2);
        thing.Match(out HasteBubble bubble);
        _player.Answer(bubble, "_actionButton");
    }

    [Fact]
    public void The_price_on_the_bubble_is_paid_once_and_the_work_stays_done()
    {
        _player.StartIn(WithCrystals + States.BuildingAtWork("house", 1, 3700));
        Game.Options.ConfirmHard = false;
        var bubble = _player.WaitFor<HasteBubble>();
        Assert.EndsWith("| 5", GamePlayer.TextsOf(bubble));
        Hasten(House);
        // A second click on the same button after the work was paid for. It must cost nothing: 50
        // less 5 leaves 45, not 40.
        bubble.Object.GetInChildren<Button>()!.Click();
        _player.Wait(2);
        Assert.Null(GamePlayer.Find<HasteBubble>());

        // The game is killed next, so only what was saved by then can come back.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        Assert.Equal(45, Crystals);
        Assert.True(House.Match(out Level stage) && stage == 2 && !House.Has<Timer>());
    }

    /// <summary>
    /// The yes is given after six seconds. Work of 3601 seconds is still running then and costs 5
    /// of the 50 crystals; work of 5 seconds has ended, and all 50 stay.
    /// </summary>
    [Theory]
    [InlineData(3600, 45)]
    [InlineData(4, 50)]
    public void A_yes_that_comes_after_the_work_has_ended_costs_nothing(int seconds, int left)
    {
        _player.StartIn(WithCrystals + States.AskingBeforeCrystals + States.BuildingAtWork("house", 1, seconds + 1));
        Hasten(House);
        var question = _player.WaitFor<ConfirmHardDialog>();
        _player.Wait(6);
        question.OnYesClick();
        _player.Wait(0.5);
        Assert.Equal(left, Crystals);
        Assert.False(House.Has<Timer>());
    }

    /// <summary>The price in crystals lay over that of a thistle, and took the click.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_price_of_what_stands_behind_the_work_hangs_in_front(bool doesWorkBeginLater)
    {
        var thistle = PutBehindTheWork("thistle", 0);
        _player.Tap(thistle);
        _player.WaitFor(thistle.Has<ObstacleBubble>, 1);
        thistle.Match(out ObstacleBubble price);
        // Taking the bubble away makes the game put up a new one, now younger than the thistle's
        // price. Which of the two came first must not decide which lies in front.
        if (doesWorkBeginLater)
        {
            House.Remove<HasteBubble>();
            _player.WaitFor(House.Has<HasteBubble>, 1);
            _player.Wait(1);
        }
        // The place is taken once and used for both taps. With all 50 crystals left at the end,
        // neither went to the price for the work.
        var place = EventSystem.PlaceOf(price.Paper.Object);
        _player.Tap(place);
        _player.Wait(0.25);
        _player.Tap(place);
        _player.WaitFor(() => !thistle.Exists(), atMost: 5);
        Assert.Equal(50, Crystals);
    }

    [Fact]
    public void A_bush_that_rests_behind_the_work_gets_its_own_price()
    {
        var bush = PutBehindTheWork("berry_bush_picked", 1.2f);
        bush.Set(new Timer(TimeSpan.FromHours(1.5), TimeSpan.FromHours(4)));
        _player.Tap(bush);
        var price = _player.WaitFor<WaitBubble>().Object.GetInChildren<CrystalButton>()!;
        _player.Wait(1);
        _player.Tap(EventSystem.PlaceOf(price.Object));
        // The bush's rest is over and the house's work goes on, so the crystals were spent on the
        // bubble that was meant.
        Assert.Equal((false, true), (bush.Has<Timer>(), House.Has<Timer>()));
    }

    /// <summary>So that the bubble over it reaches the price in crystals for the work.</summary>
    Entity PutBehindTheWork(string id, float left)
    {
        // Starts the game itself, so callers don't. The view must be on the house before the
        // button's place is turned into a world point, as that place depends on the camera.
        _player.StartIn(WithCrystals + States.BuildingAtWork("house", 1, 3600));
        _player.WaitFor(House.Has<HasteBubble>, 2);
        _player.LookAt(House);
        House.Match(out HasteBubble work);
        var crystals = Game.Camera!.ScreenToWorldPoint(EventSystem.PlaceOf(work.Object.GetInChildren<Button>()!.Object));
        // The cell lies 1.2 below the button and a little to its left, as far as the caller says.
        return States.PutObstacle(id, Game.FieldView!.WorldToFieldPosition(crystals - new Vector2(left, 1.2f)));
    }

    [Fact]
    public void Without_crystals_the_work_goes_on_and_the_player_is_shown_where_to_get_some()
    {
        _player.StartIn(States.AtLevel(8) + States.ShortOfEverything + States.BuildingAtWork("house", 1, 3600));
        Game.Options.ConfirmHard = false;
        Hasten(House);
        _player.WaitFor<NeedHardDialog>();
        Assert.True(House.Has<Timer>() && House.Has<HasteBubble>());
    }

    /// <summary>
    /// The first haste finishes all the beds and takes no crystals. The second is paid: it finishes
    /// one bed for 1 of 50 crystals and opens the bubble of the next without moving the camera.
    /// </summary>
    [Fact]
    public void A_free_haste_ripens_every_bed_and_a_paid_one_leads_to_the_next()
    {
        _player.StartToIsland();
        var beds = GamePlayer.Things("garden_field");
        beds.ForEach(bed => States.Sow(bed, "turnip", 600));
        _player.Tap(beds[0]);
        Assert.Contains(Strings.Name("turnip"), GamePlayer.TextsOf(_player.WaitFor<HasteBubble>()));
        var before = Crystals;
        Hasten(beds[0]);
        Assert.DoesNotContain(beds, bed => bed.Has<Timer>());
        Assert.Equal(before, Crystals);
        _player.Wait(1);

        WithCrystals.Apply();
        Game.Options.ConfirmHard = false;
        beds.ForEach(bed => States.Sow(bed, "turnip", 600));
        _player.Tap(beds[0]);
        var view = Game.Camera!.Object.Position;
        Hasten(beds[0]);
        _player.Wait(1.2);
        Assert.Equal(view, Game.Camera.Object.Position);
        Assert.True(!beds[0].Has<Timer>() && beds[1].Has<Timer>() && beds[1].Has<HasteBubble>());
        Assert.Equal(49, Crystals);
        // The bubble that opened by itself also leaves by itself if nobody uses it.
        _player.Wait(5);
        Assert.Null(GamePlayer.Find<HasteBubble>());
    }

    [Fact]
    public void A_bubble_that_fades_out_leaves_the_next_one_alone()
    {
        _player.StartIn(States.CropGrowing("turnip", 600));
        var bed = GamePlayer.Things("garden_field").Find(bed => bed.Has<Timer>());
        // The taps come a tenth of a second apart, quicker than a bubble fades. In the end there
        // must be one bubble on the stage, the same that the bed holds.
        for (var tap = 0; tap < 3; tap++)
        {
            SelectSystem.SelectEntity(bed);
            _player.Wait(0.1);
        }
        _player.Wait(1);
        Assert.True(bed.Match(out HasteBubble bubble));
        Assert.Same(bubble, Assert.Single(Stage.Root.GetAllInChildren<HasteBubble>()));
    }
}
