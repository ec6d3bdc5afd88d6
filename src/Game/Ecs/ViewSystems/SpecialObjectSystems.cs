namespace VazuZududuv;

// Objects with rules of their own: what follows the story, and what opens a small game.
public partial class World
{
    /// <summary>A stateful object is one level up for each of its quests that is done.</summary>
    void StatefulObjectSystem() => Group().ForeachDeprecated<StatefulObjectBalance, StatefulObjectView, Level>(static (entity, balance, view, level) =>
    {
        var due = 1;
        foreach (var state in balance.Quests)
            if (Game.Quests.IsQuestCompleted(state.Quest))
                due++;
        if (level.Value == due)
            return;
        entity.Set(new Level(due));
        view.UpdateView(entity);
    });

    /// <summary>A pandora box shows its bubble while games are left, then its countdown, and then begins anew.</summary>
    void PandoraBoxSystem()
    {
        Group<PandoraBoxBalance, Timer, Without<HasteBubble>>().ForeachDeprecated<PandoraBoxGame>(static (box, game) =>
        {
            if (!game.IsAvailableFreeGame && !PandoraGames.HasGamesLeft(game))
                HasteBubble.ShowOver(box);
        });
        Group<PandoraBoxBalance, Without<Timer>>().ForeachDeprecated<HasteBubble>(static (box, bubble) =>
        {
            bubble.Hide();
            box.Remove<HasteBubble>();
        });
        Group<PandoraBoxBalance, WithAny<HasteBubble, Upgrading>>().ForeachDeprecated<PandoraBoxBubble>(static (box, bubble) =>
        {
            box.Remove<PandoraBoxBubble>();
            bubble.Hide();
        });
        Group<PandoraBoxBalance, Without<PandoraBoxBubble, HasteBubble, BuildStage, Upgrading>>().ForeachDeprecated(static box =>
        {
            if (Game.FieldView!.IsUnderFog(box))
                return;
            var bubble = Pool.GetInstance(Game.Gui!.PandoraBoxBubble, Game.FieldView.Gui!.Container);
            bubble.Show(box);
            box.Add(bubble);
        });
        Group<PandoraBoxBalance, Without<Timer, HasteBubble, BuildStage>>().ForeachDeprecated<PandoraBoxGame>(static (box, game) =>
        {
            // A game that was paid for is played first, or the free one would take its place.
            if (!game.IsAvailableFreeGame && !game.IsAvailableGame && !Game.FieldView!.IsUnderFog(box))
                PandoraGames.StartCycle(box, game);
        });
    }

    /// <summary>The porch invites to a game while it neither rests nor is being built.</summary>
    void Match3System()
    {
        Group<Match3Building, Without<Match3Bubble, HasteBubble>, Without<BuildStage, Timer>>().ForeachDeprecated(static porch =>
        {
            var bubble = Pool.GetInstance(Game.Gui!.Match3Bubble, Game.FieldView!.Gui!.Container);
            bubble.Show(porch);
            porch.Add(bubble);
        });
        Group<Match3Building, Timer>().ForeachDeprecated<Match3Bubble>(static (porch, bubble) =>
        {
            porch.Remove<Match3Bubble>();
            bubble.Hide();
        });
    }

    /// <summary>An enemy that the wheel has been spun against shows how far the player has got.</summary>
    void HealthSystem()
    {
        Group<With<EnemyView, RemoveByRoulette>, With<Index, PrefabView>, Without<Removing, Select, HealthBubble>>().ForeachDeprecated(static enemy =>
        {
            var bubble = Pool.GetInstance(Game.Gui!.HealthBubble, Game.FieldView!.Gui!.Container);
            enemy.Add(bubble);
            bubble.Show(enemy);
        });
        Group<EnemyView, RemoveByRoulette, Removing>().ForeachDeprecated<HealthBubble>(static (enemy, _) => HealthBubble.TakeOff(enemy));
    }
}
