namespace VazuZududuv;

// An island has three stars to give: for its story, its secrets and its favours. The stars of all islands bring pets.
public sealed partial class IslandsController
{
    public const string SecretTag = "GoldSecret";

    public const int MostStars = 3;

    /// <summary>What an island earns at least when it is closed over the player's head.</summary>
    const int ConsolationStars = 2;

    public static void GetQuests(string worldName, out int complated, out int quests)
    {
        // While the game starts there is no quest service yet. Only islands whose story is over are counted then.
        complated = Game.Quests?.GetCompleteQuestsCount(worldName) ?? 0;
        quests = FindEntity(worldName).Has<ReadyToFinish>() ? complated : Game.Quests?.GetQuestsCountByWorldName(worldName) ?? 0;
    }

    public static void GetSecrets(World world, out int complated, out int count)
    {
        (complated, count) = (0, 0);
        foreach (var (entity, tag) in world.Group<WithAny<With<Obstacle>, With<RestorableObjectBalance, Level>>>().Enumerate<ObjectTag>())
            if (tag.Tag == SecretTag)
                (complated, count) = (complated + (IsHiddenSecret(entity) ? 0 : 1), count + 1);
        foreach (var (_, removed) in world.Group().Enumerate<RemovedObstacle>())
            if (removed.Tag == SecretTag)
                (complated, count) = (complated + 1, count + 1);
    }

    /// <summary>A secret that is still to be dug up or mended.</summary>
    public static bool IsHiddenSecret(Entity entity) =>
        entity.Match(out ObjectTag tag) && tag.Tag == SecretTag
        && (entity.Has<Obstacle>() || entity.Match(out RestorableObjectBalance restorable, out Level level) && level < restorable.LevelsCount);

    public static void GetSideQuests(World world, out int complated, out int quests) =>
        (complated, quests) = (world.Group<SideQuest, IsCompleted>().GetCount(), world.Group<SideQuest>().GetCount());

    /// <summary>Where there is nothing to do, the star is earned.</summary>
    public static int GetIslandStars(World world)
    {
        GetQuests(world.Name, out var questsDone, out var quests);
        GetSecrets(world, out var secretsFound, out var secrets);
        GetSideQuests(world, out var favoursDone, out var favours);
        return Star(questsDone, quests) + Star(secretsFound, secrets) + Star(favoursDone, favours);

        static int Star(int done, int all) => done >= all ? 1 : 0;
    }

    /// <summary>None until the island's bell rings.</summary>
    public static int CalcIslandStars(Entity entity, World world) =>
        IsIslandDone(entity, accountDeprecated: true) || IsIslandReadyToFinish(entity) ? GetIslandStars(world) : 0;

    /// <summary>Raises the stars of an island to what its save has earned, and to two at least.</summary>
    public static void SetStars(Entity entity)
    {
        if (!entity.Match(out Island island) || entity.Has<EventIslandTag>())
            return;
        var stars = ConsolationStars;
        if (Game.LoadIslandFromSave(island.Name) is { } world)
        {
            // A save doesn't say what kind of thing its objects are.
            Game.LoadSettings(world);
            stars = Math.Max(stars, CalcIslandStars(entity, world));
            world.Dispose();
        }
        RaiseStars(entity, stars);
    }

    /// <summary>False when the island has as many. Event islands have none.</summary>
    public static bool RaiseStars(Entity entity, int stars)
    {
        if (!entity.Match(out Island island) || entity.Has<EventIslandTag>() || island.Meta is not { } meta || meta.Stars >= stars)
            return false;
        meta.Stars = stars;
        entity.Set(island);
        return true;
    }

    public static int CountStars()
    {
        var stars = 0;
        foreach (var (_, island) in Game.HomeWorld.Group().Enumerate<Island>())
            stars += island.Meta?.Stars ?? 0;
        return stars;
    }

    /// <summary>What the islands of the story still have to give. One that is closed gives nothing more.</summary>
    static int CountStarsLeft()
    {
        var stars = 0;
        foreach (var (_, island, balance) in Game.HomeWorld.Group().Enumerate<Island, IslandBalance>())
            if (balance.Description is { IslandType: IslandType.Story, IsEnabled: true } && island is { Deprecated: false, Meta: { State: not IslandState.Closed } meta })
                stars += MostStars - meta.Stars;
        return stars;
    }

    /// <summary>
    /// The settings entity of the pet that takes the fewest stars among those that the player lacks; the null entity when he
    /// has all, or can't win that many stars any more.
    /// </summary>
    public static Entity GetNextPet(out int stars)
    {
        Entity next = default;
        stars = 0;
        foreach (var (entity, pet, settings) in Game.Settings.Group().Enumerate<PetDescription, Settings>())
            if (pet.IslandStars > 0 && (next.IsNull || pet.IslandStars < stars) && !Game.HomeWorld.MultipleObjects.TryGet(settings, out _))
                (next, stars) = (entity, pet.IslandStars);
        if (stars > CountStars() + CountStarsLeft())
            (next, stars) = (default, 0);
        return next;
    }

    /// <summary>Every pet that the stars are enough for moves in at home.</summary>
    public static void UpdateStarsPet()
    {
        while (GetNextPet(out var stars) is { IsNull: false } next && stars <= CountStars() && next.Match(out PetDescription description))
        {
            var pet = Game.HomeWorld.CreateEntity(next);
            pet.Set(Pet.Create(description));
            pet.Set(new ShowRevenue());
        }
    }
}
