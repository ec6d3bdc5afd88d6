/*
 * Tests the small widgets for amounts, pictures, goals and tooltips on a running island. Take
 * fetches a widget from the Pool and hangs it in the dialogs container, a test fills it, and the
 * player lets time pass or taps. The outcome is read from what is on the screen: the texts joined
 * by " | ", the images, sizes and active flags. Several tests use one widget twice, because
 * nothing of the first use may show in the second.
 */
using System.Numerics;

namespace Tests;

/// <summary>The widgets that show numbers and rewards, made from their real templates.</summary>
public sealed class AmountAndTooltipTests : PlayerTest
{
    /// <summary>
    /// A goal of 5 that counts how often its hints are asked for, so a test can see whether the
    /// magnifier did anything.
    /// </summary>
    sealed class Gathering : VazuZududuv.Goals.Goal
    {
        public int Hints { get; private set; }

        public override int NeedValue => 5;

        public override void SetIcon(EntityImage image) => image.Init("wood");

        public override void ShowHints() => Hints++;
    }

    /// <summary>
    /// Runs before each test, as Take needs Game.Gui to exist.
    /// </summary>
    public AmountAndTooltipTests() => _player.StartToIsland();

    /// <summary>
    /// The x keeps widgets apart, so that a tap on one doesn't land on another.
    /// </summary>
    static T Take<T>(string key, float x = 0) where T : Behaviour
    {
        var made = Pool.GetInstance(AddressableResources.LoadPrefab<T>(key)!, Game.Gui!.DialogsContainer);
        made.Object.Gui!.AnchoredPosition = new Vector2(x, 0);
        return made;
    }

    /// <summary>
    /// Fills a field by its name, so a renamed field fails only when the test runs.
    /// </summary>
    static void Set(Behaviour owner, string name, object part) => FieldSlot.Find(owner.GetType(), name)!.Set(owner, part);

    [Fact]
    public void A_bar_keeps_its_fill_within_its_ends_and_glides_without_garbage()
    {
        var bar = Take<ProgressBar>("Pieces/Progress");
        var fill = bar.Object.FindChild("barImage")!;
        // The full bar is 340 wide. A maximum of 0 counts as 1 and the fill stops at 340; a
        // negative value hides it, though the text still says -3; 1 of 4 gives 85. The left end
        // stays at -170 throughout.
        foreach (var (value, maximum, text, width) in new[] { (5, 0, "5/1", 340), (-3, 10, "-3/10", 0), (1, 4, "1/4", 85) })
        {
            bar.SetValues(value, maximum, false, false);
            Assert.Equal((text, width, width > 0, -170), (GamePlayer.TextsOf(bar), (int)fill.Gui!.Size.X, fill.Active, (int)(fill.LocalPosition.X + fill.Gui.Rect.X)));
        }

        bar.SetValues(3, 4, true, true);
        _player.Wait(0.1);
        Assert.Equal(3, bar.Value);
        // The value jumps to 3 at once while the fill glides from 85 to 255, so after a tenth of a
        // second it must lie strictly between.
        Assert.InRange(fill.Gui!.Size.X, 86, 254);
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        // Measured in the middle of the glide, when the bar has to redraw.
        bar.Refresh();
        Assert.Equal(garbage, GC.GetAllocatedBytesForCurrentThread());
        _player.Wait(0.4);
        Assert.Equal(("3/4", 255, 340), (GamePlayer.TextsOf(bar), fill.Gui.Size.X, bar.BarLength));
    }

    [Fact]
    public void Segments_spread_over_the_bar_and_a_part_of_one_is_faint()
    {
        // Stays inactive until the template is set, so that whatever the bar does on waking
        // already finds it.
        var root = new SceneObject("bar", Game.Gui!.DialogsContainer) { Active = false };
        var bar = root.Add<ProgressBar>();
        root.Gui!.SizeDelta = new Vector2(500, 20);
        Set(bar, "imageItemTemplate", SceneObject.CreateTemplate().Add<Image>());
        root.Active = true;

        // 2.5 makes two full segments and a third at half opacity, 100 apart. Lower values must
        // also remove the segments left from the call before.
        Assert.Equal([(-200, 1), (-100, 1), (0, 0.5f)], Show(2.5f, 5));
        Assert.Equal([(-200, 1), (-100, 1)], Show(2, 5));
        Assert.Equal([(-200, 1)], Show(1, 1));

        List<(float, float)> Show(float value, float maximum)
        {
            bar.SetValues(value, maximum, false, false);
            return root.GetAllInChildren<Image>().ConvertAll(segment => (segment.Gui.AnchoredPosition.X, segment.Color.A));
        }
    }

    [Fact]
    public void An_amount_keeps_nothing_of_its_last_use()
    {
        var amount = Take<ResourceGui>("Pieces/ResourceSlot");
        // Read before the first Init, which changes the colour because the player can't pay 9999
        // wood.
        var plain = amount.text.Color;
        amount.Init(Game.Settings.Resources.Wood, 9999, ResourceGui.Style.Need);
        Assert.Equal(Game.Settings.Fonts.NoResource.Color, amount.text.Color);
        // A resource that nobody knows still shows its amount, but the picture left from wood must
        // be switched off.
        amount.Init(Guid.NewGuid(), 4, ResourceGui.Style.Add);
        Assert.Equal(("+4", plain, false), (amount.text.Text, amount.text.Color, amount.image.image.Enabled));
    }

    [Fact]
    public void A_building_shows_the_nearest_picture_that_it_has()
    {
        var picture = Take<EntityImage>("Pieces/RewardPicture");
        Game.Settings.TryGet("bakery", out Entity bakery);
        bakery.Match(out BuildingPrefabLazyLoad building);
        var looks = building.Settings!;
        // Level 99 falls back to the last icon. Stage 99 goes past the building stages to the
        // first icon of the finished house, not to the last build icon.
        foreach (var (level, isStage, sprite) in new[] { (1, false, looks.Icons[0]), (99, false, looks.Icons[^1]), (1, true, looks.BuildIcons[0]), (99, true, looks.Icons[0]) })
        {
            picture.SetObjectImage(looks, level, isStage);
            Assert.Same(sprite, picture.image.Sprite);
        }
    }

    /// <summary>
    /// The text is an avatar and a frame with a colon between. An unknown avatar still leaves the
    /// frame, but an empty one, or a text without a colon, shows nothing at all.
    /// </summary>
    [Theory]
    [InlineData("{0}:{1}", 2)]
    [InlineData("{0}:", 1)]
    [InlineData("nonsense:{1}", 1)]
    [InlineData(":{1}", 0)]
    [InlineData("{0}", 0)]
    public void An_avatar_shows_as_much_as_its_text_names(string form, int pictures)
    {
        var avatar = Take<AvatarGui>("Pieces/Avatar");
        avatar.Init(string.Format(form, States.GuidOf("avatar_jack"), States.GuidOf("frame_plain")));
        Assert.Equal(pictures, avatar.Object.GetAllInChildren<Image>().Count);
    }

    [Fact]
    public void The_tooltip_of_a_counter_outlasts_taps_on_the_counter_only()
    {
        var place = Take<Image>("Pieces/Counter").Object.Add<ResourceTooltipPlace>();
        var tooltip = SceneObject.Copy(AddressableResources.LoadPrefab<HardTooltip>("Pieces/CrystalsNote")!, place.Object);
        Set(place, "_tooltip", tooltip);
        Assert.False(tooltip.Object.Active);
        Resource.SetValue(Game.Settings.Resources.Hard, 4711);
        // The second tap must not close the tooltip again; only the tap elsewhere further down
        // does.
        for (var i = 0; i < 2; i++)
        {
            _player.Tap(place);
            _player.Wait(1);
            Assert.Equal((true, "4711"), (tooltip.Object.Active, GamePlayer.TextsOf(tooltip)));
        }
        _player.Tap(Take<Button>("Pieces/IconButton", -500));
        _player.Wait(1);
        Assert.False(tooltip.Object.Active);
    }

    [Fact]
    public void A_reward_tooltip_stays_on_the_screen_and_reports_its_end_once()
    {
        var closed = 0;
        // Far enough to the right that a tooltip centred on the chest would run off the screen.
        var chest = Take<Button>("Pieces/IconButton", 800);
        GiftTooltip tooltip = null!;
        chest.Clicked += () => (tooltip = Pool.GetInstance(Game.Gui!.RewardTooltip, chest.Object))
            .Show(new ObjectsSet { ["wood"] = 1, ["nonsense"] = 2, ["clay"] = 3, ["hard"] = 4 }, null, chest.Object, new Vector3(0, 60, 0), () => closed++, 1, checkBounds: true);
        _player.Tap(chest);
        _player.Wait(1);

        var rect = tooltip.Object.Gui!;
        // The unknown reward is dropped, so its 2 is missing from the texts, and nothing has been
        // reported as closed yet.
        Assert.Equal(("1 | 3 | 4", 0), (GamePlayer.TextsOf(tooltip), closed));
        // The right edge stops 40 short of the screen's edge, while the arrow still points at the
        // chest.
        Assert.Equal(Game.Gui!.Object.Gui!.Size.X / 2 - 40, rect.AnchoredPosition.X + rect.Size.X / 2, 0.1);
        Assert.Equal(chest.Object.Position.X, tooltip.Object.FindChild("_arrowTransform")!.Position.X, 0.01);

        _player.Tap(Take<Button>("Pieces/IconButton", -300));
        _player.Wait(1);
        Assert.Equal((1, false), (closed, tooltip.Object.Active));
    }

    [Fact]
    public void The_time_of_one_showing_does_not_end_the_next()
    {
        var element = Take<Button>("Pieces/IconButton").Object;
        var tooltip = Take<TooltipText>("Tooltips/Building");
        tooltip.ShowTimed("first", element, 1, Vector3.Zero, new Vector2(300, 100));
        // Replaces a showing that had one second to run. That timer must not hide the new one,
        // which has no end; the third showing then proves that timing still works.
        tooltip.Show("second", element, new Vector2(300, 100));
        _player.Wait(2);
        Assert.True(tooltip.Object.Active);
        tooltip.ShowTimed("third", element, 1, Vector3.Zero, new Vector2(300, 100));
        _player.Wait(2);
        Assert.False(tooltip.Object.Active);
    }

    [Fact]
    public void The_magnifier_of_a_description_can_be_tapped()
    {
        var found = 0;
        var tooltip = Take<DescriptionTooltip>("Tooltips/Description");
        tooltip.ShowText("words", Take<Button>("Pieces/IconButton").Object, new Vector3(260, 0, 0), isSide: true, () => found++);
        // The tap must both call back once and close the tooltip.
        _player.Answer(tooltip, "_findButton");
        _player.Wait(1);
        Assert.Equal((1, false), (found, tooltip.Object.Active));
    }

    /// <summary>
    /// A value of 7 is cut to 5 and ticked, -1 to 0. The button is tried in each case, but only the
    /// open goal gives a hint; under a finished quest there is no mark either.
    /// </summary>
    [Theory]
    [InlineData(7, false, "5/5", "_doneIcon", 0)]
    [InlineData(-1, false, "0/5", "_magnifierIcon", 1)]
    [InlineData(5, true, "5/5", "", 0)]
    public void A_goal_shows_how_far_it_is_and_helps_while_it_is_open(int value, bool isQuestDone, string count, string mark, int hints)
    {
        var goal = new Gathering();
        goal.SetCurrentValue(value);
        var slot = Take<QuestGoalSlot>("Pieces/GoalSlot");
        slot.Initialize(null, goal, isQuestDone, highlightProgress: true);
        _player.Answer(slot, "_magnifierButton");
        var marks = slot.Object.GetAllInChildren<Image>().Select(image => image.Object.Name).Where(name => name.EndsWith("Icon"));
        Assert.Equal((count, mark, hints), (GamePlayer.TextsOf(slot), string.Concat(marks), goal.Hints));
    }

    [Fact]
    public void Every_goal_of_the_story_has_words()
    {
        var slot = Take<QuestGoalSlot>("Pieces/GoalSlot");
        Assert.All(Game.Quests.Definitions.SelectMany(quest => quest.Goals), goal =>
        {
            slot.Initialize(null, goal, isQuestDone: false, highlightProgress: false);
            // Wants a capitalised phrase, perhaps a second line after a colon, and then the count.
            // A slash or bar in the second line fails.
            Assert.Matches(@"^[A-Z][a-z ]+(:\n[A-Z][^/|]+)? \| \d", GamePlayer.TextsOf(slot));
        });
    }

    [Fact]
    public void An_element_waits_for_its_quests_also_after_an_island_has_shown_it()
    {
        var quest = Guid.NewGuid();
        var element = new SceneObject("waiting", Game.Gui!.DialogsContainer);
        var condition = element.Add<QuestGuiCondition>();
        (condition.Quests, condition.AlwaysShowOnIsland) = ([quest], true);
        _player.Wait(0.1);
        Assert.False(element.Active);

        // As an island leaves it.
        element.Active = true;
        _player.Wait(0.1);
        Assert.False(element.Active);

        // Without quests to wait for, the element returns. The condition must therefore keep being
        // checked while its own element is inactive.
        condition.Quests = [];
        _player.Wait(0.1);
        Assert.True(element.Active);
    }
}
