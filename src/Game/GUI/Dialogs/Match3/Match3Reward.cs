/*
 * Shows the result of a finished game and leads on to the friend's dialog. Open banks the score,
 * then fills in stars, percentage and rewards from the winnings, and offers an ad if one is
 * available. Watching it runs DoubleEnergy, which may happen after the window is gone. However the
 * window is closed, OnClosed opens FriendDialog in the next frame with the points from before the
 * game and the reward.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Celebrates a game. What it has won flies to the counters in the friend's dialog, which follows.</summary>
public class Match3Reward : WindowBehaviour
{
    [Field] SoundInstanceSettings sound;
    [Field] Label captionText = null!;
    [Field] Label scoreText = null!;
    [Field] SceneObject resourcesTransform = null!;
    [Field] ResourceCountGui resourceTemplate = null!;
    [Field] Image star1Transform = null!;
    [Field] Image star2Transform = null!;
    [Field] Image star3Transform = null!;
    [Field] Image characterImage = null!;
    [Field] SceneObject characterContainer = null!;
    [Field] EntityImage friendImage = null!;
    [Field] Label friendPointsText = null!;
    [Field] Button doubleRewardButton = null!;
    [Field] Button _continueButton = null!;
    /// <summary>
    /// The total factor, not the extra share: with 2, an ad adds the same amount once more.
    /// </summary>
    [Field] int energyMultiplier = 2;

    Entity _entity;
    int _friendIndex;
    Match3.Friend _friend = null!;
    Balance.Match3.Friend _friendBalance = null!;

    /// <summary>The friendship's points before this game.</summary>
    int _friendPoints;
    ItemsSet? _reward;
    List<ResourceCountGui> _resourceCountGuis = [];
    /// <summary>
    /// Set at the first payout, so that a repeated callback from the ad pays nothing.
    /// </summary>
    bool _isDoubled;

    /// <summary>
    /// Holds while the ad is still on offer, and ends once the energy has been doubled.
    /// </summary>
    protected override bool IsWorthKeeping => doubleRewardButton.Object.Active;

    protected override void OnCreated()
    {
        doubleRewardButton.Init(OnDoubleRewardButtonClick, addDefaultSound: true);
        _continueButton.Init(OnContinueButtonClick, addDefaultSound: true);
    }

    /// <param name="winnings">What the game has paid already, if anything.</param>
    public void Open(
        Entity entity, int friendIndex, Match3.Friend friend, Balance.Match3.Friend friendBalance, Balance.Match3.GameLevel gameBalance, int score, Match3Winnings? winnings = null)
    {
        // A caller without winnings gets fresh ones here, so banking below works the same in both
        // cases.
        winnings ??= new Match3Winnings(entity, friend);
        // Must come before Reward is read, so that the reward covers the final score.
        winnings.Bank(score);
        (_entity, _friendIndex, _friend, _friendBalance, _friendPoints, _reward) = (entity, friendIndex, friend, friendBalance, winnings.PointsBefore, winnings.Reward);

        // The count picks the caption and lights the stars from the left: with 2, indexes 0 and 1
        // are active and 2 is not.
        var stars = gameBalance.StarsFor(score);
        captionText.Text = Strings.Get($"gui/match3/result/result{stars}");
        Image[] all = [star1Transform, star2Transform, star3Transform];
        foreach (var (index, star) in all.Index())
            star.Object.Active = index < stars;
        Motion.Pop(all);
        scoreText.Text = Strings.Percent(gameBalance.PercentFor(score));
        PorchGui.ShowFriend(friend, isHappy: true, characterImage, characterContainer);
        friendImage.Init(friend.ID!);
        friendPointsText.Text = Strings.Number(score);
        _resourceCountGuis = PorchGui.ShowRewards(resourcesTransform, resourceTemplate, _reward);
        doubleRewardButton.Object.Active = Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.Match3, out _, true).IsAvailable();
        Enqueue(WindowPriority.OnTop);
    }

    protected override void OnOpen() => sound.Play(fadeIn: false);

    public void OnDoubleRewardButtonClick() => Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.Match3, DoubleEnergy);

    /// <summary>An ad may pay out after the dialog has gone.</summary>
    void DoubleEnergy()
    {
        if (_isDoubled)
            return;
        _isDoubled = true;
        // A game that won no energy, or has no reward at all, passes through without a payment.
        foreach (var energy in (_reward ?? []).Values.Where(static item => item.Guid == Game.Settings.Resources.Energy))
        {
            // Pays only the difference, since the first share belongs to the game's own winnings.
            // With a count of 5 and a multiplier of 2 it adds 5, and the count then becomes 10.
            // The order matters, because the payment is worked out from the old count.
            Resource.Add(energy.Guid, energy.Count * (energyMultiplier - 1), "match3", IncomeSource.Advertising, UpdateMode.Model);
            energy.SetCount(energy.Count * energyMultiplier);
            // The payment above stands even without a window; only the row's new number and its
            // shake need one.
            if (this.Exists() && _resourceCountGuis.Find(row => row.GetResource() == energy) is { } row)
            {
                row.Initialize(energy, needX: false);
                this.Shake(offset => row.Object.LocalScale = new Vector3(Vector2.One + offset, 1), strength: 0.5f, shakes: 1, duration: 0.5f, randomness: 45);
            }
        }
        if (this.Exists())
            doubleRewardButton.Object.Active = false;
        // Saves outside the window checks, so a payout after closing is kept too.
        Game.Save();
    }

    public void OnContinueButtonClick() => Close();

    protected override void OnClosed() =>
        PorchGui.NextFrame(() => SingletonWindowBehaviour.GetInstance<FriendDialog>().Open(_entity, _friendIndex, _friend, _friendBalance, _friendPoints, _reward));
}
