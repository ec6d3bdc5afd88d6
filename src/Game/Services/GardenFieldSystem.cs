/*
 * Compares, on each Update, the stage worked out from a bed's countdown with the one kept in its
 * session, and swaps the picture when they differ or the work animation isn't playing.
 */
namespace VazuZududuv;

/// <summary>Lets what was sown on a garden field grow before the player's eyes.</summary>
public static class GardenFieldSystem
{
    public static void Update() =>
        Game.CurrentWorld.Group().ForeachDeprecated<GardenFieldSession, BuildingPrefabLazyLoad, BuildingLevelView>(static (entity, session, look, view) =>
        {
            var stage = GetStage(entity);
            if (stage == session.Stage && view.IsWorkAnimationPlay
                || look.Settings?.GetPrefabForResource(session.Resource) is not { Length: > 0 } pictures)
                return;
            // A session still at stage 0 turns ripe in silence. The sound needs a crop that has
            // already been shown growing.
            if (stage == GardenFieldSession.MaxStage && session.Stage is > 0 and < GardenFieldSession.MaxStage)
                Game.Settings.Sounds.Game.GrowFinished.Play(fadeIn: true);
            session.Stage = stage;
            entity.Set(session);
            view.SetSession(entity, pictures[Math.Clamp(stage - 1, 0, pictures.Length - 1)]);
        });

    /// <summary>The field's countdown knows how far the crop is. A save doesn't.</summary>
    static int GetStage(Entity entity)
    {
        if (!entity.Match(out Timer timer) || timer.Length <= TimeSpan.Zero)
            return GardenFieldSession.MaxStage;
        var grown = timer.Passed / timer.Length;
        // With a MaxStage of 4, half the time gives 1 + (int)1.5 = 2. The clamp holds a full
        // countdown at 3, because only a missing or zero-length timer means ripe.
        return Math.Clamp(1 + (int)(grown * (GardenFieldSession.MaxStage - 1)), 1, GardenFieldSession.MaxStage - 1);
    }
}
