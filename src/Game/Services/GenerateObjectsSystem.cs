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
        if (!settings.Match(out Size size) || !field.TryGetRandomFreePosition(settings, generator.Zone, size, out var cell) || cell == default)
            return;
        var entity = Game.HomeWorld.CreateEntity(settings);
        entity.Add(new Position(cell));
        if (generator.IsSave)
            entity.Set(new Serializable(Collection));
        field.AddEntity(entity);
    }
}
