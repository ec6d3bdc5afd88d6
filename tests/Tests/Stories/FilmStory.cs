/*
 * Runs the places that offer a film through the same tests, from a table that gives each its
 * starting state, the taps that lead to the film and a number that shows the reward. A test starts
 * in that state, calls Start, reads Gain while the film is running, then closes it, watches it or
 * kills the game, and compares Gain and the state of the placement. Place.Behind builds places
 * with a button, Jar those that are tapped on the field. The bank's gift and the egg timer have
 * further rules and get tests of their own.
 */
using static VazuZududuv.AdvertisingPlacementType;

namespace Tests;

/// <summary>Every place that offers a film: it pays once for one that is seen whole, and for nothing else.</summary>
public sealed class FilmStory : PlayerTest
{
    /// <param name="Start">From the island up to the tap that starts the film.</param>
    /// <param name="Gain">What the film is good for, as a number that grows by <paramref name="Worth"/>.</param>
    /// <param name="Again">Starts it once more after it was closed early.</param>
    sealed record Place(AdvertisingPlacementType Placement, State State, Action<GamePlayer> Start, Func<int> Gain, int Worth, Action<GamePlayer> Again)
    {
        /// <summary>
        /// For places that leave nothing open behind the film, so that starting again means the
        /// whole way once more.
        /// </summary>
        public Place(AdvertisingPlacementType placement, State state, Action<GamePlayer> start, Func<int> gain, int worth) : this(placement, state, start, gain, worth, start) { }

        /// <summary>The film starts from a button of a dialog or bubble, which stays when the film is closed.</summary>
        public static Place Behind<T>(string button, AdvertisingPlacementType placement, State state, Action<GamePlayer> open, Func<int> gain, int worth) where T : Behaviour
        {
            // Used twice: joined to the end of open it finishes the first start, and alone it is
            // the second, as the dialog is still there.
            void Press(GamePlayer player)
            {
                // Some places open nothing themselves and wait for the button to turn up, as the
                // egg timer does. While the dialog is missing the comparison gives false, and the
                // wait goes on.
                player.WaitFor(() => GamePlayer.Find<T>()?.Object.GetAllInChildren<Button>().Exists(found => found.Object.Name == button) == true, atMost: 25);
                player.Answer(GamePlayer.Find<T>(), button);
            }
            return new(placement, state, open + Press, gain, worth, Press);
        }
    }

    static AdvertisingManager Ads => Game.AdvertisingManager;

    /// <summary>With more energy than comes back by itself.</summary>
    static State Rested(int level) => States.AtLevel(level) + States.Owning("energy", 500);

    /// <summary>
    /// Turns a wait that has ended into a Gain: 0 while the timer is there, 1 once it is gone,
    /// hence a worth of 1.
    /// </summary>
    static int HasNoTimer(Entity entity) => entity.Has<Timer>() ? 0 : 1;

    /// <summary>Of all that was in the way only the jars are left.</summary>
    static State Cleared => States.Playing("cleared", static player =>
    {
        States.ClearTheWay();
        player.Wait(3);
    });

    static State OnColander => Rested(23) + States.Playing("on colander", static player =>
    {
        // The island has to be started before it can be shown. The wait lasts until its world is
        // the current one and the loading screen has faded, because Cleared comes next and must
        // work on this island and not on home.
        Game.IslandsController.StartIsland("colander", competitionID: 0, force: true);
        Game.ToIslandView("colander");
        player.WaitFor(() => Game.CurrentWorld.Name == "colander" && Game.Gui is { LoadingAlpha: 0 });
    }) + Cleared;

    /// <summary>Early in the game the first tap only opens the jar's bubble; later it hangs there unasked.</summary>
    static Place Jar(string id, AdvertisingPlacementType placement, State state, Func<int> gain, int worth) => new(placement, state, player =>
    {
        var jar = GamePlayer.Thing(id);
        player.Tap(jar);
        player.Wait(0.2);
        if (jar.Has<Select>())
            player.Tap(jar);
    }, gain, worth);

    /// <summary>
    /// The states are built once, while the gains are functions and read the game afresh at each
    /// call. Tests look places up by these keys, so a new name here has to go into Kills and the
    /// test of the energy drawer too.
    /// </summary>
    static readonly Dictionary<string, Place> Places = new()
    {
        ["jar"] = Jar("jar", MapEnergy, Rested(1), () => Energy, 15),
        ["crystals at home"] = Jar("crystal_jar", MapCrystals, Rested(1) + Cleared, () => Crystals, 2),
        ["energy on an island"] = Jar("island_jar", MapStaticEnergy, OnColander, () => Energy, 15),
        ["crystals on an island"] = Jar("island_crystal_jar", MapStaticCrystals, OnColander, () => Crystals, 2),
        ["egg timer"] = Place.Behind<AdvertisingMainScreenIcon>("_button", MainScreen, Rested(25), _ => { }, () => Energy, 10),
        ["energy drawer"] = Place.Behind<BuyManaDialog>("energyAdsPanelButton", BuyEnergyPanel, Rested(11),
            player => player.Answer(GamePlayer.Find<ManaValueGui>(), "_buyButton"), () => Energy, 15),
        ["second helpings"] = Place.Behind<AltarDialog>("_adsButton", Altar, Rested(11) + States.LongTable + States.Owning("porridge", 4), player =>
        {
            // He eats first, since the film only offers a second helping. The energy of the first
            // is there before the test reads Gain, so the 29 are the film's alone.
            player.Tap(GamePlayer.Thing("altar"));
            player.Answer(player.WaitFor<AltarDialog>(), "_buttonEat");
            player.Wait(1.5);
        }, () => Energy, 29),
        ["chore"] = Place.Behind<DailyQuestItem>("_navigationButton", AdvertisingPlacementType.DailyQuest, Rested(21), player => player.OpenChores(),
            () => Game.HomeWorld.Group<AdReward, IsCompleted>().HasEntities() ? 1 : 0, 1),
        ["second parcel"] = Place.Behind<PandoraBoxWindow>("_watchAd", PandoraBox, States.ParcelOffice(1), player =>
        {
            // A parcel that is already waiting is opened first; otherwise Gain would stand at 1
            // from the start and could not grow.
            if (GamePlayer.IsParcelWaiting)
                player.OpenParcel();
            player.Tap(GamePlayer.Thing("pandora_box"));
        }, () => GamePlayer.IsParcelWaiting ? 1 : 0, 1),
        ["dominoes"] = Place.Behind<Match3Reward>("doubleRewardButton", AdvertisingPlacementType.Match3, States.WithPorch() + States.Owning("energy", 500), player =>
        {
            // The game is played to its end and the dialog after it closed, because the film's
            // button sits on the reward that comes then.
            GamePlayer.Thing("match3").Remove<Timer>();
            var game = player.BeginDominoes();
            player.PlayAllMoves(game);
            player.Answer(game, "_finishButton");
            player.Answer(player.WaitFor<Match3AdDialog>(), "close");
        }, () => Energy, 5),
        ["water"] = Place.Behind<MiniGameSwipeDialog>("skipAdButton", MiniGameSwipe, Rested(23) + States.SluiceWithBoard(5), player => player.Tap(GamePlayer.Thing("sluice_middle")),
            () => GamePlayer.Thing("sluice_middle") is var sluice && (sluice.Has<Timer>() || sluice.Match(out Level level) && level > 1) ? 1 : 0, 1),
        ["short wait"] = Place.Behind<HasteBubble>("_adButton", X2, Rested(11) + States.BuildingAtWork("house", 1, 3700), player =>
        {
            // A bubble that is already open needs no tap; Press only has to find its button.
            if (GamePlayer.Find<HasteBubble>() == null)
                player.Tap(GamePlayer.Thing("house"));
        }, () => HasNoTimer(GamePlayer.Thing("house")), 1),
        ["resting pet"] = Place.Behind<AnimalGui>("_buttonAd", X2, Rested(12) + States.WithPet("toast", 30), player =>
        {
            // Gives the pet a timer before the tap, so that Gain begins at 0 and the film has
            // something to take away.
            Fox.Set(new Timer(3700));
            player.Tap(Fox);
        }, () => HasNoTimer(Fox), 1),
        ["gift twice"] = Place.Behind<RevenueDialog>("_X2Button", X2, Rested(11), _ => SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
            new Dictionary<Guid, int> { [States.GuidOf("hard")] = 3 }, null, "", "story", IncomeSource.Reward, addReward: true, WindowPriority.Low, x2mode: true), () => Crystals, 3),
    };

    /// <summary>
    /// Looked up at each use, because after a restart the pet is another entity in a newly loaded
    /// world.
    /// </summary>
    static Entity Fox => GamePlayer.Creatures("toast")[0];

    /// <summary>
    /// Names instead of places: xunit can show and serialize a string, but not the delegates a
    /// place is made of.
    /// </summary>
    public static TheoryData<string> PlaceNames => [.. Places.Keys];

    static AdvertisingPlacementState StateOf(Place place) => Ads.GetPlacementState(place.Placement, checkReady: true);

    [Theory]
    [MemberData(nameof(PlaceNames))]
    public void A_film_pays_only_when_it_is_seen_whole_and_its_place_then_rests_for_a_day(string name)
    {
        var place = Places[name];
        _player.StartIn(place.State);
        place.Start(_player);
        _player.WaitFor<FilmScreen>();
        // Read only when the film is up, so that nothing spent or won on the way to it is taken
        // for the reward.
        var before = place.Gain();
        Assert.True(Ads.IsWatching && Audio.IsPaused);

        _player.CloseFilmEarly();
        _player.Wait(1);
        Assert.False(Ads.IsWatching || Audio.IsPaused);
        // Closing early costs nothing either: the gain is unchanged and the place may be used
        // again at once.
        Assert.Equal((before, AdvertisingPlacementState.Available), (place.Gain(), StateOf(place)));

        place.Again(_player);
        _player.WatchFilm();
        _player.Wait(8);
        Assert.Equal(before + place.Worth, place.Gain());
        // The film was started twice, so Distinct folds equal reports into one. This checks which
        // reports come, for which placement and in which order, but not how many.
        Assert.Equal(
            [$"adv_start {AdvertisingManager.GetPlacement(place.Placement)}", $"adv_end {AdvertisingManager.GetPlacement(place.Placement)}"],
            _player.ReadReports().Where(report => report.Name is "adv_start" or "adv_end").Select(report => $"{report.Name} {report.Text("placement")}").Distinct());

        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        _player.Wait(1);
        // Reward and rest must both have been saved: a lost reward lowers the gain, and a lost
        // rest would let him earn it twice.
        Assert.Equal((before + place.Worth, AdvertisingPlacementState.NotAvailableByCooldown), (place.Gain(), StateOf(place)));
        _player.Away(TimeSpan.FromDays(1));
        Assert.Equal(AdvertisingPlacementState.Available, StateOf(place));
    }

    /// <summary>
    /// Six places at four moments make 24 cases: in the middle of the film, at its end, 2 frames
    /// later and 70 frames later.
    /// </summary>
    public static IEnumerable<object[]> Kills =>
        from name in new[] { "jar", "egg timer", "second helpings", "chore", "second parcel", "short wait" }
        from frames in new[] { -1, 0, 2, 70 }
        select new object[] { name, frames };

    /// <param name="frames">After the film's end; below 0 in its middle.</param>
    [Theory]
    [MemberData(nameof(Kills))]
    public void After_a_kill_the_player_has_either_the_reward_or_the_film_still_before_him(string name, int frames)
    {
        var place = Places[name];
        _player.StartIn(place.State);
        // Gives the kill a save from before the film to fall back on.
        Game.Save();
        place.Start(_player);
        _player.Wait(4);
        var before = place.Gain();
        if (frames >= 0)
            _player.WatchFilm();
        for (var i = 0; i < frames; i++)
            _player.Frame();

        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        _player.Wait(8);
        // The placement tells which outcome to expect. If it is used up, the whole reward must be
        // there; if it is still available, none of it.
        var isUsed = !StateOf(place).IsAvailable();
        Assert.Equal(before + (isUsed ? place.Worth : 0), place.Gain());
        // Killed in the middle, he must still have the film before him. Up to 2 frames after the
        // end either outcome will do, but by 70 frames the reward must have been saved.
        Assert.True(frames < 0 ? !isUsed : isUsed || frames < 70);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_banks_gift_comes_once_a_day_and_asks_for_a_film_only_late_in_the_game(bool asksForFilm)
    {
        // Level 24 is the last at which the gift comes without a film, level 25 the first that
        // asks for one.
        _player.StartIn(States.Online + States.AtLevel(asksForFilm ? 25 : 24) + States.Owning("hard", 10));
        var slot = _player.OpenBank(everything: true).Object.GetInChildren<BankDialogDailySlot>()!;
        // He starts with 10 crystals and gets 2 a day. The dialog stays open overnight, so the
        // same slot has to offer its gift again.
        foreach (var crystals in new[] { 12, 14 })
        {
            _player.Answer(slot, asksForFilm ? "_adsButton" : "_purchaseButton");
            if (asksForFilm)
                _player.WatchFilm();
            _player.Wait(0.5);
            _player.Tap(Input.MousePosition);
            Assert.Equal((crystals, false), (Held("hard"), Ads.IsWatching));
            _player.Away(TimeSpan.FromDays(1));
            _player.Frame();
        }
    }

    [Fact]
    public void Escape_ends_the_film_alone_and_a_reload_ends_it_for_good()
    {
        var place = Places["energy drawer"];
        _player.StartIn(place.State);
        place.Start(_player);
        _player.Escape();
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<FilmScreen>());

        // Looks for the button in the drawer without opening it, so this fails if Escape closed
        // more than the film.
        place.Again(_player);
        Game.Reload(superForce: false);
        _player.WaitFor<Loading>();
        _player.WaitForIsland();
        _player.Wait(9);
        Assert.False(Ads.IsWatching || Audio.IsPaused);
        // The 500 he began with: the film cut off by the reload pays nothing, and its place isn't
        // used up.
        Assert.Equal((500, AdvertisingPlacementState.Available), (Energy, StateOf(place)));
    }

    /// <summary>
    /// An icon without a button counts as not ringing, as does no icon at all.
    /// </summary>
    static bool IsRinging() => GamePlayer.Find<AdvertisingMainScreenIcon>()?.Object.GetInChildren<Button>() != null;

    [Fact]
    public void The_egg_timer_does_not_run_out_behind_a_window()
    {
        _player.StartIn(Rested(25));
        _player.WaitFor(IsRinging, atMost: 43);
        _player.OpenChores();
        // Longer than the 21 that are enough, in the last test here, for an untouched timer to run
        // out.
        _player.Wait(25);
        _player.Escape();
        _player.Wait(1);
        Assert.Equal((true, AdvertisingPlacementState.Available), (IsRinging(), Ads.GetPlacementState(MainScreen, checkReady: true)));
    }

    [Fact]
    public void The_egg_timer_leaves_a_player_who_has_bought_something()
    {
        _player.StartIn(Rested(25));
        _player.WaitFor(IsRinging, atMost: 43);
        // Written straight into the home world while the timer rings, so it has to go away by
        // itself, without a visit to the bank.
        Game.HomeWorld.Singleton.Set(new PurchasingData { TotalDollarsSpent = 5, LastPaymentTime = _player.Now });
        _player.Wait(1);
        Assert.False(IsRinging());
    }

    [Fact]
    public void The_egg_timer_comes_back_after_a_voyage_and_after_a_spell_without_ads_but_not_once_it_has_run_out()
    {
        _player.StartIn(States.ReadyToSail + Rested(25));
        _player.Wait(10);
        Game.ToIslandView("teaspoon");
        _player.Wait(12);
        Assert.False(IsRinging());

        Ads.Mediation.Service.HasAds = false;
        // Asks for an ad while there are none, so that the mediation is left without one.
        Ads.Mediation.LoadAd();
        _player.Wait(20);
        Assert.False(IsRinging());
        Ads.Mediation.Service.HasAds = true;
        // LoadAd isn't called this time: the game has to find out by itself that there are ads
        // again.
        _player.WaitFor(IsRinging, atMost: 23);

        _player.Wait(21);
        Assert.False(IsRinging());
        // Running out unused puts the place to rest just as a film does, but the energy stays at
        // 500.
        Assert.Equal((500, AdvertisingPlacementState.NotAvailableByCooldown), (Energy, Ads.GetPlacementState(MainScreen, checkReady: true)));
    }
}
