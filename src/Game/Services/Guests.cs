namespace VazuZududuv;

/// <summary>
/// When an island's bell has rung, whoever waited there comes to the Long Table. They travel while the player does, so
/// nobody vanishes in the middle of a sentence.
/// </summary>
public static class Guests
{
    public static void OnWorldLoaded()
    {
        if (Game.FieldView is not { } field || Game.CurrentWorldType == WorldType.Guest)
            return;
        foreach (var guest in Assets.LoadFolder<GuestSettings>("Guests"))
            if (Game.CurrentWorldType == WorldType.Home)
            {
                if (Find(guest).IsNull && HasRung(guest.Island))
                    Seat(guest, field);
            }
            else if (guest.Waiting != null && Find(guest.Waiting) is { IsNull: false } waiting && IsSeated(guest))
            {
                field.DestroyEntity(waiting, immediately: true);
            }
    }

    static bool HasRung(string name) => Game.IslandsController.TryGetIslandEntity(name, out var island)
        && (IslandsController.IsIslandReadyToFinish(island) || IslandsController.IsIslandDone(island, accountDeprecated: false));

    static bool IsSeated(GuestSettings guest) => !Find(Game.HomeWorld, guest.Guid).IsNull;

    static void Seat(GuestSettings guest, Field field)
    {
        // While the table is in the storage, the guest waits for the next start.
        if (!Find(Game.HomeWorld, Game.Settings.FieldEntities.Altar).Match(out Position table) || !Game.Settings.TryGet((Settings)guest.Guid, out Entity kind))
            return;
        var entity = Game.HomeWorld.CreateEntity(kind);
        entity.Set(new Position(field.TryGetFreePosition(entity, new Cell(table.x + guest.Seat.X, table.y + guest.Seat.Y))));
        entity.Set(new Serializable(nameof(Collections.Types.Animals)));
        field.AddEntity(entity);
    }

    static Entity Find(NpcObjectSettings person) => Find(Game.CurrentWorld, person.Guid);

    static Entity Find(World world, Guid kind)
    {
        foreach (var (entity, settings) in world.Group<Position>().Enumerate<Settings>())
            if (settings.Value == kind)
                return entity;
        return default;
    }
}
