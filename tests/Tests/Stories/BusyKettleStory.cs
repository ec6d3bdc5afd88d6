namespace Tests;

public sealed class BusyKettleStory : PlayerTest
{
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_frame_in_which_no_text_changes_leaves_no_garbage_while_heroes_and_animals_walk(bool withOffers, bool withEvents)
    {
        _player.StartBusy(quests: 10, withOffers, withEvents);
        Assert.InRange(Stage.Root.GetAllInChildren<FlyResourceView>().Count, 30, 60);
        Assert.Equal(10, Game.Quests.Definitions.Count(quest => Game.HomeWorld.Quests.TryGet(quest.Guid, out Entity entity) && entity.Has<IsOpen>()));
        List<Behaviour> walkers = [.. Stage.Root.GetAllInChildren<HeroView>(), .. Stage.Root.GetAllInChildren<AnimalView>()];
        var places = walkers.ConvertAll(walker => walker.Object.Position);

        // Lists grow to their size, and the next unasked save is half a minute away.
        _player.AfterFrame += static () => DrawingList.Prepare();
        _player.Wait(20);
        Game.SaveForce();

        var garbage = new GarbageWatch();
        for (var frame = 0; frame < 25 * 60; frame++)
            garbage.Watch(_player.Frame);

        // A list may still grow, a chore counts a minute of play, and the egg timer comes and goes. Who allocates as he walks does so in dozens of frames.
        Assert.True(garbage.Found.Count <= (withOffers ? 6 : 3), string.Join(", ", garbage.Found));

        var moved = walkers.Where((walker, i) => walker.Object.Position != places[i]).ToList();
        Assert.Contains(moved, walker => walker is HeroView);
        Assert.Contains(moved, walker => walker is AnimalView);
    }
}
