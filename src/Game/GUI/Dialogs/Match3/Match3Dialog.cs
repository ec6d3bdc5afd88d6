/*
 * Runs one game from the invitation to its result. Open starts the porch's rest, picks the game
 * level by popularity and resets the counters; after that OnMove spends a move, adds to the score
 * and redraws through UpdateGUI. When the moves run out the score is banked, and either the finish
 * button offers more moves for an ad or OnGameOver follows after a delay. OnGameOver closes the
 * window and hands the score, with the same winnings object, to Match3Reward. Confirming the close
 * prompt ends the game without that result.
 */
namespace VazuZududuv;

/// <summary>A game of dominoes with one friend. The porch's rest begins with it, whether or not it is played to its end.</summary>
public partial class Match3Dialog : WindowBehaviour
{
    const int AdMoves = 3;
    const float GameOverDelay = 1;

    [Field] Label movesText = null!;
    [Field] ProgressBar progressBar = null!;
    [Field] SceneObject star1Transform = null!;
    [Field] SceneObject star2Transform = null!;
    [Field] SceneObject star3Transform = null!;
    [Field] Image starActive1Transform = null!;
    [Field] Image starActive2Transform = null!;
    [Field] Image starActive3Transform = null!;
    [Field] Image characterImage = null!;
    [Field] SceneObject characterContainer = null!;
    [Field] Label _nameText = null!;
    [Field] Button closeButton = null!;
    [Field] Button rewardButton = null!;
    [Field] Button _finishButton = null!;
    [Field] SoundInstanceSettings _starSound;

    Entity entity;
    int friendIndex;
    Match3.Friend friend = null!;
    Balance.Match3.Friend friendBalance = null!;
    Balance.Match3.GameLevel gameBalance = null!;
    /// <summary>
    /// One object per game, passed on to Match3Reward, so that both bank into the same winnings.
    /// </summary>
    Match3Winnings _winnings = null!;
    int moves;
    int score;

    /// <summary>The extra moves have not been offered in this game.</summary>
    bool showAd;

    public int Moves => moves;
    public int Score => score;

    protected override bool IsWorthKeeping => true;

    /// <summary>
    /// True at most until the first ad is asked for, and only while the placement is available, so
    /// the answer can change between two calls.
    /// </summary>
    bool CanOfferMoves => showAd && Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.Match3, out _, true).IsAvailable();

    protected override void OnCreated()
    {
        closeButton.Init(OnCloseClick, addDefaultSound: true);
        rewardButton.Init(OnReward, addDefaultSound: true);
        _finishButton.Init(GetMovesFromAds, addDefaultSound: true);
    }

    public void Open(Entity entity, int friendIndex, Match3.Friend friend, Balance.Match3.Friend friendBalance)
    {
        (this.entity, this.friendIndex, this.friend, this.friendBalance) = (entity, friendIndex, friend, friendBalance);
        Events.Push(new Match3Played());
        Porch.BeginRest(entity);
        // The level counts from zero here, as an index; the analytics report it plus one.
        gameBalance = Porch.Design.GameLevels[Porch.PopularityLevel(entity)];
        (score, moves, showAd, _winnings) = (0, gameBalance.Moves, true, new Match3Winnings(entity, friend));

        LayBoard();
        PlaceStar(star1Transform, gameBalance.Stars1);
        PlaceStar(star2Transform, gameBalance.Stars2);
        PlaceStar(star3Transform, gameBalance.Stars3);
        _nameText.Text = Porch.NameOf(friend);
        UpdateGUI(soft: false);

        CloseOnEscape = false;
        Enqueue(WindowPriority.OnTop);
        Analytics.DialogOpen("match3_building", "");
    }

    /// <summary>The board reaches up to the counters, so they make way.</summary>
    protected override void OnOpen() => Game.FieldView!.Gui!.Hide(includeResource: true);

    /// <summary>
    /// The field view may be gone when the window closes, for which OnOpen has no need to check.
    /// </summary>
    protected override void OnClosing() => Game.FieldView?.Gui?.Show();

    /// <summary>
    /// Puts a star at its share of the bar, whose end stands for Stars3: with a bar of 300, Stars3
    /// of 60 and 20 points, X is 100. Needs gameBalance to be set, and Stars3 above zero.
    /// </summary>
    void PlaceStar(SceneObject star, int points) => star.Gui!.AnchoredPosition = star.Gui.AnchoredPosition with { X = progressBar.BarLength * points / gameBalance.Stars3 };

    public int GetStars() => gameBalance.StarsFor(score);

    public void UpdateGUI(bool soft)
    {
        movesText.Text = Strings.Get("gui/match3/game/turns", ("value", Strings.Number(moves)));
        Light(starActive1Transform, GetStars() >= 1);
        Light(starActive2Transform, GetStars() >= 2);
        Light(starActive3Transform, GetStars() >= 3);
        progressBar.SetValues(score, gameBalance.Stars3, soft, soft);
        // Only one of the two buttons can show: closing while moves remain, finishing when none
        // do. With no moves and no ad to offer both are hidden, and the game ends by itself.
        closeButton.Object.Active = moves > 0;
        _finishButton.Object.Active = moves <= 0 && CanOfferMoves;
        PorchGui.ShowFriend(friend, isHappy: GetStars() == 3, characterImage, characterContainer);
    }

    void Light(Image star, bool isLit)
    {
        // Compares with the state from the last call, so a star pops and sounds only on the step
        // from unlit to lit. Active must therefore be set after this check.
        if (isLit && !star.Object.Active)
        {
            Motion.Pop([star]);
            _starSound.Play(fadeIn: false);
        }
        star.Object.Active = isLit;
    }

    /// <summary>While more moves are on offer, the game waits for its button to end it.</summary>
    void OnMove(int pieces)
    {
        moves--;
        score += pieces;
        UpdateGUI(soft: true);
        Motion.Pop([movesText]);
        if (moves > 0)
            return;
        // Bank takes the total score, not an increase. It is called here again if added moves run
        // out, and once more by Match3Reward with the final score.
        _winnings.Bank(score);
        // Reads what UpdateGUI has just decided, so that call must come first. A visible button
        // means that the player still has a choice, and no timer is started.
        if (!_finishButton.Object.Active)
            Own(Game.CallAfterSecondsOld(GameOverDelay, OnGameOver));
    }

    public void OnReward()
    {
        if (entity.Has<Match3>())
            PorchGui.ShowPrize(gameBalance.Reward, rewardButton);
    }

    // ---- ending

    public void GetMovesFromAds()
    {
        // The ad may have become unavailable since the button was shown; the click then ends the
        // game instead.
        if (!CanOfferMoves)
        {
            OnGameOver();
            return;
        }
        // Spends the only offer of this game. After the 3 added moves CanOfferMoves is false, the
        // button stays hidden, and OnMove starts the timer for the end.
        showAd = false;
        ShowAd();
    }

    public void ShowAd()
    {
        _finishButton.Object.Active = false;
        // The first callback continues the game, the second ends it one frame later.
        SingletonWindowBehaviour.GetInstance<Match3AdDialog>().Open(AdMoves, AddMoves, () => PorchGui.NextFrame(OnGameOver));

        void AddMoves()
        {
            // The ad dialog can call back after this window has been destroyed.
            if (!this.Exists())
                return;
            moves += AdMoves;
            UpdateGUI(soft: true);
        }
    }

    public void OnGameOver()
    {
        // The timer, the ad dialog, the finish button and escape can all lead here. A call that
        // comes once the window is closed must not show the reward or send the event again.
        if (!this.Exists() || !IsOpen)
            return;
        // Comes before the balances are read, because Match3Reward banks the final score while it
        // opens.
        ShowReward();
        var known = Game.Settings.Resources;
        Analytics.Event("match3_end",
            ("hard_balance", Resource.GetValue(known.Hard)),
            ("energy_balance", Resource.GetValue(known.Energy)),
            ("current_story_island", Game.IslandsController.activeStoryIsland.Name),
            ("friends_name", friend.ID),
            ("match3_stars", GetStars()),
            ("match3_points", score),
            ("match3_points_target", gameBalance.Stars3),
            ("match3_percent", $"{gameBalance.PercentFor(score)}%"),
            ("popularity_level", Porch.PopularityLevel(entity) + 1),
            ("popularity_points", Resource.GetValue(known.Popularity)));
    }

    public void ShowReward()
    {
        Close();
        SingletonWindowBehaviour.GetInstance<Match3Reward>().Open(entity, friendIndex, friend, friendBalance, gameBalance, score, _winnings);
    }

    /// <summary>The green button goes on playing, so the prompt's yes and no change places.</summary>
    public void OnCloseClick()
    {
        DropChain();
        // The cast drops the part of an hour: a rest of 7.5 hours is announced as 7.
        var text = Strings.Get("gui/match3/close/text", ("value", Strings.Number((int)Porch.BuildingLevel(entity).CoolDown.TotalHours)));
        SingletonWindowBehaviour.GetInstance<MessageDialog>().OpenConfirm(
            text, null, Close, WindowPriority.OnTopUltimate, TextAlignment.Left, "gui/match3/close/caption", "gui/match3/close/no", "gui/match3/close/yes");
    }

    protected override bool AnswerEscape()
    {
        // While another window is open beside this one, escape neither asks nor ends anything
        // here.
        if (Game.Gui!.WindowManager.HasOpenBeside(this))
            return true;
        // With moves left escape asks first, like the close button. With none left it ends the
        // game at once, even if more moves are on offer.
        if (moves > 0)
            OnCloseClick();
        else
            OnGameOver();
        return true;
    }
}
