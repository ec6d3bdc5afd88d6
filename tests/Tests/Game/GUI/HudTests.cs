/*
 * Plays the game through its HUD: the tests put the player into a State, tap buttons or change the
 * model, let time pass and read what is shown. The inherited _player drives taps, Escape and
 * frames, while GamePlayer finds elements and joins their texts with " | ". Counters, offers and
 * fades follow a change with a delay, so a frame or a wait comes before most assertions. A few
 * tests build a piece of interface from a template of their own and place it in the dialogs'
 * container.
 */
using System.Numerics;

namespace Tests;

public sealed class HudTests : PlayerTest
{
    static FieldGUI Hud => GamePlayer.Hud;
    static GUI Gui => Game.Gui!;
    static ResourcesSettings Known => Game.Settings.Resources;

    /// <summary>
    /// Buttons below the two containers are left out, so that what opens inside them is not taken
    /// for part of the HUD.
    /// </summary>
    static List<GameButton> ShownButtons => Hud.Object.GetAllInChildren<GameButton>().FindAll(button => !button.Object.IsBelow(Hud.Container) && !button.Object.IsBelow(Hud.ContainerTop));

    /// <summary>
    /// The buttons are listed once, before the first tap, so each round must bring the HUD back to
    /// where it began. An answer is an open window, a placement in progress or a popup message; the
    /// round closes the first two and waits for the message to go and the HUD to return.
    /// </summary>
    [Fact]
    public void Every_button_of_the_full_HUD_answers_and_Escape_leads_back()
    {
        _player.StartIn(States.FullHud);
        var buttons = ShownButtons;
        Assert.True(buttons.Count >= 15);
        foreach (var button in buttons)
        {
            _player.Tap(button);
            _player.Frame();
            Assert.True(Gui.WindowManager.HasOpen() || Game.FieldView!.IsPlacing || GamePlayer.Find<PopupMessage>() != null, $"\"{button.Name}\" says nothing.");
            _player.Wait(0.6);
            if (Gui.WindowManager.HasOpen())
                _player.Escape();
            if (Game.FieldView!.IsPlacing)
                Game.FieldView.CancelPlacing();
            _player.WaitFor(() => GamePlayer.Find<PopupMessage>() == null && !Hud.IsHidden);
        }
    }

    [Fact]
    public void Every_template_that_the_interface_names_is_there()
    {
        _player.StartToIsland();
        // IsSubclassOf is false for Behaviour itself, so only properties of a derived type are
        // checked. The assertion lists the names of those that are null.
        var named = typeof(GUI).GetProperties().Where(static property => property.PropertyType.IsSubclassOf(typeof(Behaviour)));
        Assert.Empty(named.Where(static property => property.GetValue(Gui) == null).Select(static property => property.Name));
    }

    [Theory]
    [InlineData("chores", "_infoButton")]
    [InlineData("season", "infoButton")]
    public void Escape_takes_the_rules_away_and_only_then_their_dialog(string kind, string button)
    {
        _player.StartIn(States.InSeason(1, 0));
        WindowBehaviour dialog = kind == "chores" ? _player.OpenChores() : _player.OpenDrawer();
        _player.Answer(dialog, button);
        _player.Wait(1);
        // The rules lie on top, so the first Escape must spend itself on them and leave the dialog
        // open for the second.
        _player.Escape();
        Assert.True(dialog.IsOpen);
        _player.Escape();
        Assert.False(dialog.IsOpen);
    }

    /// <summary>
    /// The states build on each other, and each step names only the buttons that were not there
    /// before. Level 3 adds none, hence the empty string.
    /// </summary>
    [Fact]
    public void Buttons_come_with_the_levels_and_follow_the_bombs()
    {
        _player.StartIn(States.Owning("bomb", 0));
        var known = ShownButtons;
        Assert.Equal(["_avatarButton", "_settingsButton", "map", "_merchant", "storage", "shop", "_buyButton", "hardShopButton1"], known.Select(button => button.Name));
        Assert.Equal("", NewAfter(States.AtLevel(3)));
        Assert.Equal("chores _bombAddButton _olimpProgressionButton", NewAfter(States.AtLevel(5)));
        Assert.Equal("_clansButton", NewAfter(States.AtLevel(Game.BalanceManager.Settings.ClanStartLevel)));
        Assert.Equal("_bombUseButton", NewAfter(States.Owning("bomb", 3)));
        // NewAfter reports additions only, so the disappearance of the add button has to be
        // checked on its own.
        Assert.False(Hud.BombAddButton.IsRunning);

        string NewAfter(State state)
        {
            state.Apply();
            _player.Frame();
            var added = ShownButtons.Except(known).Select(button => button.Name).ToList();
            // Moved forward on each call; otherwise buttons from earlier steps would be reported
            // again.
            known = ShownButtons;
            return string.Join(' ', added);
        }
    }

    [Fact]
    public void The_counters_answer_a_tap_and_the_bomb_button_leads_to_bombs()
    {
        // Level 5 is needed because the bomb button comes with it, and the 500 hard pay for the
        // purchase below.
        _player.StartIn(States.AtLevel(5) + States.Owning("bomb", 0) + States.Owning("hard", 500));
        // With the confirmation off, the buy button completes the purchase in one tap.
        Game.Options.ConfirmHard = false;
        _player.Tap(EventSystem.PlaceOf(Hud.Resources.GetRectTransform(Known.Hard)));
        Assert.Equal("500", GamePlayer.TextsOf(_player.WaitFor<HardTooltip>()));
        _player.Tap(EventSystem.PlaceOf(Hud.Resources.GetRectTransform(Known.Energy)));
        _player.WaitFor<BuyManaDialog>();
        _player.Wait(1);
        // Opening the energy dialog must also have taken the tooltip of the other counter away.
        Assert.Null(GamePlayer.Find<HardTooltip>());
        _player.Escape();

        _player.Tap(Hud.BombAddButton);
        _player.Answer(_player.WaitFor<BuyBombDialog>().Object.GetInChildren<BuyResourceDialogItem>(), "_buyButton");
        _player.Escape();
        // This button shows only while bombs are owned, so being able to tap it proves that the
        // purchase arrived.
        _player.Tap(Hud.BombUseButton);
        _player.WaitFor<ConfirmGui>();
    }

    [Fact]
    public void A_visitor_keeps_the_chart_and_it_takes_him_home()
    {
        _player.StartToIsland();
        // The island visited is a second copy of the home island, so it is told apart by the world
        // object and the world type, not by its name.
        var other = Game.LoadIslandFromBalance(Game.HomeIslandName);
        Game.LoadSettings(other);
        Game.ToGuestView(other);
        // Waits for the loading overlay to clear as well, since the buttons are read right
        // afterwards.
        _player.WaitFor(() => Game.CurrentWorld == other && Game.Gui!.LoadingAlpha == 0);
        Assert.Equal(["_avatarButton", "_settingsButton", "map"], ShownButtons.Select(button => button.Name));

        // Home is also sailed to by its name.
        var name = Strings.Islands.IslandName(Game.HomeIslandName);
        _player.Tap(EventSystem.PlaceOf(_player.OpenChart().Object.GetAllInChildren<Label>().Find(label => label.Text == name)!.Object));
        _player.WaitFor(() => Game.CurrentWorldType == WorldType.Home);
    }

    /// <summary>
    /// Six taps have five pauses between them: about 1 second in all at 0.2, which is quick enough,
    /// and 3 seconds at 0.6, which is not. Without the debug flag even quick taps do nothing.
    /// </summary>
    [Theory]
    [InlineData(true, 0.2, true)]
    [InlineData(true, 0.6, false)]
    [InlineData(false, 0.2, false)]
    public void Six_quick_taps_on_the_version_bring_up_the_buttons_for_testing(bool isDebug, double pause, bool areShown)
    {
        _player.StartToIsland();
        FieldSlot.Find(typeof(BuildSettings), "debug")!.Set(Game.Build, isDebug);
        _player.Tap(Hud.SettingsButton);
        var zone = _player.WaitFor<CheatZone>();
        for (var tap = 0; tap < 6; tap++)
        {
            // Checked before each tap, so five taps must not be enough.
            Assert.False(Gui.IsCheatsVisible);
            _player.Tap(zone);
            _player.Wait(pause);
        }
        Assert.Equal(areShown, Gui.IsCheatsVisible);
    }

    /// <summary>
    /// Hiding is counted: two hides need two shows. The first Show comes while nothing is hidden
    /// and must not be saved up, or the Hide after it would have no effect. Once a Hide has
    /// included the counters, they stay away until the last Show.
    /// </summary>
    [Fact]
    public void The_panels_come_back_when_the_last_one_who_hid_them_is_done()
    {
        _player.StartToIsland();
        Hud.Show();
        Hud.Hide(includeResource: false);
        Assert.Equal((false, true), Seen());
        Hud.Hide(includeResource: true);
        Hud.Show();
        Assert.Equal((false, false), Seen());
        Hud.Show();
        Assert.Equal((true, true), Seen());

        Gui.HideModules();
        Gui.HideModules();
        Gui.ShowModules();
        Assert.Equal((false, false), Seen());
        Gui.ShowModules();
        Assert.Equal((true, true), Seen());

        (bool Buttons, bool Counters) Seen()
        {
            // Gives the panels a second to finish fading before their alpha is judged.
            _player.Wait(1);
            return (IsSeen(Hud.BuildButton.Object), IsSeen(Hud.Resources.GetRectTransform(Known.Hard)));
        }

        // An element can be active yet faded out by a group above it, so both are checked.
        static bool IsSeen(SceneObject item) => item.IsActive && item.GetInParents<CanvasGroup>()!.WholeAlpha > 0.5f;
    }

    /// <summary>
    /// A unit takes three minutes: 10.5 seconds after one is spent, 169.5 remain, shown as 2m 49s.
    /// </summary>
    [Fact]
    public void The_energy_counter_counts_down_to_the_next_unit_and_knows_when_it_is_full()
    {
        _player.StartIn(States.Owning("energy", 50));
        var counter = GamePlayer.Find<ManaValueGui>()!;
        Assert.Equal("50 / 50", GamePlayer.TextsOf(counter));
        (States.Owning("energy_capacity", 60) + States.Owning("energy", 60)).Apply();
        _player.Wait(0.1);
        // Inactive labels are included because the counter has one label for the full state and
        // one for the normal state, and both must know the new capacity.
        Assert.Equal(["60/60", "60 / 60"], counter.Object.GetAllInChildren<Label>(includeInactive: true).Take(2).Select(label => label.Text));

        Resource.RemoveWithoutAnalytics(Known.Energy, 1);
        _player.Wait(10.5);
        Assert.Equal("2m 49s | 59 / 60", GamePlayer.TextsOf(counter));
        // A maximum of 75 over a capacity of 60 appears as an extra 15 behind the counter.
        Resource.GetEntity(Known.Energy).Set(new Maximum(75));
        _player.Frame();
        Assert.EndsWith("59 / 60 | 15", GamePlayer.TextsOf(counter));
    }

    [Fact]
    public void The_storage_button_warns_when_room_gets_short()
    {
        _player.StartIn(States.ShortOfEverything + States.Owning("storage_capacity", 100));
        // The amount appears at 90 of 100 but not at 89, and at 99 an exclamation mark joins it.
        // The drop to 10 at the end shows that the warning goes away again.
        foreach (var (wood, texts) in new[] { (89, "Larder"), (90, "Larder | 90 / 100"), (99, "Larder | 99 / 100 | !"), (10, "Larder") })
        {
            Resource.SetValue(Known.Wood, wood);
            _player.Wait(0.5);
            Assert.Equal(texts, GamePlayer.TextsOf(Hud.Storage));
        }
    }

    [Fact]
    public void Offers_come_within_seconds_and_go_with_their_timers_and_a_new_piggy_bank_begins_afresh()
    {
        _player.StartToIsland();
        // The bank below refers to this description by its name, and MaxValue makes 100 a full
        // bank and 20 a partly filled one.
        Game.BalanceManager.OffersBalance.Add(new PiggyBankDescription { Name = "piggy", MaxValue = 100 }, null, AbGroupType.A);
        var (daily, piggy) = (Hud.OffersPanel.GetDailyOfferTransform(), Hud.OffersPanel.GetPiggyIconTransform());
        // Kept for the whole test, so the last assertion can tell whether the full bank's rays
        // linger on the new one.
        var rays = piggy.GetInChildren<CanvasGroup>(includeInactive: true)!;
        Entity[] offers = [States.OnSale<DailyOfferTag>(TimeSpan.FromHours(1)), Bank(100)];
        // Offers are not picked up at once; they only have to be there after the wait.
        Assert.False(daily.IsActive || piggy.IsActive);
        _player.Wait(10);
        Assert.Equal((true, 1), (daily.IsActive, rays.Alpha));

        // Taking the timers away stands for the offers running out, and one frame must be enough
        // to remove both.
        Array.ForEach(offers, offer => offer.Remove<Timer>());
        _player.Frame();
        Assert.False(daily.IsActive || piggy.GetInChildren<Button>() != null);

        offers[1].Destroy();
        Bank(20);
        _player.Wait(8);
        Assert.EndsWith("| 20", GamePlayer.TextsOf(piggy.GetInChildren<Button>()!));
        Assert.Equal((0, false), (rays.Alpha, Tween.IsPlaying(rays.Object)));

        static Entity Bank(int saved)
        {
            var bank = States.OnSale<PiggyBankTag>(TimeSpan.FromHours(1), "piggy");
            bank.Add(new Resource(saved, Known.Energy));
            return bank;
        }
    }

    /// <summary>
    /// The boost lasts 3 seconds: after 1.5 the rest is shown as 1s, and after 4 its icon has
    /// stopped. The clan's name contains a colour tag, which must be shown as plain text.
    /// </summary>
    [Fact]
    public void A_boost_has_its_icon_until_it_ends_and_names_of_players_have_no_markup()
    {
        _player.StartIn(States.InAClan);
        States.PretendClan("<#ff0000>Red", "");
        Game.HomeWorld.Singleton.Set(new EnergyBoost(0.5f, Game.GetServerTime().AddSeconds(3)));
        EnergyBoost.Initialize();
        _player.Wait(1.5);
        Assert.Equal("1s", GamePlayer.TextsOf(Hud.BoostersPanel));
        _player.Wait(2.5);
        Assert.False(Hud.BoostersPanel.EnergyBoost.IsRunning);
        // Two values are expected, so the test also fails if either name is not on the HUD.
        Assert.Equal([false, false], Hud.Object.GetAllInChildren<Label>().Where(label => label.Text is "Marigold" or "<#ff0000>Red").Select(label => label.HasTags));
    }

    /// <summary>
    /// The tap goes to the settings button. A step that has not started blocks nothing; once
    /// started, it lets the tap through only if it names that same button.
    /// </summary>
    [Theory]
    [InlineData(false, "shop", true)]
    [InlineData(true, "shop", false)]
    [InlineData(true, "_settingsButton", true)]
    public void A_tutorial_step_lets_only_its_own_button_answer(bool isStarted, string wanted, bool answers)
    {
        _player.StartToIsland();
        var tutorial = Game.CurrentWorld.CreateEntity();
        var step = new ClickStep { UIName = wanted };
        tutorial.Add(new TutorialComponent([step], 0));
        step.IsStarted = isStarted;
        tutorial.Add(new QuestStageRuntime(0));
        _player.Tap(Hud.SettingsButton);
        Assert.Equal(answers, Gui.WindowManager.HasOpen());
    }

    [Fact]
    public void An_arrow_stands_on_its_element_or_under_it_and_goes_with_it()
    {
        _player.StartToIsland();
        var (build, gear) = (Hud.BuildButton.Object.Gui!.WorldRect, Hud.SettingsButton.Object.Gui!.WorldRect);
        Gui.Hints.Add(new Hint(Hud.BuildButton.Object, 0));
        Gui.Hints.Add(new Hint(Hud.BuildButton.Object, 90));
        Gui.Hints.Add(new Hint(Hud.SettingsButton.Object, 0));
        var arrows = Gui.Hints.Object.GetAllInChildren<HintGui>();
        // The expected tips: the middle of the build button's top edge at 0 degrees, the middle of
        // its left edge at 90, and the middle of the gear's bottom edge.
        Vector2[] tips = [build.Center with { Y = build.Top }, build.Center with { X = build.X }, gear.Center with { Y = gear.Y }];
        Assert.All(arrows.Zip(tips), pair => Assert.InRange(Vector2.Distance(pair.First.Object.Position.XY(), pair.Second), 0, 0.01f));
        // The gear's arrow is mirrored, with a Y scale of -1, because it stands under its element
        // and points up.
        Assert.Equal([1, 1, -1], arrows.Select(arrow => arrow.Object.LocalScale.Y));

        // Over the field it keeps below the counters.
        var high = new Hint();
        // At 90 percent of the screen's height the arrow would reach into the counters, so its
        // picture must be moved below them.
        high.Add(Game.Camera!.ScreenToWorldPoint(new Vector2(Screen.Width / 2, Screen.Height * 0.9f)));
        Gui.Hints.Add(high);
        _player.Frame();
        var picture = Gui.Hints.Object.GetAllInChildren<HintGui>()[^1].Object.GetInChildren<Image>()!;
        Assert.True(picture.Gui.WorldRect.Top < Hud.Resources.GetRectTransform(Known.Energy).Gui!.WorldRect.Y);
        high.Hide();

        // Both arrows on the build button must go with it, while the gear's stays for now and
        // later ends by itself, though its button is still there.
        Hud.BuildButton.Object.Active = false;
        _player.Wait(0.5);
        Assert.Equal([false, false, true], arrows.Select(arrow => arrow.IsRunning));
        _player.Wait(3);
        Assert.Null(GamePlayer.Find<HintGui>());
    }

    [Fact]
    public void A_bar_follows_its_resource_and_stars_stay_in_their_rectangle()
    {
        _player.StartIn(States.Owning("wood", 5));
        // The bar looks up its picture and label by these names, and the stars get a rectangle of
        // 400 x 200 to fill.
        var bar = SceneObject.Copy(TemplateReader.Parse("""
            <ResourceProgressbarValueGui><Image name="_progressbar" /><Label name="_text" />
              <StarsGui starTemplate="Hud/Star" density="0.3" size="400 200" />
            </ResourceProgressbarValueGui>
            """, "test"), Gui.DialogsContainer);
        bar.Get<ResourceProgressbarValueGui>()!.Initialize(Resource.GetEntity(Known.Wood), 20);
        Assert.Equal("5/20", bar.GetInChildren<Label>()!.Text);
        Resource.SetValue(Known.Wood, 6);
        _player.Wait(4);
        // 6 of 20 fill 0.3 of the bar. After a change the label holds the new amount alone,
        // without the goal.
        Assert.Equal(("6", 0.3f), (bar.GetInChildren<Label>()!.Text, MathF.Round(bar.GetInChildren<Image>()!.FillAmount, 2)));

        var sky = bar.GetInChildren<StarsGui>()!.Object;
        // Needed because Assert.All passes on an empty list.
        Assert.NotEqual(0, sky.ChildCount);
        Assert.All(sky.Children.ToArray(), star => Assert.True(sky.Gui!.Rect.Contains(star.LocalPosition.XY())));
    }

    /// <summary>
    /// Four effects share one root and one timeline, looked at after 0.45 seconds and again after 1
    /// second. The glare starts only after its offset of 0.5, so it is off at the first look and
    /// near the middle at the second.
    /// </summary>
    [Fact]
    public void A_glare_sweeps_a_picture_covers_a_highlight_pulses_and_a_clip_waits_for_its_element()
    {
        _player.StartToIsland();
        var root = SceneObject.Copy(TemplateReader.Parse("""
            <GlareGui offset="0.5" size="400 100">
              <Group name="glareTransform" size="20 20" />
              <Image sprite="gui/round"><Has.ImageShrink /></Image>
              <HighlightGui><Has.GuiRenderer /><SpriteRenderer sprite="gui/spark" /></HighlightGui>
              <Animations controller="Animations/Field" active="false" />
            </GlareGui>
            """, "test"), Gui.DialogsContainer);
        // Taken by position, so the order of the elements in the template matters.
        var (glare, picture, pulsing, clips) = (root.GetChild(0), root.GetChild(1), root.GetChild(2), root.GetChild(3));
        var sprite = pulsing.GetInChildren<SpriteRenderer>()!;
        pulsing.Get<HighlightGui>()!.Highlight();
        // Played while its element is inactive: the clip must wait and begin only when the element
        // is switched on below.
        clips.Get<Animations>()!.Play("breathe", 0);

        _player.Wait(0.45);
        Assert.False(glare.Active);
        Assert.Equal(400, picture.Gui!.Size.X, 0.01);
        Assert.Equal(0.5, sprite.Color.A, 0.1);
        clips.Active = true;
        _player.Wait(0.55);
        Assert.True(glare.Active);
        Assert.Equal(0, glare.LocalPosition.X, 20.0);
        Assert.Equal(1, sprite.Color.A, 0.1);
        Assert.True(clips.LocalScale.Y > 1);

        var reached = clips.Get<Animator>()!.NormalizedTime;
        clips.Active = false;
        _player.Wait(4);
        clips.Active = true;
        // Four seconds switched off must not advance the clip, and by then the pulse has come to
        // rest at full alpha.
        Assert.Equal((reached, 1), (clips.Get<Animator>()!.NormalizedTime, sprite.Color.A));
    }

    [Fact]
    public void The_overlay_tells_how_far_a_download_has_got()
    {
        _player.StartToIsland();
        // The overlay has to be partly visible before it can be found.
        Gui.LoadingAlpha = 0.4f;
        var overlay = GamePlayer.Find<GUILoading>()!;
        // 3.5 of 10 binary megabytes: 35 percent, with the amount cut down to 3.
        overlay.ShowDownload(3_670_016, 10_485_760);
        Assert.Contains("Loading 35% | Fetching 3 of 10 MB", GamePlayer.TextsOf(overlay));
        Assert.Same(Gui.TopLayer, Gui.GetLayer(SortingLayers.UITop));
    }

    /// <summary>
    /// A frame may allocate only if a text on the HUD changed in it. The 400 frames cover nearly 7
    /// seconds of game time, so countdowns do change on the way.
    /// </summary>
    [Fact]
    public void The_full_HUD_leaves_no_garbage_in_a_frame_in_which_no_text_changes()
    {
        _player.StartIn(States.FullHud);
        // Lets one-time work such as opening and filling panels finish before anything is
        // measured.
        _player.Wait(6);

        // Without the island and the game's own step, what is left is the interface.
        GamePlayer.Find<Game>()!.Enabled = Game.FieldView!.Object.Active = false;
        _player.Wait(1);
        var texts = GamePlayer.TextsOf(Hud);
        for (var frame = 0; frame < 400; frame++)
        {
            // The game's own step is switched off, so its clock is moved by hand to keep the
            // timers running.
            Game.Now += TimeSpan.FromSeconds(1 / 60.0);
            var before = GC.GetAllocatedBytesForCurrentThread();
            _player.Frame();
            // Taken before the texts are read, because reading them allocates too.
            var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
            var earlier = texts;
            texts = GamePlayer.TextsOf(Hud);
            Assert.True(garbage == 0 || texts != earlier, $"{garbage} bytes in frame {frame}.");
        }
    }

    /// <summary>
    /// Never starts by itself and does nothing when updated, so only the IsStarted set by the test
    /// decides whether it blocks.
    /// </summary>
    sealed class ClickStep : VazuZududuv.Tutorial.UIClickAction
    {
        public override bool CanStart() => false;
        public override void Update() { }
    }
}
