namespace VazuZududuv;

/// <summary>
/// Takes an obstacle from the player's wish (<see cref="ToRemove"/>) through the payment (<see cref="Removing"/>) to its
/// reward and off the field. What was paid is saved with the obstacle and what merely waits is not, so a game that is
/// ended at any moment goes on with the step that comes next.
/// </summary>
public static partial class RemoveObstacleSystem
{
    static SoundsSettings.GameSounds Sounds => Game.Settings.Sounds.Game;

    public static void Update()
    {
        var world = Game.CurrentWorld;
        world.Group<Obstacle, ToRemove.Added>().ForeachDeprecated<Obstacle>(static (entity, obstacle) => Request(entity, obstacle));

        world.Group<Obstacle, Removing, Without<WaitForActionFinished, Destroy>>()
            .ForeachDeprecated<Position, Settings, PrefabView, Size>(static (entity, _, settings, view, _) => Complete(entity, settings, view));

        world.Group<PrefabView>().ForeachDeprecated<EagleView>(static (entity, eagle) =>
        {
            if (!eagle.IsFlyComplete)
                return;
            Game.FieldView!.DestroyEntity(entity, immediately: false);
            eagle.Reset();
        });
    }

    /// <summary>An effect that was cut off when the player left the island begins anew.</summary>
    public static void OnWorldLoaded() => Game.CurrentWorld.Group<RewardPaid>().ForeachDeprecated(static entity => entity.Remove<WaitForActionFinished>());

    // ---- asking and paying

    static void Request(Entity entity, Obstacle obstacle)
    {
        if (!entity.Has<ToRemove>())
            return;
        if (entity.Match(out AdReward ad) && entity.Has<PrefabView>())
        {
            ShowAd(entity, ad.Placement);
            return;
        }
        if (!obstacle.FastRemove)
            CallHero(entity);
        else if (!entity.Has<Removing>() && !RemoveObstacleNeedResource(entity))
            Cancel(entity);
        Game.Camera?.SavePosition();
    }

    static void ShowAd(Entity entity, AdvertisingPlacementType placement)
    {
        var state = Game.AdvertisingManager.GetPlacementState(placement, out _, checkReady: true);
        if (!state.IsAvailable())
        {
            Game.Gui!.ShowPopupMessageWithKey("common/ad_not_available");
            Log.Info($"Obstacle cannot be removed with ad because it is {state}");
            Cancel(entity);
            return;
        }
        Game.AdvertisingManager.ShowAdvertising(
            placement,
            onWatched: () =>
            {
                if (!entity.IsValid() || entity.Has<Removing>())
                    return;

                // The ad was the payment: from here on the reward is the player's, whether the hero arrives or not.
                entity.Set(new Removing());
                entity.Set(new WaitForActionFinished());
                CallHero(entity);
                Game.Save();
            },
            onUnwatched: () => Cancel(entity));
    }

    static void CallHero(Entity entity)
    {
        var heroes = Game.FieldView!.HeroesActions;
        heroes.AddObstacleToRemove(entity);
        heroes.NotifyHero();
    }

    /// <summary>Takes the wish back. An obstacle that is paid for no longer waits for a hero.</summary>
    public static void Cancel(Entity entity)
    {
        entity.Remove<ToRemove>();
        if (entity.Has<RewardPaid>())
            return;
        entity.Remove<WaitForActionFinished>();
        entity.Remove<Select>();
        entity.Remove<Highlight>();
        if (entity.Match(out PrefabView view) && view.Exists())
            view.ResetTween();
    }

    /// <summary>Takes the price and marks the obstacle as <see cref="Removing"/>. False when the player can't pay now.</summary>
    public static bool RemoveObstacleNeedResource(Entity entity)
    {
        // An obstacle that a roulette removes is paid for there.
        if (!entity.Match(out ObstacleBalance balance) || balance.NeedResources is not { } cost || entity.Has<RemoveByRoulette>())
        {
            entity.Set(new Removing());
            return true;
        }
        var category = Game.GetCurrentWorldName();
        var item = !SelectSystem.IsBomb(entity) ? "obstacle" : GetTag(entity) is { Length: > 0 } tag ? tag : "bomb";
        Resource.Remove(category, cost, needConfirm: false, onSuccess: () =>
        {
            if (entity.IsValid())
                entity.Set(new Removing());
            Analytics.LogResourceExchange(category, item, 1, cost);
        });
        return entity.Has<Removing>();
    }

    // ---- going

    static void Complete(Entity entity, Settings settings, PrefabView view)
    {
        // The experience that another gift has just gathered is gone already.
        if (entity.Has<Destroy>())
            return;
        if (entity.Has<RewardPaid>())
        {
            StartRemoveEffect(entity);
            return;
        }

        if (IsExperienceGift(entity))
            CollectAllExpFieldResource(entity);
        entity.Set(new RewardPaid());
        AddObstacleProfit(entity);
        view.Object.GetInChildren<SoundEmitterBase>(includeInactive: true)?.Object.Active = true;
        if (entity.Match(out InteractionObject interaction) && interaction.InteractionType == InteractionType.CleaningStatue)
            Sounds.CleaningStatue.Play(fadeIn: true);

        var tag = GetTag(entity);
        if (!entity.Has<ObstacleReplace>() || Game.FieldView!.ReplaceObstacle(entity).IsNull)
        {
            if (Game.UltimateObstacleRemoverCheat && !SelectSystem.IsBomb(entity))
                FullRemove(entity);
            else
                StartRemoveEffect(entity);
        }

        var record = Game.CurrentWorld.CreateEntity();
        record.Add(new RemovedObstacle(tag, settings.Value));
        record.Add(new Serializable(nameof(Collections.Types.RemovedObstacle)));
        Events.Push(new ObstacleRemoveEvent(settings.Value, entity, tag));
        Game.SaveOnNextFrame = true;
    }

    /// <summary>The obstacle stays <see cref="Removing"/> while its effect plays, so nothing can select it or pay for it again.</summary>
    public static void StartRemoveEffect(Entity entity)
    {
        Sounds.VanishObject.Play(fadeIn: true);
        entity.Set(new WaitForActionFinished());
        if (entity.Match(out RemoveEffect effect))
        {
            effect.StartEffect(entity, () => FullRemove(entity));
            return;
        }
        entity.Add(effect = new RemoveEffect(new DustRemoveEffect()));
        effect.StartEffect(entity, () =>
        {
            entity.Remove<RemoveEffect>();
            FullRemove(entity);
        });
    }

    public static void FullRemove(Entity entity)
    {
        if (!entity.Match(out Settings settings, out Position position, out Size size))
            return;
        var field = Game.FieldView!;
        field.DestroyEntity(entity, immediately: false);
        field.UpdateReachable(fullUpdate: false, position, size);
        if (!entity.Has<ObjectTag>())
            entity.Add(new ObjectTag(""));
        Events.Push(new ObstacleFullRemoveEvent(settings.Value, entity, GetTag(entity)));
        Hints.Resource.ShowHint(entity);
        SelectSystem.CheckPathEntity();
        Game.SaveOnNextFrame = true;
    }

    static string GetTag(Entity entity) => entity.Match(out ObjectTag tag) ? tag.Tag ?? "" : "";
}
