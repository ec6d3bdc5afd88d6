/*
 * Reacts to components that come and go by letting the matching view refresh itself from its
 * entity. New views get UpdateView, while the end of Upgrading calls RefreshWithAnimation. Dealing
 * and Upgrading also drive idles and mill sails, and dust covers a building while it is upgraded
 * or built. Heroes differ: their views are updated on every run, not on a change.
 */
namespace VazuZududuv;

// Buildings and decorations show their level and what they are doing.
public partial class World
{
    void BuildingViewSystem()
    {
        Group<PrefabView.Added, BuildingPrefabLazyLoad>().ForeachDeprecated<BuildingLevelView>(static (entity, view) => view.UpdateView(entity));
        Group<PrefabView.Added, BuildingPrefabLazyLoad>().ForeachDeprecated<BuildingView>(static (entity, view) => view.UpdateView(entity));
    }

    void DecorViewSystem() =>
        Group<PrefabView.Added>().ForeachDeprecated<DecorView>(static (entity, view) => view.UpdateView(entity));

    void BuildingsViewSystem()
    {
        Group<PrefabView.Added>().ForeachDeprecated<BuildingGround>(static (entity, ground) => ground.Refresh(entity));
        Group<Upgrading.Removed>().ForeachDeprecated<BuildingLevelView>(static (entity, view) => view.RefreshWithAnimation(entity));
        Group<Upgrading.Removed>().ForeachDeprecated<DecorView>(static (entity, view) => view.RefreshWithAnimation(entity));

        // The start and the end of an upgrade force the fast refresh; a new view or a change in
        // Dealing passes false in the group below.
        Group<WithAny<Upgrading.Added, Upgrading.Removed>>().ForeachDeprecated<Multi<BuildingIdle>>(static (entity, idles) =>
        {
            foreach (var idle in idles)
                idle.Refresh(entity, forceFast: true);
        });
        Group<WithAny<PrefabView.Added, Dealing.Added, Dealing.Removed>>().ForeachDeprecated<Multi<BuildingIdle>>(static (entity, idles) =>
        {
            foreach (var idle in idles)
                idle.Refresh(entity, forceFast: false);
        });
        Group<WithAny<PrefabView.Added, Dealing.Added, Dealing.Removed>>().ForeachDeprecated<Multi<BuildingWork>>(static (entity, works) =>
        {
            foreach (var work in works)
                work.Refresh(entity);
        });
        Group<WithAny<PrefabView.Added, WithAny<Dealing.Added, Dealing.Removed>, WithAny<Upgrading.Added, Upgrading.Removed>>>()
            .ForeachDeprecated<MillVint>(static (entity, sails) => sails.Refresh(entity));

        // The dust is placed inside the view's object, so a building needs its PrefabView first.
        // Either component is enough to keep it there.
        Group<WithAny<Upgrading, BuildSession>>().AddView<PrefabView, BuildingDust>(static (entity, view) =>
            Pool.GetInstance(Game.Settings.Assets.BuildingDust!, view.Object).Show(entity));
        Group<Without<Upgrading, BuildSession>>().RemoveView<BuildingDust>(static dust => dust.Hide());
    }

    void HeroViewSystem()
    {
        // A hero that is marked with Destroy gets no more updates, even while its view still
        // exists.
        Group<Without<Destroy>>().ForeachDeprecated<HeroView>(static hero => hero.DoUpdate());
        Group<Empty>().RemoveView<HeroView>(static hero => hero.Hide());
    }
}
