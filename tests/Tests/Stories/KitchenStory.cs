/*
 * Plays a building's production window from the dragged recipe to the collected dish, including
 * hastening, full queues and full storage. A test composes a State, lets Open start the game and
 * tap the kitchen, and drags recipes with Order. Results are mostly compared as one tuple of the
 * Queue letters and the amounts held, so that a wrong payment and a wrong queue are both caught.
 * Waiting is part of many cases, because an order can finish while a question is still on screen.
 */
using System.Numerics;

namespace Tests;

/// <summary>Orders are dragged into a building's queue, hastened, waited for and collected.</summary>
public sealed class KitchenStory : PlayerTest
{
    /// <summary>
    /// The usual start: 12 turnips are enough for four mashes at 3 each, and 10 crystals pay for
    /// hastening. The kitchen counts as used, so that the first order is not finished at once as a
    /// gift.
    /// </summary>
    static State Cook => States.AtLevel(8) + States.UsedKitchen + States.LongTable + States.Owning("turnip", 12) + States.Owning("hard", 10);

    /// <summary>
    /// The kitchen is looked up at each use, so a restart in the middle of a test does not leave an
    /// old entity behind.
    /// </summary>
    static Entity Kitchen => GamePlayer.Thing("kitchen");

    /// <summary>A letter for each order: done, running, waiting.</summary>
    static string Queue => string.Concat(new Multi<ProductionSession>(Kitchen).Select(order => order.IsDone ? 'd' : order.IsProgress ? 'r' : 'w'));

    /// <summary>
    /// The option is set once the game runs and before the window opens. It decides whether
    /// spending crystals brings up a further question.
    /// </summary>
    ProductionWindow Open(State state, bool askBeforeCrystals = false)
    {
        _player.StartIn(state);
        Game.Options.ConfirmHard = askBeforeCrystals;
        _player.Tap(Kitchen);
        return _player.WaitFor<ProductionWindow>();
    }

    /// <summary>
    /// The production window must be open, and it must show exactly one item for this product.
    /// </summary>
    static ProductionItem Recipe(string product) =>
        GamePlayer.Find<ProductionWindow>()!.Object.GetAllInChildren<ProductionItem>().Single(item => item.ProducedResource.Name == product);

    /// <summary>
    /// The recipe is dropped on the first slot found, whether or not that slot is taken: a free
    /// queue takes the order at its end, and a full one collects or asks first.
    /// </summary>
    void Order(string product)
    {
        _player.Drag(Recipe(product), GamePlayer.Find<ProductionSlot>()!);
        _player.Wait(0.1);
    }

    /// <summary>
    /// The absence lasts for the time left plus half a second up to two and a half, so the order
    /// ends shortly before the return. Two seconds after it the order must be done.
    /// </summary>
    [Theory]
    [InlineData(0.5)]
    [InlineData(1.5)]
    [InlineData(2.5)]
    public void An_order_that_ran_out_just_before_the_player_came_back_is_done(double secondsAgo)
    {
        _player.StartIn(States.AtLevel(8) + States.BesideTheHouse("sawpit") + States.Ordered("sawpit", done: 0, "plank"));
        var sawpit = GamePlayer.Thing("sawpit");
        // The timer is not there from the first frame, so its remaining time can be read only
        // after this wait.
        _player.WaitFor(sawpit.Has<VazuZududuv.Timer>);
        sawpit.Match(out VazuZududuv.Timer timer);
        _player.Away(timer.Remain + TimeSpan.FromSeconds(secondsAgo));
        _player.Wait(2);
        Assert.True(new Multi<ProductionSession>(sawpit)[0].IsDone);
    }

    /// <summary>
    /// This kitchen has not been used yet, so the first mash costs its 3 turnips but is finished
    /// and handed over at once. The next three orders use up the other 9.
    /// </summary>
    [Fact]
    public void The_first_order_is_a_gift_and_the_others_go_on_while_the_game_is_dead()
    {
        Open(States.AtLevel(3) + States.BuildingStanding("kitchen", 1) + States.LongTable + States.Owning("turnip", 12));
        Order("turnip_mash");
        Assert.Equal(("", 9, 1), (Queue, Held("turnip"), Held("turnip_mash")));

        for (var i = 0; i < 3; i++)
            Order("turnip_mash");
        Assert.Equal(("rww", 0), (Queue, Held("turnip")));
        _player.WaitForSave();
        // In 130 seconds two mashes are finished and the third is still running, so the queue must
        // have moved on by itself while the game was dead.
        _player.ComeBackAfter(TimeSpan.FromSeconds(130), killed: true);
        _player.Wait(1);
        Assert.Equal(("ddr", 0, 1), (Queue, Held("turnip"), Held("turnip_mash")));

        // Two quick taps must collect the two finished mashes once, 1 + 2 = 3. The restart
        // afterwards shows that the result was saved.
        _player.Tap(Kitchen);
        _player.Wait(0.5);
        _player.Tap(Kitchen);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        Assert.Equal(("r", 3), (Queue, Held("turnip_mash")));

        // The gift was given once.
        _player.Tap(Kitchen);
        _player.WaitFor<ProductionWindow>();
        _player.Wait(1);
        Assert.Equal("r", Queue);
    }

    /// <summary>
    /// One press on the haste button is followed by three more taps at the same spot. The second
    /// order, which has moved up by then, must not be hastened too: one crystal is gone, one mash
    /// is held, and one order runs.
    /// </summary>
    [Fact]
    public void An_impatient_hand_hastens_one_order_and_pays_for_one()
    {
        var window = Open(Cook + States.Ordered("kitchen", 0, "turnip_mash", "turnip_mash"));
        _player.Answer(window, "_buttonHaste");
        foreach (var pause in (double[])[0.1, 0.3, 0.3])
        {
            _player.Wait(pause);
            _player.Tap(Input.MousePosition);
        }
        _player.Wait(5);
        Assert.Equal(("r", 9, 1), (Queue, Held("hard"), Held("turnip_mash")));
        // The amount shown must have caught up with the amount held, without counting the mash
        // twice.
        Assert.Equal(1, Resource.GetValueView(States.GuidOf("turnip_mash")));
    }

    /// <summary>
    /// After one second the yes hastens the mash, which is collected, and porridge runs. After 62
    /// seconds the mash is done by itself, so the same yes must leave the 10 crystals alone and not
    /// be spent on the porridge.
    /// </summary>
    [Theory]
    [InlineData(1, "r", 9)]
    [InlineData(62, "dr", 10)]
    public void A_yes_pays_only_for_the_order_that_was_asked_about(int thinking, string queue, int crystals)
    {
        var window = Open(Cook + States.Ordered("kitchen", 0, "turnip_mash", "porridge"), askBeforeCrystals: true);
        _player.Answer(window, "_buttonHaste");
        var question = _player.WaitFor<ConfirmHardDialog>();
        _player.Wait(thinking);
        _player.Answer(question, "yesButton");
        _player.Wait(0.5);
        Assert.Equal((queue, crystals), (Queue, Held("hard")));
    }

    /// <summary>
    /// Three orders fill the queue, so it reads rww in each case. A no changes nothing. A yes
    /// finishes and collects the first mash and lets the new order in for 3 turnips; it costs a
    /// crystal after one second but none after 62, when the mash is done anyway.
    /// </summary>
    [Theory]
    [InlineData("noButton", 1, 10, 12, 0)]
    [InlineData("yesButton", 1, 9, 9, 1)]
    [InlineData("yesButton", 62, 10, 9, 1)]
    public void A_full_queue_offers_to_make_room(string answer, int thinking, int crystals, int turnips, int mash)
    {
        Open(Cook + States.Ordered("kitchen", 0, "turnip_mash", "porridge", "porridge"));
        Order("turnip_mash");
        var question = _player.WaitFor<ConfirmProductionHaste>();
        _player.Wait(thinking);
        _player.Answer(question, answer);
        _player.Wait(0.5);
        Assert.Equal(("rww", crystals, turnips, mash), (Queue, Held("hard"), Held("turnip"), Held("turnip_mash")));
    }

    /// <summary>The finished dish would stay where it is, and the new one still found no place.</summary>
    [Fact]
    public void A_full_queue_sells_no_room_while_the_Larder_is_full()
    {
        Open(Cook + States.FullStorage + States.Ordered("kitchen", 0, "turnip_mash", "porridge", "porridge"));
        Order("turnip_mash");
        // The question would have had half a second to appear, so its absence means that it was
        // not asked.
        _player.Wait(0.5);
        Assert.Null(GamePlayer.Find<ConfirmProductionHaste>());
    }

    /// <summary>
    /// The storage fills up while the last question is open: the offer to make room, or the
    /// question about crystals if that option is on. The final yes must then change neither queue
    /// nor crystals, and the window stays open.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_yes_costs_nothing_when_the_Larder_has_filled_up_meanwhile(bool askBeforeCrystals)
    {
        var window = Open(Cook + States.Ordered("kitchen", 0, "turnip_mash", "porridge", "porridge"), askBeforeCrystals);
        Order("turnip_mash");
        var question = _player.WaitFor<ConfirmProductionHaste>();
        _player.Wait(1);
        if (askBeforeCrystals)
            _player.Answer(question, "yesButton");
        States.FullStorage.Apply();
        _player.Wait(1);
        _player.Answer(askBeforeCrystals ? _player.WaitFor<ConfirmHardDialog>() : question, "yesButton");
        _player.Wait(0.5);
        Assert.Equal(("rww", 10, true), (Queue, Held("hard"), window.IsOpen));
    }

    /// <summary>
    /// After 125 seconds both mashes are done and porridge runs. Dropping a new order on the full
    /// queue collects just one of them, which is enough to make room.
    /// </summary>
    [Fact]
    public void A_drop_on_a_full_queue_collects_what_is_done_and_a_collection_leaves_a_drag_alone()
    {
        Open(Cook + States.Ordered("kitchen", 0, "turnip_mash", "turnip_mash", "porridge"));
        _player.Wait(125);
        Order("turnip_mash");
        Assert.Equal(("drw", 1), (Queue, Held("turnip_mash")));

        // The delay places this collection in the middle of the next drag. The second mash is
        // taken, the drag still ends in an order, and the two new orders have used 12 - 6 = 6
        // turnips.
        Delay.After(0.4, () => Kitchen.Add(new Collect()));
        Order("turnip_mash");
        Assert.Equal(("rww", 2, 6), (Queue, Held("turnip_mash"), Held("turnip")));
    }

    /// <summary>
    /// A dish that cannot be ordered answers with its description. For the mash 1 of 3 turnips is
    /// there, so buying must add the missing 2, after which the order starts by itself and none are
    /// left.
    /// </summary>
    [Fact]
    public void What_cannot_be_ordered_says_why_and_missing_ingredients_can_be_bought()
    {
        Open(Cook + States.Owning("turnip", 1));
        Order("pumpkin_pie");
        Assert.Contains(Strings.Name("pumpkin_pie"), GamePlayer.TextsOf(_player.WaitFor<DescriptionTooltip>()));

        Order("turnip_mash");
        Assert.Equal("", Queue);
        _player.Answer(_player.WaitFor<NoResourcesDialog>(), "_buy");
        _player.Wait(0.1);
        Assert.Equal(("r", 0), (Queue, Held("turnip")));
    }

    /// <summary>
    /// Opening the window collects nothing while there is no room: the plank stays in the queue and
    /// the reason is shown.
    /// </summary>
    [Fact]
    public void A_full_larder_says_so_and_keeps_the_order()
    {
        _player.StartIn(States.AtLevel(4) + States.BuildingStanding("sawpit", 1) + States.Ordered("sawpit", 1, "plank") + States.FullStorage);
        var (sawpit, planks) = (GamePlayer.Thing("sawpit"), Held("plank"));
        _player.Tap(sawpit);
        var window = _player.WaitFor<ProductionWindow>();
        Assert.Contains(Strings.Get("common/nospaceinstorage"), GamePlayer.TextsOf(window));
        Assert.Equal((planks, 1), (Held("plank"), new Multi<ProductionSession>(sawpit).Count));

        _player.Wait(0.6);
        _player.Escape();
        // One unit less in storage is room enough for the one plank, so the next tap collects it.
        Resource.RemoveWithoutAnalytics(States.GuidOf("wood"), 1);
        _player.Tap(sawpit);
        _player.Wait(0.1);
        Assert.Equal(planks + 1, Held("plank"));
    }

    [Fact]
    public void Too_many_dishes_lead_to_the_Long_Table_and_the_arrows_back_without_changing_the_zoom()
    {
        _player.StartIn(Cook + States.Ordered("kitchen", 1, "turnip_mash") + States.FullStorage);
        // The size is noted before the window opens, because the window moves and zooms the
        // camera.
        var zoom = Game.Camera!.Size;
        _player.Tap(Kitchen);
        _player.Answer(_player.WaitFor<ProductionWindow>(), "_row");
        _player.Answer(_player.WaitFor<AltarDialog>(), "_buttonRight");
        _player.Wait(1);
        Assert.True(GamePlayer.Find<ProductionWindow>()!.IsOpen);

        _player.Escape();
        _player.Wait(1);
        // After the way through both windows nothing may remain behind: no open window, no blocked
        // camera and no hidden signs on the field.
        Assert.Equal((false, false, false), (Game.Gui!.WindowManager.HasOpen(), Game.Camera.IsBlocked, Game.FieldView!.Gui!.IsHidden));
        Assert.Equal(zoom, Game.Camera.Size, 0.01);
    }

    /// <summary>
    /// The crystal counter is wanted as soon as an order can be hastened. It is hidden over an
    /// empty queue, appears with the first order, and stays after the hastening although the queue
    /// is empty again.
    /// </summary>
    [Fact]
    public void The_counters_make_way_until_crystals_are_asked_for()
    {
        var window = Open(Cook);
        _player.Wait(1);
        var counters = GamePlayer.Hud.topPanel.Object;
        Assert.False(counters.Active);

        Order("turnip_mash");
        _player.Wait(1);
        Assert.True(counters.Active);
        _player.Answer(window, "_buttonHaste");
        _player.Wait(1);
        Assert.Equal(("", true), (Queue, counters.Active));

        // Also when an order runs already at the opening.
        Order("turnip_mash");
        _player.Escape();
        _player.Wait(1);
        _player.Tap(Kitchen);
        _player.Wait(2);
        Assert.True(GamePlayer.Find<ProductionWindow>()!.IsOpen && counters.Active);
    }

    /// <summary>
    /// A building of 2 by 3 is centred by its real size, at 1 and 1.5 fields. One of 5 by 2 counts
    /// as 4 by 4 in both directions, so its middle lies at 2 and 2, even though its depth is less
    /// than four.
    /// </summary>
    [Theory]
    [InlineData(2, 3, 2, 3)]
    [InlineData(5, 2, 4, 4)]
    public void The_camera_is_held_on_the_building_and_a_large_one_counts_as_four_by_four(int width, int depth, int countedWidth, int countedDepth)
    {
        _player.StartIn(Cook);
        var (field, camera) = (Game.FieldView!, Game.Camera!);
        Kitchen.Match(out PrefabView view, out Position position);
        Kitchen.Set(new Size(width, depth));
        DialogUtils.MoveToTarget(Kitchen, new SceneObject("Target", Game.Gui!.DialogsContainer).Add<CanvasTarget>(), new Vector2(0, 0.75f));
        _player.Wait(0.5);

        // The expected spot is the middle of the counted area plus both offsets of the view; the
        // 0.75 given to MoveToTarget is added on top.
        var middle = field.FieldToWorldPosition(position, countedWidth / 2f, countedDepth / 2f) + view.ProductionGuiOffset + view.ProductionGuiOffset2;
        Assert.Equal(0, Vector2.Distance(middle + new Vector2(0, 0.75f), camera.Object.Position.XY()), 0.01);
        Assert.Equal((true, 5), (camera.IsBlocked, camera.Size));
    }

    /// <summary>
    /// The first drag must leave the queue empty because the recipe is not known yet. Once each
    /// goal in the unlocking dialog has been served, the same drag starts the order.
    /// </summary>
    [Fact]
    public void A_recipe_is_learnt_before_it_is_cooked()
    {
        var window = Open(States.AtLevel(25) + States.UsedKitchen + States.Owning("spice", 4) + States.Owning("plate", 4) + States.Owning("pumpkin", 2) + States.Owning("bread", 2));
        Order("pepper_stew");
        Assert.Equal("", Queue);
        _player.Answer(window, "_unlockButton");
        foreach (var slot in _player.WaitFor<UnlockResourceDialog>().Object.GetAllInChildren<UpgradeDialogGoalSlot>())
            _player.Tap(slot.Object.GetAllInChildren<Button>().Last());
        _player.Wait(3);
        Order("pepper_stew");
        Assert.Equal(("r", 0), (Queue, Held("spice")));
    }

    [Theory]
    [InlineData("kitchen")]
    [InlineData("altar")]
    public void An_open_workbench_allocates_nothing_while_no_text_changes(string building)
    {
        _player.StartIn(Cook + States.Ordered("kitchen", 0, "porridge", "porridge") + States.Owning("porridge", 2));
        _player.Tap(GamePlayer.Thing(building));
        var window = _player.WaitFor<WorkbenchDialog>();
        _player.Tap(window.Object.GetInChildren<WorkbenchItem>()!);
        _player.Wait(2);
        // The smallest of 30 frames has to be zero, so frames in which a text such as a countdown
        // changes may still allocate.
        Assert.Equal(0, Enumerable.Range(0, 30).Min(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _player.Frame();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));
    }

    /// <summary>
    /// The price is the quotient, rounded to the nearest whole number: 5 / 2 = 2.5 gives 2, 7 / 2 =
    /// 3.5 gives 4, and 6 / 4 = 1.5 gives 2.
    /// </summary>
    [Theory]
    [InlineData(5, 2, 2)]
    [InlineData(7, 2, 4)]
    [InlineData(6, 4, 2)]
    public void A_price_in_another_resource_rounds_halves_to_even(int hard, float unitPrice, int expected) =>
        Assert.Equal(expected, ProductionQueue.ConvertHardPrice(hard, unitPrice));

    /// <summary>
    /// The window has a fixed number of recipe items and ingredient rows, so design data with more
    /// of either would not fit. Unused ones are inactive and have to be counted as well.
    /// </summary>
    [Fact]
    public void The_window_has_room_for_every_recipe_of_the_design_data_and_no_price_divides_by_zero()
    {
        var window = Open(Cook).Object;
        foreach (var (_, building) in Game.BalanceManager.BuildingsBalance)
        {
            Assert.InRange(building.ProductionItems.Count, 0, window.GetAllInChildren<ProductionItem>(includeInactive: true).Count);
            foreach (var (_, product) in building.ProductionItems)
                Assert.InRange(Describe(product.Guid).RequiredItems?.Count ?? 0, 0, window.GetAllInChildren<IngredientRow>(includeInactive: true).Count);
            // The price of a hasting resource serves as a divisor, as in ConvertHardPrice, so it
            // must be above zero.
            Assert.True(building.HastingResource == Guid.Empty || Describe(building.HastingResource).Price > 0, building.Name);
        }

        static ResourceDescription Describe(Guid resource) => Game.BalanceManager.GetDescription<ResourceDescription>(resource);
    }
}
