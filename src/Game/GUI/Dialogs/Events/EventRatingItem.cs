/*
 * Fills a row of the contest's board with a player's place, score, cup and prize. The shorter
 * Initialize uses the current competition, while a caller that shows an ended one hands it in. The
 * prize found for the place is kept in a field, and a tap on the reward button shows it in a
 * tooltip.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>One player's row on the board of a contest, with what his place would pay.</summary>
public class EventRatingItem : Behaviour, IGuiBehaviour
{
    const float TooltipScale = 1.1f;

    static readonly Vector3 _tooltipOffset = new(0, -50, 0);

    [Field] StateLook _row = null!;
    [Field] Label _nameText = null!;
    [Field] Label _ratingPosition = null!;
    [Field] Label _pointsAmount = null!;
    [Field] EntityImage? _competitionResourceImage;
    [Field] Image _cupImage = null!;
    [Field] AvatarGui avatarGui = null!;
    [Field] Button rewardButton = null!;
    [Field] GiftTooltip tooltipTemplate = null!;
    [Field] Sprite RewardFirstPlaceSprite = null!, RewardSecondPlaceSprite = null!, RewardThirdPlaceSprite = null!;
    [Field] Sprite RewardHighTierSprite = null!, RewardMidTierSprite = null!, RewardLowTierSprite = null!;
    [Field] Sprite GoldenCupSprite = null!, SilverCupSprite = null!, BronzeCupSprite = null!, WoodCupSprite = null!;

    /// <summary>
    /// Null when the place pays nothing, and a tap then opens no tooltip.
    /// </summary>
    ItemsSet? reward;

    protected override void OnCreated() => rewardButton.Init(OnRewardClick, addDefaultSound: true);

    /// <summary>
    /// With no competition running the default one is passed on, which has no data, so the row
    /// shows no reward button.
    /// </summary>
    public void Initialize(BoardEntry? opponent) => Initialize(opponent, LeaguesSystem.TryGetCurrentCompetition(out var current) ? current : default);

    /// <param name="competition">Whose prizes are shown: one that has ended is no longer the current one.</param>
    public void Initialize(BoardEntry? opponent, Competition competition)
    {
        // Without an entry the row keeps whatever it showed before.
        if (opponent == null)
            return;
        ShowPlayer(opponent);
        (_ratingPosition.Text, _pointsAmount.Text) = (Strings.Number(opponent.Place), Strings.Number(opponent.UserScore));
        // The field is optional, so a row without this picture is filled all the same.
        _competitionResourceImage?.Init(Game.Settings.Resources.CompetitionCurrency);
        _cupImage.Sprite = opponent.Place switch { 1 => GoldenCupSprite, 2 => SilverCupSprite, 3 => BronzeCupSprite, _ => WoodCupSprite };
        // The check below may end before TryGetReward is reached, and the row would then keep the
        // prize of the entry it showed before.
        reward = null;
        // The button shows only if the competition has data and its board pays something for this
        // place.
        rewardButton.Object.Active = competition.Data is { } data && LeaguesSystem.TryGetReward(data, competition.Board, opponent.Place, out reward);
        SetRewardSprite(opponent.Place);
    }

    /// <summary>The player's own name and portrait may be newer than the server's.</summary>
    void ShowPlayer(BoardEntry entry)
    {
        var (isOwn, player) = (entry.UserId == Game.Server.UserId, Game.HomeWorld.Singleton);
        _row.State = isOwn ? LookState.Chosen : LookState.Open;
        // The player's own row falls back to the server's name if the home world holds none; an
        // entry without a description gives an empty name.
        _nameText.Text = isOwn && player.Match(out PlayerName name) ? name.Value : entry.UserDescription?.Name ?? "";
        player.Match(out Avatar avatar);
        if (isOwn)
            avatarGui.Init(avatar.AvatarGuid, avatar.FrameGuid);
        else
            avatarGui.Init(entry.UserDescription?.Avatar);
    }

    /// <summary>
    /// The order of the cases matters: were "&gt; 10" asked before "&gt; 20", place 25 would get
    /// the middle tier. As it stands, places 4 to 10 are high, 11 to 20 middle and 21 onwards low.
    /// </summary>
    public void SetRewardSprite(int place) => rewardButton.Object.Get<Image>()!.Sprite = place switch
    {
        1 => RewardFirstPlaceSprite,
        2 => RewardSecondPlaceSprite,
        3 => RewardThirdPlaceSprite,
        > 20 => RewardLowTierSprite,
        > 10 => RewardMidTierSprite,
        _ => RewardHighTierSprite,
    };

    public void OnRewardClick()
    {
        if (reward != null)
            Pool.GetInstance(tooltipTemplate, Object).Show(reward, "", rewardButton.Object, _tooltipOffset, null, TooltipScale, checkBounds: true);
    }
}
