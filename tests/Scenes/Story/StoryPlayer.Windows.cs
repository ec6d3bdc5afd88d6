/*
 * Deals with the window on the screen by the means of a hand. Serve picks a handler by the
 * window's type, and the handler reads the panel's parts, taps, drags or answers, and mostly
 * closes it through Leave. The bool that comes back says whether the visit counts as help. Some
 * handlers lead on to another window, as Buy does to ConfirmGui, or to FollowHint for what is
 * lacking. While an errand runs, Watch can throw Distraction or Interruption out of a wait, so a
 * handler may stop halfway, and the next turn starts from whatever is open then.
 */
namespace TestScenes;

// What he does in each kind of window, whether he has opened it, or a hint or a lesson has.
public sealed partial class StoryPlayer
{
    /// <summary>
    /// The placing prompt is asked for before the rest, so it wins over other windows open beside
    /// it. Otherwise the last open one in the list of children counts.
    /// </summary>
    static Behaviour? OpenWindow =>
        !Game.Gui!.WindowManager.HasOpen() ? null
        : Game.Gui.WindowManager.TryGet(out ConfirmGui? placing) ? placing
        : Game.Gui.Object.GetAllInChildren<WindowBehaviour>().FindLast(window => window.IsOpen);

    /// <summary>
    /// The need is what the errand came for. It is null when a window is served for its own sake,
    /// as when TakeTurn finds one open.
    /// </summary>
    bool Serve(Behaviour window, Need? need)
    {
        Diary.Note($"  {window.GetType().Name}{(need == null ? "" : $", for {need}")}");
        _player.Wait(Glance);
        // These four have handlers that lead on by themselves; from other windows an upgrade is
        // reached through their upgrade button.
        if (need == Need.Upgrade && window is not (UpgradeWindow or ShopDialog or ConfirmGui or MapWindow))
            return TurnToUpgrade(window);
        // A type without an arm falls to Dismiss, which throws if the window stays.
        return window switch
        {
            UpgradeWindow or UnlockIslandDialog or UnlockResourceDialog => Pay((WindowBehaviour)window),
            ProductionWindow workshop => Produce(workshop, need),
            GardenFieldGui bed => Sweep(bed, need),
            AltarDialog table => Dine(table, need),
            ShopDialog shop => Buy(shop),
            ConfirmGui => Place(),
            MapWindow chart => Sail(chart),
            StorageDialog storage => Barter(storage),
            LibraryDialog library => Read(library),
            DailyQuestWindow chores => TickOff(chores),
            MerchantOfferDialog merchant => Trade(merchant),
            MerchantRewardDialog reward => TurnCards(reward),
            RevenueDialog => Take(window),
            MiniGameSwipeDialog => SolveBoard(),
            PandoraBoxWindow => OpenParcel(),
            FriendsDialog => PlayDominoes(),
            SupperDialog or RouletteWindow or PortalDialog or SideQuestsDialog or BuyManaDialog or OlimpProgressionDialog => Leave(hasHelped: true),
            GoldPassSrartDialog => Leave(hasHelped: true),
            // He never buys, and says no when the Flask asks once more.
            OffersDialog or MultiOfferDialog or PiggyBankDialog => Decline(),
            // A hen has walked her bubble under his finger.
            NoResourcesDialog => Leave(hasHelped: true),
            _ => Dismiss(window),
        };
    }

    /// <summary>What he doesn't know, he closes.</summary>
    bool Dismiss(Behaviour window)
    {
        Diary.Count($"closes {window.GetType().Name}");
        if (Offers(window, "_continueButton"))
            return Take(window);
        // A question waits for its answer.
        if (window is MessageDialog && Offers(window, "no"))
            Answer(window, "no");
        else
            _player.Escape();
        // Another window coming up also counts as getting out. The exception isn't one that
        // TakeTurnOrDropIt catches, so it ends the run through TellIfLost, with the last diary
        // pages.
        return _player.Happens(() => OpenWindow != window, atMost: 5)
            ? true
            : throw new InvalidOperationException($"He can't get out of {window.GetType().Name}: {GamePlayer.TextsOf(window)}");
    }

    bool TurnToUpgrade(Behaviour window)
    {
        // The button goes by either of two names, depending on the window. Without it there is
        // nothing to upgrade here, and the visit counts as no help.
        if (PartsOf<Button>(window).Find(button => button.Object.Name is "_buttonUpgradeEnable" or "upgradeEnableButton") is not { } upgrade)
            return Leave(hasHelped: false);
        Tap(upgrade);
        return Serve(_player.WaitFor<UpgradeWindow>(), need: null);
    }

    /// <summary>
    /// Closes what is open and hands the verdict through, so that a handler can end in one
    /// expression.
    /// </summary>
    bool Leave(bool hasHelped)
    {
        PutAway();
        return hasHelped;
    }

    bool Decline()
    {
        Diary.Count("offers declined");
        _player.Escape();
        // The question can follow the closing, so he gives it a moment before he looks for it.
        _player.Wait(Glance);
        if (OpenWindow is MessageDialog question)
            Answer(question, "no");
        return true;
    }

    bool Take(Behaviour gift)
    {
        // He takes it once, where a film would double it.
        _player.Happens(() => Offers(gift, "_continueButton") || Offers(gift, "_X1Button"), atMost: 5);
        // _X1Button wins where both are offered. The result of the wait isn't looked at, so with
        // neither in sight he still goes for _continueButton.
        Answer(gift, Offers(gift, "_X1Button") ? "_X1Button" : "_continueButton");
        return true;
    }

    /// <summary>
    /// TakeTurn calls this outside RunErrand, because during an errand Watch throws Distraction as
    /// soon as a LevelUpDialog is there.
    /// </summary>
    void Celebrate(LevelUpDialog celebration)
    {
        _player.Wait(4);
        Answer(celebration, Offers(celebration, "_continueButton") ? "_continueButton" : "closeButton");
    }

    /// <summary>Hands over what he holds, and asks the way to the first thing that he lacks and that isn't being made.</summary>
    bool Pay(WindowBehaviour window)
    {
        var slots = PartsOf<UpgradeDialogGoalSlot>(window);
        var hasPaid = false;
        // The filter runs lazily, slot by slot, so the stock is looked at again after the payments
        // before it.
        foreach (var slot in slots.Where(slot => !slot.IsDone && Resource.Has(slot.Goal)))
        {
            Answer(slot, "_useTransform");
            hasPaid = true;
        }
        // The last payment may close the window, and then there is nothing left to wish for.
        foreach (var slot in slots.Where(slot => window.IsOpen && !slot.IsDone))
            Wish(new Need(slot.Goal.Guid, slot.Goal.Count));
        // With a goal of 5, 2 held and 3 in production, Outstanding gives 0, and he waits instead
        // of asking for a hint.
        bool IsToFind(UpgradeDialogGoalSlot slot) => !slot.IsDone && !IsPutAside(slot.Goal.Guid) && Outstanding(new Need(slot.Goal.Guid, slot.Goal.Count)) > 0;
        if (!window.IsOpen || slots.Find(IsToFind) is not { Goal: var goal } lacking)
            return Leave(hasPaid);
        Tap(lacking.MagnifierButton);
        // A payment counts as help even when the hint leads nowhere.
        return Try(goal.Guid, () => FollowHint(new Need(goal.Guid, goal.Count))) || hasPaid;
    }

    /// <summary>What is neither held nor ordered.</summary>
    static int Outstanding(Need need) =>
        need.Count - Resource.GetValue(need.Resource)
        - Game.HomeWorld.Group<Multi<ProductionSession>>().Enumerate<Multi<ProductionSession>>()
            .Sum(found => found.Component1.ToArray().Where(order => order.Resource == need.Name).Sum(order => order.Count));

    bool Produce(ProductionWindow window, Need? need)
    {
        // Finished goods come out first: that frees slots, and counts as help even if nothing is
        // ordered afterwards.
        var hasHelped = EmptyQueue(window);
        // Settled before need is replaced by a default below, so a default never counts as asked
        // for. IsAtHand marks an order whose ingredients Order has already counted.
        var isAsked = need is { IsAtHand: false };
        if (need == null && _isRegular)
            Wish(need = Need.More(PartsOf<ProductionItem>(window)[0].ProducedResource.Guid, 3));
        // Energy is no recipe to look for, so the Staple stands in: 1 if a hint asked for it, 3
        // otherwise.
        if (need == null || need.Resource == Game.Settings.Resources.Energy)
            need = Need.More(Staple, isAsked ? 1 : 3);
        if (PartsOf<ProductionItem>(window).Find(item => item.IsAvailable && item.ProducedResource.Guid == need.Resource) is not { } recipe)
            return Leave(hasHelped);

        var ingredients = Describe(need.Resource).RequiredItems ?? [];
        // Outstanding subtracts stock and running orders alike, so each order brings the end
        // nearer. If 4 are outstanding and an order makes 2, it goes 4, 2, 0 and he drags twice,
        // unless the queue fills up first.
        while (Outstanding(need) > 0 && !ProductionQueue.IsFull(window.OwnerEntity))
        {
            if (ingredients.Values.FirstOrDefault(ingredient => !Resource.Has(ingredient)) is { } lacking)
            {
                // Without a request he orders what the stock allows and doesn't go looking for
                // ingredients.
                if (!isAsked)
                    break;
                Tap(recipe);
                Answer(window, "ImageMagnifier");
                return FollowHint(new Need(lacking.Guid, lacking.Count)) || hasHelped;
            }
            Diary.Note($"orders {need.Name}");
            _player.Drag(recipe, PartsOf<ProductionSlot>(window)[0]);
            _player.Wait(0.3);
            EmptyQueue(window);
            hasHelped = true;
        }
        return Leave(hasHelped);
    }

    /// <summary>Takes what is done, and what costs nothing to finish.</summary>
    bool EmptyQueue(ProductionWindow window)
    {
        var taken = 0;
        // Looks at the first session and reads the list anew on each pass. If that one can be
        // neither stored nor hastened for nothing, he stops, whatever waits behind it. Hastening
        // and collecting are separate passes, and ten are the limit.
        for (; taken < 10 && new Multi<ProductionSession>(window.OwnerEntity).ToArray() is [var first, ..]; taken++)
        {
            if (first.IsDone && Resource.CanAdd(first.Revenue.Guid, first.Count))
                Tap(PartsOf<ProductionSlot>(window)[0]);
            else if (first.IsProgress && ProductionQueue.GetHastePrice(window.OwnerEntity, hard: false) is (_, 0))
                Answer(PartsOf<ProductionSlot>(window)[0], "_buttonHaste");
            else
                break;
            _player.Wait(0.3);
        }
        return taken > 0;
    }

    /// <summary>The sickle goes over the ripe beds in view, or a seed over the empty ones.</summary>
    bool Sweep(GardenFieldGui panel, Need? need)
    {
        var tools = PartsOf<GardenFieldItem>(panel);
        var bed = tools[0].Entity;
        // The panel's own bed decides the stroke: with a session it is harvested, without one it
        // is sown.
        var isRipe = bed.Has<GardenFieldSession>();
        bed.Match(out BuildingBalance balance);
        var crops = ProductionWindow.SortByLevel(balance.ProductionItems);
        // FindIndex gives -1 when there is no need or it isn't a crop here, and Max turns that
        // into 0, the first crop. The index also picks from tools below, so both lists must keep
        // the same order.
        var seed = Math.Max(crops.FindIndex(crop => crop.Guid == need?.Resource), 0);
        // A bed with a Timer is left out as still busy. The rest must be in the same state as the
        // panel's bed, and on the screen, since the drag passes over them.
        Entity[] beds = [.. Beds.Where(other => !other.Has<Timer>() && other.Has<GardenFieldSession>() == isRipe && GamePlayer.IsOnScreen(GamePlayer.ToPixel(GamePlayer.BoundsOf(other).Center)))];

        // He may have dragged the map on just as the panel came.
        if (beds.Length == 0)
            return Leave(hasHelped: false);
        Diary.Note(isRipe ? "harvests" : $"sows {crops[seed].Name}");
        _player.Drag(tools[isRipe ? 0 : seed], beds);
        _player.Wait(Glance);
        return true;
    }

    bool Dine(AltarDialog table, Need? need)
    {
        // With no meal on the table and nothing to put there, the way leads to the kitchen.
        if (!table.CanAutoDrop() && AltarMeal.GetTotal(table.OwnerEntity) == 0)
        {
            Answer(table, "_toKitchenButton");
            return FollowHint(need);
        }
        Diary.Note("eats");
        while (table.IsOpen)
            Answer(table, "_buttonEat");
        return true;
    }

    bool Buy(ShopDialog shop)
    {
        // He buys the card that a hint points at, and without a pointer nothing.
        if (PartsOf<ShopBuildingSlot>(shop).Find(card => GamePlayer.IsPointedAt(card.GetImageTransform())) is not { } wanted)
            return Leave(hasHelped: false);
        // The cost is checked for decor; for other buildings the list stays empty, and he goes on
        // to the button.
        var lacking = wanted.GetEntity().Match(out DecorBalance decor) ? decor.NeedResources.Values.Where(cost => !Resource.Has(cost)).ToList() : [];
        lacking.ForEach(cost => Wish(new Need(cost.Guid, cost.Count)));
        if (lacking.Count > 0 || wanted.Object.GetInChildren<GameButton>() is not { } button)
            return Leave(hasHelped: false);
        Tap(button);
        return Serve(_player.WaitFor<ConfirmGui>(), need: null);
    }

    bool Place()
    {
        if (!Game.FieldView!.CanAddMovingEntity())
            throw new InvalidOperationException("The shop offers the building on a place that is taken.");
        // The pattern with var matches whatever comes and merely names the thing being moved. If
        // FindRoomFor gives null, it stays where the shop put it.
        if (Game.CurrentWorld.Group<Move>().Enumerate().First() is var thing && FindRoomFor(thing) is { } room)
        {
            _player.Drag(thing, room);
            _player.LookAt(thing);
        }
        _player.Decide("ok");
        _player.Wait(Glance);
        return true;
    }

    /// <summary>The shop offers the nearest gap. He leaves a lane round a building where he can; only beds lie side by side.</summary>
    static Cell? FindRoomFor(Entity thing)
    {
        // Cells searched to either side: from x = 40 the square runs from 24 to 55.
        const int Reach = 16;
        if (!thing.Has<BuildingBalance>() || !thing.Match(out Move move, out Size size))
            return null;
        var field = Game.FieldView!;
        // Sorted by steps along both axes before filtering, so the first cell that passes is the
        // nearest. The lane is a ring one cell wide: for a 2 by 2 building, 4 by 4 cells are
        // looked at. The cast to Cell? makes "none found" null instead of a default cell.
        return Square(new Cell(move.Position.X - Reach, move.Position.Y - Reach), 2 * Reach, 2 * Reach)
            .OrderBy(cell => Math.Abs(cell.X - move.Position.X) + Math.Abs(cell.Y - move.Position.Y))
            .Where(cell => field.CanAddEntity(cell, size, field.GetAddEntityInfo(thing))
                && !Square(new Cell(cell.X - 1, cell.Y - 1), size.x + 2, size.y + 2).Select(field.GetEntity).Any(IsTooNear))
            .Cast<Cell?>().FirstOrDefault();

        bool IsTooNear(Entity other) =>
            (other.Has<BuildingBalance>() || other.Has<RestorableObjectBalance>()) && !(other.Has<GardenFieldSettings>() && thing.Has<GardenFieldSettings>());

        static IEnumerable<Cell> Square(Cell corner, int width, int depth) =>
            from x in Enumerable.Range(corner.X, width) from y in Enumerable.Range(corner.Y, depth) select new Cell(x, y);
    }

    bool Sail(MapWindow chart)
    {
        var pointed = (Behaviour?)PartsOf<MapDialogSlot>(chart).Find(slot => GamePlayer.IsPointedAt(slot.GetIslandImageTransform()))?.SelfButton
            ?? PartsOf<EventMapButton>(chart).Find(GamePlayer.IsPointedAt);
        // A regular at home with nothing pointed out has no reason to sail from here; Roam decides
        // on his voyages.
        if (_isRegular && pointed == null && !GamePlayer.IsPointedAt(chart.HomeButton) && IsAtHome)
            return Leave(hasHelped: false);
        // Without a pointer he goes to the story island from home, and home from anywhere else.
        Tap(pointed ?? (IsAtHome ? chart.GetSlot(Game.IslandsController.activeStoryIsland.Name)!.SelfButton : chart.HomeButton));
        _player.Wait(2);
        // A voyage that starts during an errand ends it through Distraction, so this is reached
        // when he is still here, perhaps before an island that wants provisions first.
        var hasHelped = OpenWindow is UnlockIslandDialog provisions && Serve(provisions, need: null);
        return Leave(hasHelped);
    }

    bool Read(LibraryDialog library)
    {
        var isNew = Offers(library, "openButton");
        if (isNew)
        {
            _player.Wait(Page);
            Answer(library, "openButton");
        }
        return Leave(isNew);
    }

    /// <summary>He does no chore for its own sake, but takes what is due.</summary>
    bool TickOff(DailyQuestWindow chores)
    {
        // The rows are searched again after each reward, until none offers its button.
        while (PartsOf<DailyQuestItem>(chores).Find(row => Offers(row, "_collectButton")) is { } done)
        {
            Answer(done, "_collectButton");
            _player.Wait(2);
        }
        // A part named _rays marks a chest that can be opened.
        if (PartsOf<DailyQuestChestSlot>(chores).Find(chest => PartsOf<Behaviour>(chest).Exists(part => part.Object.Name == "_rays")) is not { } full)
            return Leave(hasHelped: true);
        Answer(full, "_chestButton");
        return Take(_player.WaitFor<RevenueDialog>());
    }

    bool Barter(StorageDialog storage)
    {
        // A regular leaves the choice to MakeRoom. Otherwise he barters when the storage is full,
        // and then the good he holds most of; an entry without a Resource counts as 0.
        if (_isRegular)
            MakeRoom(storage);
        else if (IsStorageFull && PartsOf<StorageItem>(storage).Where(item => item.Entity.Has<OccupyStorage>())
                .MaxBy(item => item.Entity.Match(out Resource held) ? held.Value : 0) is { } spare)
        {
            Diary.Note($"barters {spare.Entity.GetId()}");
            Tap(spare);
            _player.Wait(Glance);
            for (var i = 0; i < 8; i++)
                _player.Tap(spare.Object.GetInChildren<StorageExchangeButton>()!);
        }
        return Leave(hasHelped: true);
    }

    bool FindWhatTheLevelAsks(OlimpProgressionDialog progression)
    {
        if (PartsOf<OlimpProgressionDialogItem>(progression).Find(row => !row.OlimpProgressionItemInfo.IsComplete) is not { } missing)
            return Leave(hasHelped: false);
        Tap(missing.GetTargetForHint().Get<Image>()!);
        // Need.Upgrade makes Serve look for the upgrade button in the windows on the way; other
        // goals follow the hint without a need.
        return FollowHint(missing.OlimpProgressionItemInfo.OlimpProgressionGoal == OlimpProgressionGoal.UpgradeLevel ? Need.Upgrade : null);
    }
}
