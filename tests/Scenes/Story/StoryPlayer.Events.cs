namespace TestScenes;

// A regular plays the Gravy Boat to its last chest when it first drifts by. The contests he leaves to others.
public sealed partial class StoryPlayer
{
    /// <summary>What the diary counts when he has got there.</summary>
    public const string LastChest = "last chests of the Gravy Boat";

    const string Invitation = "an_island_going_past";

    bool _hasEmptiedBoat;

    static bool IsOnBoat => Game.CurrentWorld.Name == States.FirstEvent;

    /// <summary>He has the energy for it, or what its quests have asked for.</summary>
    bool IsBoatCalling =>
        !_hasEmptiedBoat && Game.IslandsController.activeEventIsland.Name == States.FirstEvent && !_visited.Contains(States.FirstEvent)
        && (Energy >= Rested || WishesOn(States.FirstEvent).ToList() is [_, ..] needs && needs.TrueForAll(need => need.IsMet));

    static bool HasButtonsWaiting => Game.CurrentWorld.Group<EventSideQuest, IsCompleted, Without<IsCollected>>().HasEntities();

    static bool HasChestWaiting => Game.IslandsController.TryGetIslandEntity(States.FirstEvent, out var boat) && SideQuests.ListGiftsLeft(Game.CurrentWorld, boat).Count > 0;

    bool TakeWhatTheBoatPays() => IsOnBoat && (HasButtonsWaiting || HasChestWaiting) && Do("visits to the sea chests", () =>
    {
        var window = _player.OpenEvent();
        _player.TapAll(window, "_collectButton");
        _player.Wait(2);
        foreach (var (slot, chest) in PartsOf<EventGiftSlot>(window).Zip(Game.CurrentWorld.Group().Enumerate<EventQuestGift>().OrderBy(found => found.Component1.Index).ToList()))
            if (chest.Entity.Has<IsCompleted>() && !chest.Entity.Has<IsCollected>())
                Tap(PartsOf<Button>(slot)[0]);
        _hasEmptiedBoat = !Game.CurrentWorld.Group<EventQuestGift, Without<IsCollected>>().HasEntities();
        if (_hasEmptiedBoat)
            Diary.Count(LastChest);
        PutAway();
    });
}
