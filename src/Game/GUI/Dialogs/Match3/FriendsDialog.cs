/*
 * Lays out the porch as cards: seated friends, then the next upgrade, then hidden chairs up to the
 * last level's count. Show stores the porch entity and Refresh does the rest, down to queueing the
 * window, so the entity must be set first. FriendDialog and the popularity display come back here
 * through the static Reopen, which goes through PorchGui.NextFrame before it calls Show.
 */
namespace VazuZududuv;

/// <summary>The chairs on the porch: who sits there, the one that the next upgrade brings, and those after it.</summary>
public class FriendsDialog : WindowBehaviour, IFieldGui
{
    const int CheatPopularity = 50;

    [Field] PopularityGui popularityGui = null!;
    [Field] PorchRest _rest = null!;
    [Field] SceneObject friendsTransform = null!;
    [Field] FriendsDialogItem friendTemplate = null!;
    [Field] FriendsDialogUpgrade friendUpgradeTemplate = null!;
    [Field] StateLook friendHiddenTemplate = null!;
    [Field] Button _infoButton = null!;
    [Field] InfoPanel infoPanel = null!;
    [Field] PorchCheats cheatTransform = null!;

    Entity entity;
    bool _wasOpened;

    public PopularityGui PopularityGui => popularityGui;

    public static void Reopen(Entity porch) => PorchGui.NextFrame(() => SingletonWindowBehaviour.GetInstance<FriendsDialog>().Show(porch));

    protected override void OnCreated()
    {
        _infoButton.Init(infoPanel.Show, addDefaultSound: true);
        cheatTransform.Init(CheatAdd, CheatReset, () => entity);
    }

    public void Show(Entity entity)
    {
        this.entity = entity;
        Refresh();
    }

    public void Hide() => FieldPanel.Hide(this, _wasOpened);

    public void Refresh()
    {
        // Without a Level there is nothing to lay out, and the window isn't queued either.
        if (!entity.Match(out Level level))
            return;
        var friends = Porch.Seat(entity);
        _rest.Init(entity);
        popularityGui.Init(entity, this, () => Reopen(entity));

        List<Behaviour> cards = [.. friendsTransform.Fill(friendTemplate, friends.Index(),
            (card, seat) => card.Init(entity, this, seat.Index, seat.Item, Porch.Design.Friends[seat.Index]))];
        var levels = Porch.Design.BuildingLevels;
        if (level < levels.Count)
        {
            var upgrade = Pool.GetInstance(friendUpgradeTemplate, friendsTransform);
            upgrade.Init(this, entity);
            cards.Add(upgrade);
        }
        // The upgrade card takes a chair too: with 5 at the last level, 2 friends and the upgrade,
        // 2 hidden cards follow.
        while (cards.Count < levels[levels.Count - 1].FriendsCount)
            cards.Add(Pool.GetInstance(friendHiddenTemplate, friendsTransform));
        Motion.Deal(cards);
        Enqueue(WindowPriority.Low);
    }

    /// <summary>
    /// Escape goes to the info panel first, and its answer stands for the window's.
    /// </summary>
    protected override bool AnswerEscape() => infoPanel.TryHide();

    protected override void OnOpen()
    {
        _wasOpened = true;
        FieldPanel.OnOpen(this);
    }

    protected override void OnClosing() => FieldPanel.OnClosing(entity);

    void CheatAdd()
    {
        Resource.Add(Game.Settings.Resources.Popularity, CheatPopularity, "", IncomeSource.Reward);
        popularityGui.TryLevelUp();
    }

    void CheatReset()
    {
        entity.Match(out Match3 circle);
        // The component is written back as a changed copy, with all but its level kept.
        entity.Set(circle with { Level = 0 });
        Resource.SetValue(Game.Settings.Resources.Popularity, 0);
        Refresh();
    }
}
