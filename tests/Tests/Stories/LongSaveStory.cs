/*
 * Fills the home world with 200 records of removed obstacles and checks which of them outlast a
 * restart.
 */
namespace Tests;

public sealed class LongSaveStory : PlayerTest
{
    [Fact]
    public void A_save_does_not_grow_with_every_weed_but_keeps_all_that_quests_ask_for()
    {
        _player.StartIn(States.StoryTold);
        // Odd numbers get the lane tag, so there are 100 of each kind; those with lane all return,
        // the others only up to Game.MostRecordsAlike.
        for (var i = 0; i < 200; i++)
        {
            var record = Game.HomeWorld.CreateEntity();
            record.Add(new RemovedObstacle(i % 2 == 0 ? "" : "lane", States.GuidOf("thistle")));
            record.Add(new Serializable(nameof(Collections.Types.RemovedObstacle)));
        }
        _player.ComeBackAfter(TimeSpan.Zero);

        var tags = Game.HomeWorld.Group().Enumerate<RemovedObstacle>().Select(found => found.Component1.Tag).ToList();
        Assert.Equal((Game.MostRecordsAlike, 100), (tags.Count(tag => tag == ""), tags.Count(tag => tag == "lane")));
    }
}
