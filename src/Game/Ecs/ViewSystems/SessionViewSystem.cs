namespace VazuZududuv;

// Buildings show what they are making: they move while they work, and each order under way or done has a flyer.
public partial class World
{
    /// <summary>Between the flyers of a building, in the world's units.</summary>
    const float FlyerSpacing = 0.7f;

    /// <summary>Flyers that stand in a row are smaller, or they would cover each other.</summary>
    const float FlyerScaleInRow = 0.8f;

    readonly List<Sprite> _offerings = [];

    void SessionViewSystem()
    {
        Group<Multi<FlyResourceView>, Without<PrefabView>>().ForeachDeprecated(static entity => entity.Remove<Multi<FlyResourceView>>());
        Group<PrefabView, QueueSettings>().ForeachDeprecated<Multi<FlyResourceView>>(DropStaleFlyers);
        Group<PrefabView, Without<GardenFieldSettings, AltarSettings>>().ForeachDeprecated<BuildingLevelView>(static (entity, view) =>
            ShowWork(view, CountSessions<ProductionSession>(entity).InProgress > 0));
        foreach (var (entity, view, building) in Group<PrefabView, AltarSettings>().Enumerate<BuildingLevelView, BuildingBalance>())
        {
            if (!entity.Has<BuildStage>())
                ShowOfferings(view, building);
            ShowWork(view, CountSessions<AltarSession>(entity).InProgress > 0);
        }
        if (Game.Gui != null)
            Group<PrefabView, Without<Multi<FlyResourceView>>>().ForeachDeprecated<Multi<ProductionSession>>(ShowFlyers);
    }

    static (int Done, int InProgress) CountSessions<T>(Entity entity) where T : struct, IMultiComponent, ISession
    {
        var (done, inProgress) = (0, 0);
        if (entity.Match(out Multi<T> sessions))
            foreach (var session in sessions)
                (done, inProgress) = (done + (session.IsDone ? 1 : 0), inProgress + (session.IsProgress ? 1 : 0));
        return (done, inProgress);
    }

    static void DropStaleFlyers(Entity entity, Multi<FlyResourceView> flyers)
    {
        var (done, inProgress) = CountSessions<ProductionSession>(entity);
        var (shift, hasGap) = (GetRowStart(entity, done), false);
        foreach (var flyer in flyers)
        {
            (done, inProgress) = (done - (flyer.Session.IsDone ? 1 : 0), inProgress - (flyer.Session.IsProgress ? 1 : 0));
            hasGap |= flyer.Shift != shift;
            shift += FlyerSpacing;
        }
        if (done == 0 && inProgress == 0 && (!hasGap || QuickHand.IsAtWork))
            return;
        foreach (var flyer in flyers)
            Pool.RecycleInstance(flyer);
        entity.Remove<Multi<FlyResourceView>>();
    }

    /// <summary>Where the first flyer hangs, so that all that is done stands centred over the building.</summary>
    static float GetRowStart(Entity entity, int done) =>
        done > 1 && entity.Match(out QueueSettings queue) ? -FlyerSpacing / 2 * Math.Min(done - 1, queue.GetSize()) : 0;

    /// <summary>What is under way stands to the right of what is done.</summary>
    static void ShowFlyers(Entity entity, Multi<ProductionSession> sessions)
    {
        var (done, inProgress) = CountSessions<ProductionSession>(entity);
        if (done + inProgress == 0)
            return;
        var shift = GetRowStart(entity, done);
        foreach (var session in sessions)
            if (session.IsDone)
                Show(session);
        foreach (var session in sessions)
            if (session.IsProgress)
                Show(session);

        void Show(ProductionSession session)
        {
            var flyer = FlyResourceView.ShowOver(entity, session);
            flyer.SetPosition(shift);
            if (done + inProgress > 1)
                flyer.UpdateScale(FlyerScaleInRow);
            shift += FlyerSpacing;
        }
    }

    static void ShowWork(BuildingLevelView view, bool isAtWork)
    {
        if (isAtWork == view.IsWorkAnimationPlay)
            return;
        if (isAtWork)
            view.StartSession();
        else
            view.StopSession();
    }

    /// <summary>What the player could offer lies on the altar, as far as there are places.</summary>
    void ShowOfferings(BuildingLevelView view, BuildingBalance altar)
    {
        if (view.DropPlaces == 0 || altar.ExchangeItems == null)
            return;
        _offerings.Clear();
        foreach (var (offering, _) in altar.ExchangeItems)
            for (var left = Math.Min(Resource.GetValue(offering.Guid), view.DropPlaces - _offerings.Count); left > 0; left--)
                if (Game.Settings.TryGet(offering.Guid, out GuiImageLazyLoad picture) && picture.Sprite is { } sprite)
                    _offerings.Add(sprite);
        if (view.ShowsDrops(_offerings))
            return;
        view.ResetDropSpriteRenderers();
        foreach (var sprite in _offerings)
            view.DropSprite(sprite);
    }
}
