namespace VazuZududuv;

/// <summary>
/// Fills the Long Table. Most guests sit down when their quest is done. One who comes with an island's bell travels while
/// the player does, so nobody vanishes in the middle of a sentence.
/// </summary>
public static class Guests
{
    static IEnumerable<GuestSettings> All => Assets.LoadFolder<GuestSettings>("Guests");

    public static void OnWorldLoaded() => Gather();

    public static void OnQuestClosed()
    {
        if (Game.CurrentWorldType == WorldType.Home)
            Gather();
    }

    /// <summary>The guests take their chairs and follow the table.</summary>
    public static void OnMoved(Entity moved)
    {
        if (moved != Table)
            return;
        foreach (var guest in All)
            SendAway(guest);
        Gather();
    }

    /// <summary>Everybody at the table raises a spoon.</summary>
    public static void Cheer()
    {
        foreach (var guest in All)
            if (Find(Game.CurrentWorld, guest.Guid).Match(out NpcView view))
                view.PlayAction();
    }

    static Entity Table => Find(Game.HomeWorld, Game.Settings.FieldEntities.Altar);

    static void Gather()
    {
        if (Game.FieldView is not { } field || Game.CurrentWorldType == WorldType.Guest)
            return;
        foreach (var guest in All)
        {
            if (Game.CurrentWorldType == WorldType.Home && !IsSeated(guest) && IsInvited(guest))
                Seat(guest, field);
            if (guest.Waiting != null && IsSeated(guest))
                SendAway(guest.Waiting);
        }
    }

    static bool IsInvited(GuestSettings guest) =>
        guest.Quest != "" ? Quests.HasEndedHere(Game.Quests.GuidOf(guest.Quest)) : Game.IslandsController.HasBellRung(guest.Island);

    static bool IsSeated(GuestSettings guest) => !Find(Game.HomeWorld, guest.Guid).IsNull;

    static void Seat(GuestSettings guest, Field field)
    {
        // While the table is in the storage, the guest waits for it.
        if (!Table.Match(out Position table) || !Game.Settings.TryGet((Settings)guest.Guid, out Entity kind))
            return;
        var seat = Table.Has<SizeFlipped>() ? new Cell(guest.Seat.Y, guest.Seat.X) : guest.Seat;
        var entity = Game.HomeWorld.CreateEntity(kind);
        entity.Set(new Position(FindPlace(entity, new Cell(table.x + seat.X, table.y + seat.Y), field)));
        entity.Set(new Serializable(nameof(Collections.Types.Animals)));
        field.AddEntity(entity);
    }

    /// <summary>Whoever paves the ground round the table wouldn't want the guests to sit behind the paving, so they sit on it, too.</summary>
    static Cell FindPlace(Entity guest, Cell chair, Field field)
    {
        var places = Game.HomeWorld.Group<Road>().Enumerate<Position>().Select(static path => path.Component1.Value).Where(path => IsEmpty(path, field)).ToList();

        // Without any free ground the search gives the chair back, whatever stands there.
        var free = field.TryGetFreePosition(guest, chair);
        if (places.Count == 0 || field.GetEntity(free).IsNull)
            places.Add(free);
        return places.MinBy(place => Math.Abs(place.X - chair.X) + Math.Abs(place.Y - chair.Y));
    }

    /// <summary>Nobody sits on the path yet.</summary>
    static bool IsEmpty(Cell path, Field field)
    {
        var there = new List<Entity>();
        field.GetEntities(path, there);
        return there.Count == 1;
    }

    static void SendAway(NpcObjectSettings person)
    {
        if (Find(Game.CurrentWorld, person.Guid) is { IsNull: false } entity)
            Game.FieldView!.DestroyEntity(entity, immediately: true);
    }

    static Entity Find(World world, Guid kind)
    {
        foreach (var (entity, settings) in world.Group<Position>().Enumerate<Settings>())
            if (settings.Value == kind)
                return entity;
        return default;
    }
}
