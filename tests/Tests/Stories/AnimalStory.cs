/*
 * Plays the farm animals and the fox in a running game that the inherited `_player` drives: a test
 * starts from a composed state, taps or waits, and then compares what is held and what is shown.
 * Hens, Fox and FoxState look the creatures up anew at each use, so they still work after a kill,
 * while an entity kept in a local belongs to the world before it. The helpers at the end carry the
 * shared steps: StopAHen and PressOverFox bring a creature to where it can be tapped, WaitForStep
 * demands movement, and ComeBackKilled saves before it kills.
 */
using System.Numerics;

namespace Tests;

/// <summary>Wheat in, egg out. And a fox who gathers energy while the heroes work.</summary>
public sealed class AnimalStory : PlayerTest
{
    static List<Entity> Hens => GamePlayer.Creatures("hen");
    static Entity Fox => GamePlayer.Creatures("toast").Single();
    /// <summary>
    /// Follows the fox's link to the entity that carries the Pet and throws when either is missing,
    /// so a test can't go on with an empty state.
    /// </summary>
    static Pet FoxState => Fox.Match(out Link link) && link.Entity.Match(out Pet pet) ? pet : throw new InvalidOperationException("The fox is nobody's.");

    [Theory]
    [InlineData(4, 0, 0, 0, 0)]
    [InlineData(5, 2, 0, 0, 0)]
    [InlineData(18, 4, 3, 2, 1)]
    public void Animals_move_in_as_the_level_allows_and_only_once(int level, int hens, int cows, int sheep, int pigs)
    {
        static int[] Count() => [.. new[] { "hen", "cow", "sheep", "pig" }.Select(id => GamePlayer.Creatures(id).Count)];
        _player.StartIn(States.WithAnimalsOfLevel(level));
        Assert.Equal([hens, cows, sheep, pigs], Count());

        // A return gives the animals a second chance to move in; unchanged counts show that nobody
        // came twice.
        _player.ComeBackAfter(TimeSpan.FromHours(1));
        _player.Wait(0.1);
        Assert.Equal([hens, cows, sheep, pigs], Count());
    }

    [Fact]
    public void The_first_hens_come_with_level_five()
    {
        _player.StartIn(States.BuiltUpTo(4));
        Assert.Empty(Hens);
        // Gives at once all the experience that the step up from level four costs, so level five
        // is reached during play and not by a prepared state.
        Resource.Add(States.GuidOf("experience"), Game.BalanceManager.Profile.GetXpForLevelUp(4), "story", IncomeSource.Reward);
        _player.WaitFor(() => Hens.Count == 2, atMost: 1);
    }

    [Fact]
    public void The_bubbles_of_hens_on_one_spot_stand_side_by_side_and_wait_for_a_quick_hand()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5) + States.Owning("wheat", 6));
        StopAHen();
        var (fed, hungry) = (Hens[0], Hens[1]);
        _player.LookAt(fed);
        // Puts the hungry hen back on the fed one after each frame, since her own walk would
        // otherwise part them and the bubbles would have no reason to make room.
        _player.AfterFrame += () => ObjectOf(hungry).Position = ObjectOf(fed).Position;
        _player.Wait(2);
        var bubbles = Hens.ConvertAll(static hen => PanelOf(hen).Object.GetInChildren<Button>()!.Object.Gui!.WorldRect);
        // The distance between the centres is measured in bubble widths: with a width of 100,
        // anything from 90 to 110 passes, so the bubbles neither cover each other nor drift apart.
        Assert.InRange(Math.Abs(bubbles[0].Center.X - bubbles[1].Center.X) / bubbles[0].Width, 0.9, 1.1);

        // The bubble of a fed hen goes when she is left alone.
        _player.Answer(PanelOf(fed), "_buttonDeal");
        Game.FieldView!.ResetSelect();
        // The sideways shift must still be the same after half a second and gone after one and a
        // half, so a second quick tap meets the button where it was.
        var lean = Lean();
        _player.Wait(0.5);
        Assert.Equal(lean, Lean());
        _player.Wait(1);
        Assert.Equal(0, Lean());

        float Lean() => PanelOf(hungry).Object.GetInChildren<ElbowRoom>()!.Object.Gui!.AnchoredPosition.X;
    }

    /// <summary>The price in crystals for the work lay over her bubble.</summary>
    [Fact]
    public void A_hen_that_is_chosen_before_a_building_site_can_be_fed()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5) + States.Owning("wheat", 3) + States.BuildingAtWork("house", 1, 3600));
        var hen = StopAHen();
        var work = _player.WaitFor<HasteBubble>();
        _player.LookAt(GamePlayer.Thing("house"));
        Game.FieldView!.ResetSelect();
        _player.Wait(1);
        var (camera, food) = (Game.Camera!, PanelOf(hen).Object.GetInChildren<Button>()!);
        var place = EventSystem.PlaceOf(work.Object.GetInChildren<CrystalButton>()!.Object);
        // The way from the hen's food button to the crystal button, in world units. Moving the hen
        // by it lays her button exactly over the price.
        var way = camera.ScreenToWorldPoint(place) - camera.ScreenToWorldPoint(EventSystem.PlaceOf(food.Object));
        var there = ObjectOf(hen).Position + new Vector3(way, 0);
        _player.AfterFrame += () => ObjectOf(hen).Position = there;
        SelectSystem.SelectEntity(hen);
        _player.Wait(1);
        _player.Tap(place);
        // Both buttons lie under the one tap. Three wheat turned into one egg shows that the hen's
        // button got it and not the building's.
        Assert.Equal((0, 1), (Held("wheat"), Held("egg")));
    }

    [Fact]
    public void The_bubbles_of_hungry_animals_make_way_while_a_building_is_carried()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5) + States.WithPet("toast", 30));
        var (hungry, resting) = (Hens[0], Hens[1]);
        Feeding.EndRest(Fox);
        // This rest of three seconds ends while the altar is held, as one second passes before and
        // three during it. The hen turns hungry in that time, and her new bubble must stay hidden
        // as well.
        resting.Set(new Timer(TimeSpan.FromSeconds(3)));
        _player.Wait(1);
        AssertShown(true, hungry, Fox);

        _player.Hold(GamePlayer.Thing("altar"));
        _player.Wait(3);
        AssertShown(false, hungry, resting, Fox);
        _player.Decide("cancel");
        _player.Wait(1);
        AssertShown(true, hungry, resting, Fox);

        // Hidden means both invisible and open to touches, or an unseen bubble would still catch
        // the finger. A panel without a CanvasGroup yields the default (false, 0) and so counts as
        // hidden.
        static void AssertShown(bool isShown, params Entity[] animals)
        {
            foreach (var animal in animals)
                Assert.Equal((isShown, isShown ? 1 : 0), PanelOf(animal).Object.Get<CanvasGroup>() is { } canvas ? (canvas.BlocksRaycasts, canvas.Alpha) : default);
        }
    }

    [Fact]
    public void A_hen_lays_for_wheat_and_rests_also_across_a_kill()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5) + States.Owning("wheat", 4) + States.Owning("experience", 0));
        var hen = StopAHen();
        Assert.Equal("<#8BC94D>4</color>/3", GamePlayer.TextsOf(PanelOf(hen)));

        _player.Answer(PanelOf(hen), "_buttonDeal");
        // The second press comes while she already rests and must change nothing: 4 wheat less one
        // meal of 3 leaves 1, with one egg and 2 experience.
        _player.Answer(PanelOf(hen), "_buttonDeal");
        Assert.Equal((1, 1, 2), (Held("wheat"), Held("egg"), Held("experience")));
        Assert.Contains("peck", PictureOf(hen).Sprite!.Name);
        _player.Wait(5);
        // The displayed amount is read apart from the held one, which had the egg at once; after
        // five seconds the two must agree.
        Assert.Equal(1, Resource.GetValueView(States.GuidOf("egg")));
        Assert.Equal("<#EC5564>1</color>/3", GamePlayer.TextsOf(PanelOf(Hens.Single(other => other != hen))));

        // Ten minutes are too short for the rest and the five that follow complete it, so the time
        // spent killed has to count.
        ComeBackKilled(TimeSpan.FromMinutes(10));
        Assert.Equal((1, 1), (Held("wheat"), Held("egg")));
        // The hens are looked up again after the kill, and the resting one is known by her Timer.
        Assert.False(Hens.Single(resting => resting.Has<Timer>()).Has<BaseFieldGui>());

        _player.Away(TimeSpan.FromMinutes(5));
        _player.WaitFor(() => Hens.TrueForAll(hungry => hungry.Has<BaseFieldGui>() && !hungry.Has<Timer>()), atMost: 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_rest_is_hastened_for_the_price_shown_unless_it_ends_while_the_player_is_asked(bool endsMeanwhile)
    {
        _player.StartIn(States.WithAnimalsOfLevel(7) + States.Owning("wheat", 6) + States.Owning("hard", 50) + States.AskingBeforeCrystals);
        var hen = StopAHen();
        _player.Answer(PanelOf(hen), "_buttonDeal");
        _player.Wait(0.1);
        hen.Match(out Timer rest);
        var price = TimerHaste.GetPrice(rest);
        // The price must lie strictly between nothing and the 50 crystals owned, or the last check
        // could not tell paying from not paying.
        Assert.InRange(price, 1, 49);
        Assert.EndsWith($"| {price}", GamePlayer.TextsOf(PanelOf(hen)));

        _player.Answer(PanelOf(hen), "_buttonHaste");
        var question = _player.WaitFor<ConfirmHardDialog>();
        // Fifteen minutes outlast the rest, so the question is answered when there is nothing left
        // to hasten, and the crystals must stay at 50.
        if (endsMeanwhile)
            _player.Away(TimeSpan.FromMinutes(15));
        _player.Tap(question.Object.GetAllInChildren<Button>().Find(button => GamePlayer.TextsOf(button).Contains($"{price}"))!);
        // The hen eats again in both cases, which proves that the rest is over: 6 wheat make two
        // meals and two eggs.
        _player.Answer(PanelOf(hen), "_buttonDeal");
        Assert.Equal((endsMeanwhile ? 50 : 50 - price, 0, 2), (Held("hard"), Held("wheat"), Held("egg")));
    }

    [Fact]
    public void Without_wheat_the_shortage_is_named_and_nothing_is_given()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5) + States.Owning("wheat", 2));
        var hen = StopAHen();
        _player.Answer(PanelOf(hen), "_buttonDeal");
        _player.WaitFor<NoResourcesDialog>();
        // Without a Timer no rest has begun, so the refused meal left no trace on the hen either.
        Assert.Equal((2, 0, false), (Held("wheat"), Held("egg"), hen.Has<Timer>()));
    }

    [Fact]
    public void The_egg_takes_the_room_of_the_wheat_and_experience_beyond_the_level_lies_down()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5) + States.Owning("wheat", 3) + States.FullStorage);
        var cap = Game.BalanceManager.Profile.GetXpForLevelUp(5);
        // Leaves room for a single point. The meal brings 2 experience, so one fills the level up
        // to the cap and the other must lie on the field as a gift.
        States.Owning("experience", cap - 1).Apply();
        // Counted beforehand, because the full storage may hold eggs already.
        var eggs = Held("egg");

        _player.Answer(PanelOf(StopAHen()), "_buttonDeal");
        Assert.Equal((eggs + 1, cap), (Held("egg"), Held("experience")));
        var gift = Game.CurrentWorld.Group<Position>().Enumerate<GiftResource>().Single().Component1.Resource;
        Assert.Equal(("experience", 1), (gift.Name, gift.Count));
    }

    [Fact]
    public void A_walking_hen_faces_her_way_stops_where_she_is_tapped_and_walks_on_when_let_go()
    {
        _player.StartIn(States.WithAnimalsOfLevel(5));
        var hen = Hens[0];
        var ways = new HashSet<(bool, bool)>();
        // A plain step is 1/60 of a unit, so its length times 60 gives 1. Steps of another length
        // are skipped, for the picture may already show the next leg.
        for (var steps = 0; steps < 900; steps++)
        {
            // The short step that ends a leg is followed by the next turn in the same frame.
            if (WaitForStep(hen) is var way && Math.Abs(way.Length() * 60 - 1) > 0.001)
                continue;
            Assert.Equal((way.Y > 0, way.X < 0), (PictureOf(hen).Sprite!.Name.Contains("back"), PictureOf(hen).FlipX));
            ways.Add((way.Y > 0, way.X < 0));
        }
        // The four pairs of up or down and left or right must all have occurred, or the checks in
        // the loop would have left a facing untested.
        Assert.Equal(4, ways.Count);

        _player.LookAt(hen);

        // Where little of her can be seen, she may walk out from under the finger.
        for (var tries = 0; tries < 5 && !hen.Has<Select>(); tries++)
        {
            WaitForStep(hen);
            _player.Tap(hen);
        }
        var place = PlaceOf(hen);
        // Twenty seconds are ample for a hen to walk off, so an unchanged place means that the
        // selection holds her.
        _player.Wait(20);
        Assert.True(hen.Has<Select>());
        Assert.Equal(place, PlaceOf(hen));
        Assert.DoesNotContain("walk", PictureOf(hen).Sprite!.Name);

        Game.FieldView!.ResetSelect();
        WaitForStep(hen);
    }

    [Fact]
    public void A_new_pet_hands_over_its_energy_once_and_begins_to_gather()
    {
        _player.StartIn(States.WithNewPet("toast") + States.Owning("energy", 100));
        _player.Wait(1);
        Assert.Equal(Pet.Fresh, FoxState.State);

        _player.Tap(Fox);
        _player.WaitFor(() => Held("energy") > 100, atMost: 0.1);
        Assert.Equal((130, Pet.Gathering, 0), (Held("energy"), FoxState.State, FoxState.Energy));

        // A save can fall into the very frame of the tap.
        Assert.True(Game.SaveForce());
        // Loads the save made right after the tap. Had it kept the energy but not the pet's new
        // state, the next tap would bring 160 instead of 130.
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        _player.Wait(0.1);
        _player.Tap(Fox);
        Assert.Equal("Toast the Fox | Lives with you | 0 / 30", GamePlayer.TextsOf(_player.WaitFor<PetNormalBubble>()));
        Assert.Equal(130, Held("energy"));
    }

    [Fact]
    public void A_pet_that_has_handed_over_its_energy_says_how_much_it_has_now()
    {
        _player.StartIn(States.WithNewPet("toast"));
        _player.Wait(1);
        _player.Tap(Fox);
        Assert.EndsWith("| 0 / 30", GamePlayer.TextsOf(_player.WaitFor<PetNormalBubble>(atMost: 0.2)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pet_fills_up_from_the_heroes_work_sleeps_and_gives_its_energy_for_food(bool hastens)
    {
        // With 29 of 30 gathered, a small piece of the heroes' work is enough to fill him.
        _player.StartIn(States.AtLevel(4) + States.WithPet("toast", 29) + States.Owning("energy", 200) + States.Owning("egg", 2) + States.Owning("hard", 500));
        var field = Game.FieldView!;
        // The boulder goes to the free position nearest to a point two units beside the fox.
        var boulder = States.PutObstacle("boulder", field.GetNearestFreePosition(Fox, field.WorldToFieldPosition(PlaceOf(Fox) + new Vector2(2, 0)), null));
        _player.Tap(boulder);
        _player.WaitFor(boulder.Has<ObstacleBubble>);
        boulder.Match(out ObstacleBubble bubble);
        _player.Answer(bubble, "_actionButton");
        _player.WaitFor(() => PictureOf(Fox).Sprite!.Name.Contains("sleep"));
        Assert.Equal((Pet.Full, 30), (FoxState.State, FoxState.Energy));

        ComeBackKilled(TimeSpan.FromHours(1));
        Assert.Null(GamePlayer.Find<AnimalGui>());
        // The camera is still on its way to what is ready to be built.
        _player.Wait(1.5);
        _player.Tap(Fox);
        PressOverFox("_buttonDeal");
        // The button is pressed while he still sleeps, so no egg may be taken yet.
        Assert.Equal(2, Held("egg"));
        if (hastens)
            PressOverFox("_buttonHaste");
        else
            _player.Away(TimeSpan.FromHours(7));
        _player.WaitFor(() => FoxState.State == Pet.Ready, atMost: 1);
        Game.FieldView!.ResetSelect();

        // Read only now, just before the meal, so that the gain of 30 is measured by itself.
        var energy = Held("energy");
        PressOverFox("_buttonDeal");
        WaitForStep(Fox);
        Assert.Null(GamePlayer.Find<AnimalGui>());
        ComeBackKilled(TimeSpan.Zero);
        Assert.Equal((energy + 30, 1, Pet.Gathering, 0), (Held("energy"), Held("egg"), FoxState.State, FoxState.Energy));
    }

    [Fact]
    public void A_pet_that_is_stopped_on_its_way_sets_out_again()
    {
        _player.StartIn(States.WithPet("toast", 0));
        WaitForStep(Fox);
        Fox.Match(out PetView view);
        // Refreshing the view in the middle of his way is what stops him; the second WaitForStep
        // fails if he stays put.
        view.Refresh();
        WaitForStep(Fox);
    }

    [Fact]
    public void A_pet_without_heroes_strolls_by_itself()
    {
        _player.StartToIsland();
        Game.HomeWorld.Group<HeroView>().ForeachDeprecated(static hero => hero.SafeDestroy(immediately: false));
        _player.Wait(0.1);
        Assert.Empty(Game.FieldView!.HeroesActions.Heroes);
        // The pet comes only after the heroes are gone, so he has had nobody to follow from the
        // start.
        States.WithPet("toast", 0).Apply();
        _player.Frame();
        WaitForStep(Fox);
    }

    /// <summary>Her panel is out of the other one's way after a while.</summary>
    Entity StopAHen()
    {
        // Needs two hens at least: with a single one both places are the same and the distance
        // never exceeds 2.
        var hen = Hens[^1];
        _player.WaitFor(() => Vector2.Distance(PlaceOf(Hens[0]), PlaceOf(hen)) > 2, atMost: 120);
        _player.Tap(hen);
        return hen;
    }

    Vector2 WaitForStep(Entity creature)
    {
        // The result is the first change of place after the call, so a creature that stands for a
        // while still yields one step and not a sum of several.
        var start = PlaceOf(creature);
        _player.WaitFor(() => PlaceOf(creature) != start, atMost: 40);
        return PlaceOf(creature) - start;
    }

    /// <summary>He keeps to the heroes, who may be under the HUD, and on his way he can't be caught.</summary>
    void PressOverFox(string button)
    {
        _player.Wait(0.1);
        // A fox without a Walk counts as standing. Once he stands, the camera is brought over him,
        // so that the button is in reach.
        _player.WaitFor(() => !Fox.Match(out Walk walk) || !walk.IsWalking());
        Game.Camera!.MoveTo(ObjectOf(Fox).Position, 0.1f, null);
        _player.Answer(PanelOf(Fox), button);
    }

    void ComeBackKilled(TimeSpan after)
    {
        // The save has to come first, since a kill keeps only what was already written.
        _player.WaitForSave();
        _player.ComeBackAfter(after, killed: true);
        _player.Wait(0.1);
    }

    /// <summary>
    /// The panel hangs on the creature either within a BaseFieldGui or as an AnimalGui of its own;
    /// the first is preferred, and having neither is an error.
    /// </summary>
    static AnimalGui PanelOf(Entity creature) => creature.Match(out BaseFieldGui panel) ? (AnimalGui)panel.Gui : creature.Match(out AnimalGui own) ? own : throw new InvalidOperationException("It has no panel.");

    static SceneObject ObjectOf(Entity creature) => creature.Match(out PrefabView view) ? view.Object : throw new InvalidOperationException("It has no view.");

    static Vector2 PlaceOf(Entity creature) => ObjectOf(creature).Position.XY();

    static SpriteRenderer PictureOf(Entity creature) => ObjectOf(creature).GetInChildren<SpriteAnimator>()!.Renderer;
}
