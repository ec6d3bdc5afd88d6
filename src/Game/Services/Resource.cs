/*
 * Keeps two numbers for a kind of resource: the amount owned in Resource and the amount on the
 * counter in ResourceView. A gain enters through Add, which may split off what has no room, stores
 * the new amount and lets OnAdded handle levels, leagues and statistics. A payment enters through
 * Remove, which may ask first, takes the price with RemoveWithoutAnalytics and then runs the
 * caller's callback, or goes to OnLack when something is short. Gains and payments that change the
 * amount end in OnResourceChanged, which refreshes the storage size before the next one is judged.
 * A caller that adds with UpdateMode.Model alone leaves the counter behind until a View call or
 * SettleViews brings it up.
 */
namespace VazuZududuv;

/// <summary>
/// Every gain and every payment of the player goes through here. Kinds are named by the Guid of their settings; each has
/// one entity, in the world that <see cref="GetWorld"/> gives.
/// </summary>
public partial struct Resource
{
    static ResourcesSettings Known => Game.Settings.Resources;

    /// <summary>The home world keeps everything but the points of an event's pass, which count for their island alone.</summary>
    public static World GetWorld(Guid resource) => resource == Known.SweetPassCurrency ? Game.CurrentWorld : Game.HomeWorld;

    /// <summary>The kind's entity, made at its first use; null for an unknown kind.</summary>
    /// <param name="init">A new one begins with what new players have.</param>
    public static Entity GetEntity(Guid resource, bool init = false)
    {
        // An existing entity is returned as it is, so init only matters to the call that makes the
        // entity. A kind first touched through CanAdd or IsLocked begins at 0 and gets no starting
        // amount from a later call with init.
        var world = GetWorld(resource);
        if (world.UniqueObjects.TryGet(resource, out Entity entity))
            return entity;
        if (!Game.Settings.TryGet((Settings)resource, out Entity settings))
        {
            Log.Error("Can't find resource objects with guid: " + resource);
            return Entity.Null;
        }
        entity = world.CreateEntity(settings);
        // The initializer has to be read before it is removed below. Amount and counter then start
        // from the same number.
        var amount = init && entity.Match(out ResourceInitializer initializer) ? initializer.InitialCount : 0;
        entity.Add(new Resource(amount, resource));
        entity.Add(new ResourceView(amount));
        entity.Remove<ResourceInitializer>();
        entity.Add(new Serializable("Resources"));
        return entity;
    }

    /// <summary>
    /// Reads without making an entity, unlike GetEntity, so asking about a kind the player never
    /// had gives 0 and leaves the world unchanged.
    /// </summary>
    public static int GetValue(Guid resource) =>
        GetWorld(resource).UniqueObjects.TryGet(resource, out Resource amount) ? amount.Value : 0;

    /// <summary>What the counter shows.</summary>
    public static int GetValueView(Guid resource) =>
        GetWorld(resource).UniqueObjects.TryGet(resource, out ResourceView view) ? view.Value : GetValue(resource);

    /// <summary>What new players have.</summary>
    public static int GetDefaultValue(Guid resource) =>
        Game.Settings.TryGet(resource, out ResourceInitializer initializer) ? initializer.InitialCount : 0;

    /// <summary>
    /// A count of zero or less is covered without a lookup, so a free price passes even for a kind
    /// that has no entity.
    /// </summary>
    public static bool Has(Guid resource, int count) => count <= 0 || GetValue(resource) >= count;

    public static bool Has(ResourceMeta resource) => Has(resource.Guid, resource.Count);

    /// <summary>Asked every frame, so it walks the set without the interface's enumerator.</summary>
    public static bool Has(ItemsSet resources)
    {
        foreach (var (_, meta) in resources)
            if (!Has(meta))
                return false;
        // An empty set also ends here, so a price without entries counts as covered.
        return true;
    }

    public static bool Has(IReadOnlyDictionary<string, ResourceMeta> resources)
    {
        foreach (var (_, meta) in resources)
            if (!Has(meta))
                return false;
        return true;
    }

    public static bool Has(IReadOnlyDictionary<Guid, int> resources)
    {
        foreach (var (resource, count) in resources)
            if (!Has(resource, count))
                return false;
        return true;
    }

    /// <summary>The storage has room for that much more.</summary>
    public static bool CanAdd(Guid resource, int value)
    {
        // A kind that doesn't occupy storage fits in any quantity. One that does needs a
        // GlobalStorage on the home world; without it the answer is false, whereas GetRoom reports
        // unlimited room in that case, so a split then keeps everything.
        var entity = GetEntity(resource);
        return entity.Has<Resource>() && (!entity.Has<OccupyStorage>()
            || Game.HomeWorld.Singleton.Match(out GlobalStorage storage) && storage.CanAdd(value, entity.Has<DishesResourceTag>()));
    }

    /// <summary>Splits a gain into what the player can keep and what is too much.</summary>
    public static void SplitOvercapValue(Guid resource, int value, out int toIncome, out int overcap)
    {
        // The two parts add up to value: a gain of 10 with room for 4 gives 4 and 6, and with no
        // room gives 0 and 10.
        toIncome = Math.Min(value, GetRoom(resource));
        overcap = value - toIncome;
    }

    public static void SplitOvercapValue(Entity source, ResourceMeta resource, out ResourceMeta toIncome, out ResourceMeta overcap)
    {
        // A source that is itself an experience gift skips the room check and is kept whole.
        // AddReward puts any remainder back on the field, so a capped gift would leave a new gift
        // behind. The test looks at what the source holds, not at the resource passed in.
        int kept, left;
        if (source.Match(out GiftResource gift) && gift.Resource.Guid == Known.Experience)
            (kept, left) = (resource.Count, 0);
        else
            SplitOvercapValue(resource.Guid, resource.Count, out kept, out left);
        toIncome = ResourcesSettings.CreateResourceMeta(resource.Guid, kept);
        overcap = ResourcesSettings.CreateResourceMeta(resource.Guid, left);
    }

    /// <summary>
    /// Finds how much more of a kind can be kept; int.MaxValue stands for no limit. Experience is
    /// limited by the next level instead of the storage, and that limit reaches only callers that
    /// split for themselves, as AddReward does, because Add splits only after CanAdd has refused.
    /// </summary>
    static int GetRoom(Guid resource)
    {
        var entity = GetEntity(resource);
        if (!entity.Match(out Resource amount))
            return int.MaxValue;
        // With 70 owned and 100 needed for the next level there is room for 30. Having more than
        // is needed gives 0, not a negative room, and once all buildings are completed the limit
        // falls away.
        if (resource == Known.Experience)
            return Game.Olimp.AreAllBuildingsCompleted
                ? int.MaxValue
                : Math.Max(Game.BalanceManager.Profile.GetXpForLevelUp(Game.PlayerProfile.GetPlayerLevel()) - amount.Value, 0);
        // The lower bound of 0 matters to SplitOvercapValue: a negative room would become a
        // negative income and an overcap larger than the gain itself.
        return entity.Has<OccupyStorage>() && Game.HomeWorld.Singleton.Match(out GlobalStorage storage)
            ? Math.Max(storage.GetRemainingSize(entity.Has<DishesResourceTag>()), 0)
            : int.MaxValue;
    }

    // ---- gains

    /// <summary>Gives the player something. What a full storage can't take lies down on the field, unless it was paid for or promised.</summary>
    public static void Add(Guid resource, int value, Analytics.Source reason, IncomeSource incomeSource, UpdateMode updateMode = UpdateMode.All)
    {
        // Zero and negative values are ignored, so this method can't be used to take something
        // away.
        if (value < 1)
            return;
        var entity = GetEntity(resource);
        if (updateMode.HasFlag(UpdateMode.Model) && entity.Has<Resource>())
        {
            // The split needs a limited source, too little room and a field to lay the rest on.
            // Without a field view the whole gain is stored, even beyond the storage, rather than
            // lost.
            if (IsLimited(incomeSource) && !CanAdd(resource, value) && Game.FieldView is { } field)
            {
                SplitOvercapValue(resource, value, out var toIncome, out var overcap);
                Log.Info($"income: {toIncome}, overcap: {overcap}");
                if (overcap > 0)
                    field.CreateFieldResource(resource, overcap);
                // From here on only the kept part counts, for statistics and for the counter
                // below. When nothing is kept the method ends and the counter stays as it was.
                value = toIncome;
                if (value < 1)
                    return;
            }
            // The amount is read only now: what finds no place on the field comes back to the player at once.
            var total = (int)Math.Min((long)GetValue(resource) + value, int.MaxValue);
            // Stored before OnAdded runs, because the experience event there reads the balance
            // through GetValue. The sum is made as a long and capped, so a gain near int.MaxValue
            // can't wrap round to a negative amount.
            entity.Set(new Resource(total, resource));
            OnAdded(entity, resource, value, total, reason, incomeSource);
        }
        // The counter is raised by the gain and not set to the total. Gains stored earlier in
        // Model mode can therefore arrive one by one, each adding its own part.
        if (updateMode.HasFlag(UpdateMode.View) && entity.Match(out ResourceView view))
            entity.Set(new ResourceView((int)Math.Min((long)view.Value + value, int.MaxValue)));
    }

    public static void Add(ResourceMeta resource, Analytics.Source reason, IncomeSource incomeSource, UpdateMode updateMode = UpdateMode.All) =>
        Add(resource.Guid, resource.Count, reason, incomeSource, updateMode);

    public static void Add(ItemsSet resources, Analytics.Source reason, IncomeSource incomeSource, UpdateMode updateMode = UpdateMode.All)
    {
        // Entries are added one after another, so when a limited source brings more than the
        // storage can hold, the earlier entries take the room and the later ones go to the field.
        foreach (var (_, meta) in resources)
            Add(meta, reason, incomeSource, updateMode);
    }

    public static void Add(IReadOnlyDictionary<Guid, int> resources, Analytics.Source reason, IncomeSource incomeSource, UpdateMode updateMode = UpdateMode.All)
    {
        foreach (var (resource, count) in resources)
            Add(resource, count, reason, incomeSource, updateMode);
    }

    /// <summary>
    /// Lists the sources that may overfill the storage. A source not named here is limited, so a
    /// new IncomeSource value is capped unless it is added to this list.
    /// </summary>
    static bool IsLimited(IncomeSource source) =>
        source is not (IncomeSource.Reward or IncomeSource.Purchase or IncomeSource.InGamePurchase or IncomeSource.Merchant or IncomeSource.Refund);

    static void OnAdded(Entity entity, Guid resource, int amount, int total, Analytics.Source reason, IncomeSource incomeSource)
    {
        // A cheat is kept out of the accrual log and the hard currency income only. The steps
        // below, level-ups and league score among them, run for it as well.
        if (incomeSource != IncomeSource.Cheat)
        {
            if (entity.Match(out ID id))
                Analytics.LogAccrual(id, amount, reason, incomeSource);
            if (resource == Known.Hard)
                PlayerProfile.UpdateHardCurrencyIncome(amount);
        }
        if (resource == Known.Experience)
        {
            LevelUpIfReached(total);
            SendMainXpEarnedAnalyticsEvent(amount, incomeSource.ToString(), reason.ToString());
        }
        // The condition on the island applies to both sources, since the "or" belongs to the
        // pattern and binds tighter than the "&&".
        if (incomeSource is IncomeSource.Obstacle or IncomeSource.Reward && Game.CurrentWorldType == WorldType.Island)
            Game.IslandsController.LogResourceAdded(Game.CurrentWorld.Name, resource, amount);
        if (resource == Known.CompetitionCurrency)
        {
            LeaguesSystem.AddScore(amount);
            if (LeaguesSystem.IsCompetitionActive())
                Analytics.SendCompetitionCurrencyEvent(amount, reason, incomeSource);
        }
        if (reason.ToString() != "hard")
            Analytics.SendSpecificItemsSpentAnalyticsEvent(resource, amount, "", reason, 0, "earned");
        StorageSystem.Update();
        OnResourceChanged(resource, total);
    }

    /// <summary>
    /// Calls LevelUp at most once for a gain. Reaching the threshold exactly is enough, which fits
    /// GetRoom: with 70 owned and 100 needed, a capped gain of 30 makes 100 and triggers the level.
    /// </summary>
    static void LevelUpIfReached(int experience)
    {
        var profile = Game.BalanceManager.Profile;
        if (Game.HomeWorld.Singleton.Match(out PlayerLevel level) && level < profile.GetMaxLevel() && experience >= profile.GetXpForLevelUp(level))
            Game.Olimp.LevelUp();
    }

    /// <summary>Makes it exactly that much, whatever the storage says.</summary>
    public static void SetValue(Guid resource, int value)
    {
        // Amount and counter are compared separately because the counter may differ while the
        // amount is already right. No income is logged, no level-up is checked and the value isn't
        // clamped, and OnResourceChanged runs even if nothing differed.
        var entity = GetEntity(resource);
        if (entity.Match(out Resource amount) && amount.Value != value)
            entity.Set(new Resource(value, resource));
        if (entity.Match(out ResourceView view) && view.Value != value)
            entity.Set(new ResourceView(value));
        OnResourceChanged(resource, value);
    }

    public static void SetValue(ItemsSet resources)
    {
        foreach (var (_, meta) in resources)
            SetValue(meta.Guid, meta.Count);
    }

    /// <summary>
    /// Common last step of a stored gain, a payment and SetValue. The value passed is the new
    /// amount, not the change.
    /// </summary>
    static void OnResourceChanged(Guid resource, int value)
    {
        // Several goods may come in one step, and each has to find the room that the last has left.
        StorageSystem.UpdateSize();
        if (resource == Known.SweetPassCurrency)
            Game.SweetPass?.OnResourceChanged(value);
    }

    // ---- payments

    /// <summary>Takes the resource if there is enough of it.</summary>
    /// <param name="ignoreLogging">The islands' statistics don't count it.</param>
    public static bool RemoveWithoutAnalytics(Guid resource, int count, bool ignoreLogging = false)
    {
        // A payment of nothing succeeds without touching the entity, the logs or the storage.
        if (count == 0)
            return true;
        // A negative count is refused, as subtracting it would be a gain. A kind without an entity
        // is refused too, and none is made for it.
        if (count < 0 || !GetWorld(resource).UniqueObjects.TryGet(resource, out var entity, out Resource amount) || amount.Value < count)
            return false;
        var remaining = amount.Value - count;
        entity.Set(new Resource(remaining, resource));
        // The counter may trail the amount while gains are still on their way. With 50 owned, 20
        // shown and 30 paid, 20 remain and the counter stops at 0 instead of -10.
        if (entity.Match(out ResourceView view))
            entity.Set(new ResourceView(Math.Max(view.Value - count, 0)));
        // What recovers by itself begins to do so when it falls below its maximum.
        if (entity.Has<RecoveryDateTime>() && entity.Match(out Maximum maximum) && amount.Value >= maximum.Value && remaining < maximum.Value)
            entity.Set(new RecoveryDateTime(Game.Now));
        if (!ignoreLogging && Game.CurrentWorldType == WorldType.Island)
            Game.IslandsController.LogResourceRemoved(Game.CurrentWorld.Name, resource, count);
        OnResourceChanged(resource, remaining);
        return true;
    }

    /// <summary>Takes all of it or nothing.</summary>
    public static bool RemoveWithoutAnalytics(IReadOnlyDictionary<Guid, int> resources)
    {
        // The whole price is checked before the first part is taken, otherwise a lack in the
        // second kind would leave the first already paid. A Guid occurs once in the dictionary, so
        // checking each entry alone is enough.
        if (!Has(resources))
            return false;
        // Entries of zero or less pass the check above and are skipped here, so they change
        // nothing.
        foreach (var (resource, count) in resources)
            if (count > 0)
                RemoveWithoutAnalytics(resource, count);
        return true;
    }

    /// <summary>
    /// No set at all means no price, which counts as paid.
    /// </summary>
    public static bool RemoveWithoutAnalytics(ItemsSet? resources) => resources == null || RemoveWithoutAnalytics(ToCounts(resources));

    /// <summary>Lets the player pay, after a question if it costs crystals and the options say so. If something is lacking, a dialog offers it.</summary>
    /// <returns>The dialog that now has both callbacks, if any.</returns>
    public static NoResourcesDialog? Remove(
        string category, Guid resource, int count, Action? onSuccess, Action? onFailed = null, bool needConfirm = true, bool ignorePuzzleEvent = false) =>
        Remove(category, new Dictionary<Guid, int> { [resource] = count }, onSuccess, onFailed, needConfirm, ignorePuzzleEvent);

    public static void Remove(string category, ResourceMeta resource, Action? onSuccess, bool ignorePuzzleEvent = false) =>
        Remove(category, resource.Guid, resource.Count, onSuccess, ignorePuzzleEvent: ignorePuzzleEvent);

    public static NoResourcesDialog? Remove(
        string category, IReadOnlyDictionary<string, ResourceMeta> resources, Action? onSuccess, Action? onFailed = null, bool needConfirm = true) =>
        Remove(category, ToCounts(resources), onSuccess, onFailed, needConfirm);

    public static NoResourcesDialog? Remove(
        string category, IReadOnlyDictionary<Guid, int> resources, Action? onSuccess, Action? onFailed = null, bool needConfirm = true, bool ignorePuzzleEvent = false)
    {
        // A confirmed payment enters again with needConfirm off, so the question isn't repeated,
        // but the amounts are checked anew because they may have changed while the dialog was
        // open. Null is returned at once, so a caller that asks for confirmation can't read the
        // outcome from the result.
        if (needConfirm && Game.Options.ConfirmHard && resources.GetValueOrDefault(Known.Hard) > 0)
        {
            if (Game.Gui != null)
                SingletonWindowBehaviour.GetInstance<ConfirmHardDialog>().Open(resources, () => Remove(category, resources, onSuccess, onFailed, needConfirm: false, ignorePuzzleEvent), onFailed);
            else
                onFailed?.Invoke();
            // Reached with the question still open or, where there is no Gui to ask it, after
            // onFailed has been called.
            return null;
        }
        // Without a question, the payment and onSuccess both finish before this method returns.
        // RemoveObstacleNeedResource depends on that: it passes needConfirm as false and looks for
        // Removing right after the call.
        if (!RemoveWithoutAnalytics(resources))
            return OnLack(category, resources, onSuccess, onFailed);

        if (Game.PuzzleEvent.IsActive && !ignorePuzzleEvent)
            ConvertResourcesToPuzzleEventPoints(resources, category);
        if (resources.GetValueOrDefault(Known.Bombs) is > 0 and var bombs)
            Analytics.SendSpecificItemsSpentAnalyticsEvent(Known.Bombs, bombs, "", category, 0, "spent");
        Analytics.StartLogResourceExchange();
        // The finally block closes the exchange opened above even if onSuccess throws. In that
        // case the exception goes on to the caller, the price stays taken and the spend events
        // below are not pushed.
        try
        {
            onSuccess?.Invoke();
        }
        finally
        {
            // An empty price takes the other branch, since First would throw on it.
            if (resources.Count == 1)
                Analytics.EndLogResourceExchange(category, resources.First().Key, resources.First().Value);
            else
                Analytics.EndLogResourceExchange(category, resources);
        }
        // Pushed after onSuccess, so listeners find its effects in place. Entries with a count of
        // zero are announced as well.
        foreach (var (resource, count) in resources)
            Events.Push(new SpendEvent(resource, count));
        return null;
    }

    /// <summary>
    /// Opens one dialog, with energy before hard currency before the rest: a price lacking both
    /// energy and hard currency opens only BuyManaDialog. The first two dialogs don't receive the
    /// callbacks, so the payment counts as failed at once. NoResourcesDialog gets both, and
    /// onFailed isn't called here for it.
    /// </summary>
    static NoResourcesDialog? OnLack(string category, IReadOnlyDictionary<Guid, int> resources, Action? onSuccess, Action? onFailed)
    {
        if (Game.Gui is not { } gui)
        {
            onFailed?.Invoke();
            return null;
        }
        if (!Has(Known.Energy, resources.GetValueOrDefault(Known.Energy)))
            SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        else if (!Has(Known.Hard, resources.GetValueOrDefault(Known.Hard)))
            SingletonWindowBehaviour.GetInstance<NeedHardDialog>(gui.TopDialogsContainer).Open();
        else
        {
            var dialog = SingletonWindowBehaviour.GetInstance<NoResourcesDialog>(gui.TopDialogsContainer);
            dialog.Open(category, resources, onSuccess, onFailed);
            return dialog;
        }
        onFailed?.Invoke();
        return null;
    }

    /// <summary>Every counter shows what the player has, whatever was meant to fly there.</summary>
    public static void SettleViews()
    {
        Game.HomeWorld.Group().ForeachDeprecated<Resource, ResourceView>(Settle);
        // The island is settled too because GetWorld keeps the pass currency in the current world.
        // There may be no island world, and then the home world is enough.
        Game.IslandWorld?.Group().ForeachDeprecated<Resource, ResourceView>(Settle);

        static void Settle(Entity entity, Resource amount, ResourceView view)
        {
            if (view.Value != amount.Value)
                entity.Set(new ResourceView(amount.Value));
        }
    }

    /// <summary>Nothing is to be done for it: the counters listen to their resources.</summary>
    public static void UpdateAllResourceView() { }

    public static void ConvertResourcesToPuzzleEventPoints(IReadOnlyDictionary<Guid, int> resources, Analytics.Source reason)
    {
        foreach (var (resource, amount) in resources)
            ConvertResourcesToPuzzleEventPoints(resource, amount, reason);
    }

    public static void ConvertResourcesToPuzzleEventPoints(Guid resource, int amount, Analytics.Source reason)
    {
        // Only energy and hard currency earn points; other kinds in a price are passed over.
        if (resource == Known.Energy || resource == Known.Hard)
            Game.PuzzleEvent.ConvertToPuzzlePoints(resource, amount, reason);
    }

    public static Dictionary<Guid, int> ToCounts(IReadOnlyDictionary<string, ResourceMeta> resources)
    {
        var counts = new Dictionary<Guid, int>();
        // Different names may carry the same Guid, and their counts are summed: 3 and 4 become one
        // price of 7. The payment is then checked against the sum and not against each part.
        foreach (var (_, meta) in resources)
            counts[meta.Guid] = counts.GetValueOrDefault(meta.Guid) + meta.Count;
        return counts;
    }

    // ---- questions

    /// <summary>What that much would cost in hard currency, rounded down, but never nothing for something that has a price.</summary>
    public static int ConvertToHard(string name, int count) =>
        Game.BalanceManager.ResourcesBalance.GetDescription(name) is { Price: > 0 } description && count > 0
            ? Math.Max((int)(description.Price * count), 1)
            : 0;

    public static int ConvertToHard(ResourceMeta resource) => ConvertToHard(resource.Name, resource.Count);

    /// <summary>What the missing part would cost in hard currency.</summary>
    public static int GetHardOfLacksResource(ResourceMeta resource)
    {
        // With 10 needed and 7 owned, 3 are priced; with 12 owned the lack is 0 and so is the
        // cost. Hard currency itself is counted one for one and not converted.
        var lack = Math.Max(resource.Count - GetValue(resource.Guid), 0);
        return resource.Guid == Known.Hard ? lack : ConvertToHard(resource.Name, lack);
    }

    /// <summary>The player's level suffices for it.</summary>
    public static bool IsEnable(Guid resource) =>
        !Game.HomeWorld.Singleton.Match(out PlayerLevel level) || level == 0
        || !GetEntity(resource).Match(out PlayerLevelRequirement requirement) || level >= requirement;

    /// <summary>Its recipe has to be bought before it can be made.</summary>
    public static bool IsLocked(Guid resource) =>
        !GetEntity(resource).Has<IsOpen>() && Game.BalanceManager.GetDescription<ResourceDescription>(resource).UnlockResources.Count > 0;

    /// <summary>
    /// Sets the mark that IsLocked looks for. The starting amount is given only if the kind has no
    /// entity yet.
    /// </summary>
    public static void Unlock(Guid resource) => GetEntity(resource, init: true).Set(new IsOpen());

    /// <summary>How much faster the building works at its level.</summary>
    public static float GetProductionBoost(Entity building) =>
        building.Match(out BuildingBalance balance, out Level level) ? GetProductionBoost(balance, level) : 1;

    /// <summary>
    /// Levels count from 1 and the list from 0, so level 1 reads the first entry. A level outside
    /// the list, such as 0 or 6 with five levels, gives the neutral factor 1.
    /// </summary>
    public static float GetProductionBoost(BuildingBalance balance, int level) =>
        level >= 1 && level <= balance.Levels.Count ? balance.Levels[level - 1].ProductionBoostValue : 1;

    /// <summary>Puts so many times the one set and so many times the other into <paramref name="result"/>.</summary>
    public static void Union(ItemsSet resources1, int multiplier1, ItemsSet resources2, int multiplier2, ItemsSet result)
    {
        // The result is emptied first, so it must not be the same object as either input, whose
        // entries would be lost before they are read.
        result.Clear();
        foreach (var (name, meta) in resources1)
            result.Add(name, ResourcesSettings.CreateResourceMeta(name, multiplier1 * meta.Count));
        foreach (var (name, meta) in resources2)
        {
            if (!result.TryGetValue(name, out var sum))
                result.Add(name, sum = ResourcesSettings.CreateResourceMeta(name, 0));
            // The meta held in result is changed in place, which is why the loops make metas for
            // it instead of putting in those of the inputs. Twice a set with 3 of a thing and four
            // times a set with 1 of it gives 6 + 4 = 10.
            sum.SetCount(sum.Count + multiplier2 * meta.Count);
        }
    }

    static void SendMainXpEarnedAnalyticsEvent(int amount, string type, string reason)
    {
        // Read after LevelUpIfReached has run for the same gain, so the target sent belongs to the
        // level the player has by then. Without a PlayerLevel, level 0 is used.
        var level = Game.HomeWorld.Singleton.Match(out PlayerLevel found) ? found.Value : 0;
        Analytics.Event("main_xp_earned",
            ("hard_balance", GetValue(Known.Hard)), ("energy_balance", GetValue(Known.Energy)),
            ("island", Game.CurrentWorld.Name), ("current_story_island", Game.IslandsController.activeStoryIsland.Name),
            ("xp_balance", GetValue(Known.Experience)), ("xp_target", Game.BalanceManager.Profile.GetXpForLevelUp(level)),
            ("type", type), ("reason", reason), ("amount", amount));
    }
}
