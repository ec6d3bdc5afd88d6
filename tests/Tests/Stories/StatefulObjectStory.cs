/*
 * Gives a jetty three levels tied to made-up quests and completes two of them out of order. After
 * each, one frame must be enough to change both the level and the sprite.
 */
namespace Tests;

public class StatefulObjectStory : PlayerTest
{
    [Fact]
    public void An_object_is_a_level_up_for_each_of_its_quests_in_whatever_order_they_are_done()
    {
        _player.StartIn(States.BesideTheHouse("saucer_jetty"));
        var jetty = GamePlayer.Thing("saucer_jetty");
        Guid[] quests = [Guid.NewGuid(), Guid.NewGuid(), Guid.NewGuid()];
        jetty.Match(out PrefabView view);
        jetty.Add(view.Object.Add<StatefulObjectView>());
        jetty.Add(new StatefulObjectBalance([.. quests.Select(static quest => new StatefulObjectLevel { Quest = quest })]));

        // The level counts finished quests and ignores their position: the third quest alone gives
        // 1 + 1 = 2, and the first one then gives 3.
        foreach (var (quest, due, look) in new[] { (quests[2], 2, "propped"), (quests[0], 3, "mended") })
        {
            Game.Quests.SetQuestDone(quest);
            _player.Frame();
            Assert.True(jetty.Match(out Level level) && level.Value == due);
            Assert.Contains(view.Object.GetAllInChildren<SpriteRenderer>(), picture => picture.Sprite == Sprites.Find($"buildings/saucer_jetty_{due}_{look}"));
        }
    }
}
