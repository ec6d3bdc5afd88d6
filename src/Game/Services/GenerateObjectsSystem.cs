namespace VazuZududuv;

/// <summary>Lets obstacles grow back at home. Each rule of the design data has a saved entity that counts down to its next round.</summary>
public static class GenerateObjectsSystem
{
    const string Collection = nameof(Collections.Types.Generations);

    public static void OnWorldLoaded()
    {
        var home = Game.HomeWorld;
        foreach (var (_, description) in Game.BalanceManager.GenerateObjectBalance)
        {
            if (!home.MultipleObjects.TryGet((Settings)description.AssetGuid, out Entity generator))
            {
                generator = home.CreateEntity();
                generator.Add((Settings)description.AssetGuid);
                generator.Add(new Serializable(Collection));
            }
            generator.Set(new GenerateBalance(description));
        }
    }

    public static void Update()
    {
        // Nothing grows where the player is just about to put something.
        if (Game.CurrentWorldType != WorldType.Home || Game.FieldView!.IsPlacing)
            return;

        // A building hides nothing yet in the frame that makes its picture.
        if (Game.HomeWorld.Group<PrefabView.Added, BuildingBalance>().HasEntities())
            return;
        foreach (var (entity, generator) in Game.HomeWorld.Group<Without<Timer>>().Enumerate<GenerateBalance>())
        {
            if (string.IsNullOrEmpty(generator.GenerationName))
                continue;
            if (Game.Settings.TryGet(generator.GenerationName, out Entity settings))
                for (var i = 0; i < generator.Count; i++)
                    if (CanGenerate(settings, generator))
                        Plant(settings, generator);
            entity.Add(new Timer(generator.GenerationTime));
        }
    }

    public static bool CanGenerate(Entity baseEntity, GenerateBalance generator)
    {
        if (baseEntity.Match(out AdReward ad) && Game.AdvertisingManager.GetPlacementState(ad.Placement, out _, checkReady: false)
                is not (AdvertisingPlacementState.FreeWithoutAdvertising or AdvertisingPlacementState.Available))
            return false;
        var isLucky = Dice.Int(0, 100) / 100f < generator.GenerationChance;
        return isLucky && Game.PlayerProfile.GetPlayerLevel() >= generator.Level
            && Game.FieldView!.GetObjectCount(generator.Zone, new ID(generator.GenerationName!)) < generator.MaxCount;
    }

    static void Plant(Entity settings, GenerateBalance generator)
    {
        var field = Game.FieldView!;
        if (!settings.Match(out Size size) || !field.TryGetRandomFreePosition(settings, generator.Zone, size, out var cell, place => IsGoodPlace(place, size)) || cell == default)
            return;
        var entity = Game.HomeWorld.CreateEntity(settings);
        entity.Add(new Position(cell));
        if (generator.IsSave)
            entity.Set(new Serializable(Collection));
        field.AddEntity(entity);
    }

    /// <summary>It shuts no way and isn't behind a building.</summary>
    public static bool IsGoodPlace(Cell place, Size size) => LeavesWaysOpen(place, size) && !HiddenGrowth.IsBuildingAt(Game.FieldView!.MiddleOf(place, size));

    /// <summary>
    /// Whoever stands beside the footprint can still walk round it. A pebble in the gap of a hedge would shut a whole
    /// part of the island, and nothing grows back where no way leads.
    /// </summary>
    static bool LeavesWaysOpen(Cell place, Cell size)
    {
        var (left, bottom, right, top) = (place.X - 1, place.Y - 1, place.X + size.X, place.Y + size.Y);
        Cell Next(Cell at) =>
            at.Y == bottom && at.X < right ? new Cell(at.X + 1, at.Y)
            : at.X == right && at.Y < top ? new Cell(at.X, at.Y + 1)
            : at.X > left ? new Cell(at.X - 1, at.Y)
            : new Cell(at.X, at.Y - 1);

        // Counts where the ring round it turns from shut to open.
        var (cell, stretches) = (new Cell(left, bottom), 0);
        for (var i = 0; i < 2 * (size.X + size.Y + 2); i++, cell = Next(cell))
            if (!IsOpen(cell) && IsOpen(Next(cell)))
                stretches++;
        return stretches <= 1;

        // What has grown in this round still counts as in reach.
        static bool IsOpen(Cell cell) => Game.FieldView is { } field && field.IsReachable(cell) && field.IsEntityWalkable(field.GetEntity(cell));
    }
}
