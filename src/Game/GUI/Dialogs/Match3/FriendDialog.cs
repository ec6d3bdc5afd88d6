/*
 * Shows one friend's points, titles and wishes, and leads on to a game, a level-up or back to the
 * friends list. Open stores the friend and calls Refresh, which redraws from the stored fields;
 * OnOpen then lets winnings fly after a short wait. Marking a wish as done saves, and
 * ProcessFriendLevel hands over to FriendLevelDialog once the friend is due, with Reopen as the
 * way back. FriendPoints may lag behind friend.Points, and the wishes follow the shown number.
 */
namespace VazuZududuv;

/// <summary>One friend: how far the friendship has come, what its next level wants, and the way to a game.</summary>
public class FriendDialog : WindowBehaviour
{
    /// <summary>In place of a number of points: those that the friend has.</summary>
    public const int OwnPoints = -1;

    const float FlyDelay = 0.5f;
    const int CheatPoints = 100;

    [Field] PopularityGui popularityGui = null!;
    [Field] PorchRest _rest = null!;
    [Field] EntityImage image1 = null!;
    [Field] EntityImage image2 = null!;
    [Field] Label nameText = null!;
    [Field] Label friendIDText = null!;
    [Field] Label friendLevelText = null!;
    [Field] Label friendNextIDText = null!;
    [Field] Label friendNextLevelText = null!;
    [Field] SceneObject friendLockTransform = null!;
    [Field] ProgressBar _pointsBar = null!;
    [Field] Label upgradeText = null!;
    [Field] Label maxLevelText = null!;
    [Field] SceneObject resourcesTransform = null!;
    [Field] UpgradeDialogGoalSlot resourceTemplate = null!;
    [Field] Button _playButton = null!;
    [Field] Button _rewardButton = null!;
    [Field] Button _closeButton = null!;
    [Field] PorchCheats cheatTransform = null!;

    Entity entity;
    int friendIndex;
    Match3.Friend friend = null!;
    Balance.Match3.Friend friendBalance = null!;

    /// <summary>A game's reward that has yet to fly to the counters.</summary>
    ItemsSet? _reward;

    /// <summary>What the slots were last made for.</summary>
    (int Level, bool IsActive)? _slots;
    /// <summary>
    /// Raised by the close button and read in OnClosing, where it brings the friends list back.
    /// </summary>
    bool _reopensList;

    public PopularityGui PopularityGui => popularityGui;
    public SceneObject FriendPointsImage => image2.Object;

    /// <summary>What the bar shows, which is less than the friend has while points are in the air.</summary>
    public int FriendPoints { get; private set; }

    protected override void OnCreated()
    {
        _playButton.Init(OnPlayClick, addDefaultSound: true);
        // The lambdas read friend and entity when pressed, as neither is set yet when the window
        // is created.
        _rewardButton.Init(() => PorchGui.ShowPrize(Porch.Design.FriendCommonLevels[friend.Level].Reward, _rewardButton), addDefaultSound: true);
        _closeButton.Init(OnCloseClick, addDefaultSound: true);
        cheatTransform.Init(CheatAdd, CheatReset, () => entity);
    }

    /// <summary>
    /// A friendPoints below the friend's own total leaves the difference to fly in; the reward is
    /// what starts that flight, so with null nothing takes off.
    /// </summary>
    public void Open(Entity entity, int friendIndex, Match3.Friend friend, Balance.Match3.Friend friendBalance, int friendPoints, ItemsSet? reward)
    {
        (this.entity, this.friendIndex, this.friend, this.friendBalance, _reward) = (entity, friendIndex, friend, friendBalance, reward);
        image1.Init(friend.ID!);
        image2.Init(friend.ID!);
        nameText.Text = Porch.NameOf(friend);
        _rest.Init(entity);
        popularityGui.Init(entity, this, Reopen);
        Refresh(friendPoints);
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        if (_reward != null)
            Own(Game.CallAfterSecondsOld(FlyDelay, FlyWinnings));
    }

    void FlyWinnings()
    {
        // With 120 points owned and 100 shown, 20 fly.
        Game.Gui!.DropProfit.Fly(image1.Object.Position, Game.Settings.Resources.InternalFriendPoint, friend.Points - FriendPoints);
        FlyReward();
    }

    void FlyReward()
    {
        if (_reward != null)
            Game.Gui!.DropProfit.Fly(image1.Object.Position, _reward);
        // Cleared so that OnClosing, which calls this too, can't send the same reward twice;
        // closing before the delay is over sends it at once.
        _reward = null;
    }

    public void Refresh(int friendPoints)
    {
        // Capped at what the friend has: 150 asked for with 120 owned shows 120.
        FriendPoints = friendPoints == OwnPoints ? friend.Points : Math.Min(friendPoints, friend.Points);
        ShowTitles();
        maxLevelText.Object.Active = Porch.IsAtLastLevel(friend, friendBalance);
        _pointsBar.Object.Active = upgradeText.Object.Active = resourcesTransform.Active = _rewardButton.Object.Active = !maxLevelText.Object.Active;
        if (maxLevelText.Object.Active)
            return;
        _pointsBar.SetValues(FriendPoints, Porch.PointsMax(friend), softText: false, softBar: false);
        // Levels count from zero: level 0 reads as 1, so the next one reads as 2.
        upgradeText.Text = Strings.Get("gui/match3/friend/upgrade", ("value", Strings.Number(friend.Level + 2)));
        ShowWishes(isActive: FriendPoints >= Porch.PointsMax(friend));
    }

    void ShowTitles()
    {
        static string Short(int level) => $"{Strings.Get("common/level short")} {Strings.Number(level + 1)}";

        (friendIDText.Text, friendLevelText.Text) = (Porch.TitleOf(friend.Level), Short(friend.Level));
        var next = Porch.NextTitleLevel(friend.Level);
        friendNextLevelText.Object.Active = friendLockTransform.Active = next != null;
        (friendNextIDText.Text, friendNextLevelText.Text) = next is { } level ? (Porch.TitleOf(level), Short(level)) : (Strings.Get("common/max level"), "");
    }

    void ShowWishes(bool isActive)
    {
        // A change of points alone leaves the slots as they are; they are refilled when the level
        // changes or the shown points cross the mark.
        if (_slots == (friend.Level, isActive))
            return;
        _slots = (friend.Level, isActive);
        resourcesTransform.Fill(resourceTemplate, friendBalance.Levels[friend.Level].Resources.Values.Index(), (slot, wish) =>
            slot.Initialize(wish.Item, wish.Index, entity, null, index => Porch.IsPaid(friend, index), MarkDone, $"friend_{friendIndex + 1}_{friend.Level + 2}", isActive));
    }

    void MarkDone(int index)
    {
        (friend.ComplateIndices ??= []).Add(index);
        Game.Save();
        ProcessFriendLevel();
    }

    /// <summary>
    /// True when the level dialog has taken over and this window was told to close, false when
    /// nothing is due.
    /// </summary>
    public bool ProcessFriendLevel()
    {
        if (!Porch.IsDue(friend, friendBalance))
            return false;
        Close();
        SingletonWindowBehaviour.GetInstance<FriendLevelDialog>().Open(entity, friend, Reopen);
        return true;
    }

    /// <summary>
    /// OwnPoints and a null reward make the new opening show the full total with nothing left to
    /// fly.
    /// </summary>
    void Reopen() => PorchGui.NextFrame(() => SingletonWindowBehaviour.GetInstance<FriendDialog>().Open(entity, friendIndex, friend, friendBalance, OwnPoints, null));

    void OnPlayClick()
    {
        if (Porch.IsResting(entity, out _))
            return;
        Close();
        SingletonWindowBehaviour.GetInstance<Match3Dialog>().Open(entity, friendIndex, friend, friendBalance);
    }

    void OnCloseClick()
    {
        // Set before Close, because OnClosing reads it.
        _reopensList = true;
        Close();
    }

    protected override void OnClosing()
    {
        FlyReward();
        if (_reopensList)
            FriendsDialog.Reopen(entity);
    }

    /// <summary>
    /// The sum is assigned first and its new value passed on, so the bar goes straight to the new
    /// total.
    /// </summary>
    void CheatAdd() => Refresh(friend.Points += CheatPoints);

    void CheatReset()
    {
        (friend.Level, friend.Points) = (0, 0);
        friend.ComplateIndices?.Clear();
        Refresh(OwnPoints);
    }
}
