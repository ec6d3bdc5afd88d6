namespace TestScenes;

/// <summary>The prepared games that gallery and stories share. A feature adds its own in a file beside this one.</summary>
public static partial class States
{
    public static State NewPlayer => new("new player", static () => { });

    /// <summary>At the beginning of a level, without the rewards and windows of those before it.</summary>
    public static State AtLevel(int level) => new($"level {level}", () =>
    {
        Game.HomeWorld.Singleton.Set(new PlayerLevel(level));
        Game.Olimp.Initialize();

        // The experience panel reads the level when its amount is set.
        Resource.GetEntity(GuidOf("experience")).Set(new ResourceView(Resource.GetValue(GuidOf("experience"))));
        Game.GoldPass.OnLevelUp();
        Game.PuzzleEvent.OnLevelUp();
        Game.FieldView!.Gui!.OnLevelUp();
    });

    /// <summary>Exactly that much of a resource, such as "wood", whatever the storage says.</summary>
    public static State Owning(string resource, int count) => new($"{count} {resource}", () => Resource.SetValue(GuidOf(resource), count));

    /// <summary>No energy, no money, and nothing in the storage.</summary>
    public static State ShortOfEverything => new("short of everything", static () =>
    {
        var known = Game.Settings.Resources;
        foreach (var resource in Goods().Concat([known.Energy, known.Hard, GuidOf("coin")]))
            Resource.RemoveWithoutAnalytics(resource, Resource.GetValue(resource));
    });

    /// <summary>Some of everything, and no room for one more thing or dish.</summary>
    public static State FullStorage => new("full storage", static () =>
    {
        var goods = Goods();
        for (var isRoom = true; isRoom;)
        {
            isRoom = false;
            foreach (var resource in goods)
            {
                StorageSystem.UpdateSize();
                if (!Resource.CanAdd(resource, 1))
                    continue;
                Resource.SetValue(resource, Resource.GetValue(resource) + 1);
                isRoom = true;
            }
        }
    });

    public static State AskingBeforeCrystals => new("asking before crystals", static () => Game.Options.ConfirmHard = true);

    public static Guid GuidOf(string id) =>
        Game.Settings.TryGet(id, out Entity entity) && entity.Match(out Settings key) ? key.Value : throw new ArgumentException($"Nothing has the id \"{id}\".");

    /// <summary>The kinds that take room in the storage.</summary>
    static List<Guid> Goods() => [.. Game.Settings.Group<OccupyStorage>().Enumerate<Settings>().Select(found => found.Component1.Value)];
}
