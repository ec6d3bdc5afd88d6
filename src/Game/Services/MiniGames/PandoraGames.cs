namespace VazuZududuv;

/// <summary>
/// The games of a pandora box. A cycle has one free game, which starts the cooldown, and a few more for hard currency or
/// ads. Every step reads the box's state anew and saves it together with what was paid or won.
/// </summary>
public static class PandoraGames
{
    const int FirstChest = 1;
    const int SecondChest = 0;

    public static PandoraBoxDescription Description
    {
        get
        {
            foreach (var (_, description) in Game.BalanceManager.PandoraBoxBalance)
                return description;
            throw new InvalidOperationException("The design data has no pandora box.");
        }
    }

    /// <summary>A box gets its state when it is first looked into.</summary>
    public static PandoraBoxGame StateOf(Entity box)
    {
        if (box.Match(out PandoraBoxGame game))
            return game;
        game = new PandoraBoxGame(1, [], isAvailableFreeGame: true, isAvailableGame: true, isFirstGame: true, isSecondGame: true);
        game.RecalculateRewards();
        box.Add(game);
        return game;
    }

    public static bool HasGamesLeft(PandoraBoxGame game) => game.GameNumber - 1 < Description.MaxGame;

    /// <summary>The next game of the cycle can be had for hard currency or ads.</summary>
    public static bool IsOnSale(PandoraBoxGame game) => !game.IsAvailableGame && HasGamesLeft(game);

    public static int CostOf(PandoraBoxGame game) => Utils.GetSafeItem(Description.CostGame, game.GameNumber - 1);

    /// <summary>A game counts as often as its number says, up to the level of the box.</summary>
    public static int MultiplierOf(Entity box) => Math.Max(Math.Min(StateOf(box).GameNumber, box.Match(out Level level) ? level.Value : 1), 1);

    /// <summary>The design data may have changed since the rewards were drawn.</summary>
    public static PandoraBoxRewardDescription RewardIn(int chest, PandoraBoxGame game) =>
        Utils.GetSafeItem(Description.Chests[chest].Rewards, game.CurrentRewards.ElementAtOrDefault(chest))!;

    /// <summary>Uses up the game that is available and pays its reward. The counter learns of it when its icon arrives.</summary>
    public static (int Chest, ResourceMeta Reward) Play(Entity box)
    {
        var (game, chests) = (StateOf(box), Description.Chests.Count);
        var chest = Math.Min(game.IsFirstGame ? FirstChest : game.IsSecondGame ? SecondChest : Dice.Int(0, chests), chests - 1);
        var drawn = RewardIn(chest, game);
        var count = Utils.GetSafeItem(drawn.CountOnPlayerLevel, Game.PlayerProfile.GetPlayerLevel()) * MultiplierOf(box);

        if (game.IsAvailableFreeGame)
            box.Set(new Timer(PandoraBoxWindow.GetPandoraTime(box)));
        (game.IsFirstGame, game.IsSecondGame) = (false, game.IsFirstGame && game.IsSecondGame);
        game.IsAvailableFreeGame = game.IsAvailableGame = false;
        game.GameNumber++;
        game.RecalculateRewards();

        var reward = ResourcesSettings.CreateResourceMeta(drawn.Resource, count);
        Resource.Add(reward, "pandora_box", IncomeSource.Reward, UpdateMode.Model);
        Events.Push(new CollectEvent(drawn.Resource, count));
        Events.Push(new PandoraBoxOpened());
        Store(box, game);
        return (chest, reward);
    }

    public static void Buy(Entity box)
    {
        var (offered, id, hard) = (StateOf(box), box.GetId() ?? "", Game.Settings.Resources.Hard);
        var cost = CostOf(offered);
        CheckedPayment.Pay(id, hard, cost, () => box.Match(out PandoraBoxGame game) && IsOnSale(game) && game.GameNumber == offered.GameNumber, () =>
        {
            Analytics.LogResourceExchange(id, "buy_game", 1, ResourcesSettings.GetResourceName(hard), cost);
            if (box.Match(out Timer timer))
                Analytics.SendOnHasteAnalyticsEvent("buy_game", id, (int)timer.Remain.TotalSeconds, cost);
            Grant(box);
        });
    }

    /// <summary>Makes the next game of the cycle available.</summary>
    public static void Grant(Entity box)
    {
        if (box.Match(out PandoraBoxGame game) && IsOnSale(game))
            Store(box, game with { IsAvailableGame = true });
    }

    public static void StartCycle(Entity box, PandoraBoxGame game) => Store(box, game with { GameNumber = 1, IsAvailableFreeGame = true, IsAvailableGame = true });

    static void Store(Entity box, PandoraBoxGame game)
    {
        box.Set(game);
        Game.SaveOnNextFrame = true;
        if (box.Match(out PandoraBoxBubble bubble))
            bubble.Repaint();
        if (Game.Gui!.WindowManager.TryGet(out PandoraBoxWindow? window))
            window.Repaint();
    }
}
