/*
 * Ties each counter to a component filter and a world, or to a function that returns its number.
 * The worlds are passed as the functions Home and Current, not as values, so a binding does not
 * hold on to the world that was current when BindBadges ran.
 */
namespace VazuZududuv;

// What the red marks on the buttons count.
public partial class FieldGUI
{
    [Field] ObjectsCounter buildConter = null!;
    [Field] ObjectsCounter _storageCounter = null!;
    [Field] ObjectsCounter _weeklyEventCounter = null!;
    [Field] ObjectsCounter _weeklyEventNewCounter = null!;
    [Field] ObjectsCounter _sideQuestsCounter = null!;
    [Field] ObjectsCounter _sideQuestsNewCounter = null!;
    [Field] ObjectsCounter _mapCounter = null!;
    [Field] ObjectsCounter avatarCounter = null!;
    [Field] ObjectsCounter _goldPassCounter = null!;
    [Field] ObjectsCounter _clansCounter = null!;

    /// <summary>
    /// Level 5 hides the mark and level 6 shows it; the number in it comes from BindBadges.
    /// </summary>
    public void CheckAvatarCounter() => avatarCounter.Object.Active = Level >= AvatarLevel;

    void BindBadges()
    {
        buildConter.Init<With<NewShopBuilding>>(static () => Game.Settings);
        _storageCounter.Init<With<InStorage>>(Home);
        _weeklyEventCounter.Init<With<IsCompleted, Without<IsCollected>, WithAny<DailyQuestRuntime, DailyQuestChest>>>(Home);
        _weeklyEventNewCounter.Init<With<DailyQuestTag, New>>(Home);
        _sideQuestsCounter.Init<With<IsCompleted, SideQuest, Without<IsCollected>>>(Current);
        _sideQuestsNewCounter.Init<WithAny<With<SideQuest, New>, With<SideQuestsNotCollected>>>(Current);
        ChartNews.Recall();
        // Event islands are left out of the finished ones only; open or ready ones count until the
        // map dialog has shown them.
        _mapCounter.Init<WithAny<
            With<Island, IsCompleted, Without<IsCollected, DeprecatedTag, EventIslandTag>>,
            With<Island, IsOpen, Without<DeprecatedTag, IsCompleted, IslandShownInMapDialog>>,
            With<Island, ReadyToStart, Without<DeprecatedTag, IsCompleted, IslandShownInMapDialog>>>>(Home);
        // With 7 items available and 5 viewed this gives 2.
        avatarCounter.Init(static () => Home().Singleton.Match(out Avatar avatar) ? avatar.ItemsAvailable - avatar.ItemsViewed : 0);
        _clansCounter.Init(ClanNews.Count);
        _goldPassCounter.Init(static () => HasGoldPassNews() ? 1 : 0);
    }

    /// <summary>
    /// One new, unfinished quest is enough; the pass is read only if there is none.
    /// </summary>
    static bool HasGoldPassNews() =>
        Home().Group<GoldPassQuest, New, Without<IsCompleted>>().HasEntities()
        || Home().Singleton.Match(out GoldPass pass) && (pass.HasNewRewards || pass.IsEnergyDue(Game.GetServerTime()));

    static World Home() => Game.HomeWorld;

    static World Current() => Game.CurrentWorld;
}
