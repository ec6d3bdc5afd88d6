/*
 * Runs each small game through _player, counting it in the diary first; a game that can't be
 * played now ends in Leave, uncounted.
 */
namespace TestScenes;

// The small games, which he plays when a quest or a hint leads him to one.
public sealed partial class StoryPlayer
{
    bool SolveBoard()
    {
        Diary.Count("swipe boards");
        _player.SolveBoard();
        return true;
    }

    bool OpenParcel()
    {
        if (!GamePlayer.IsParcelWaiting)
            return Leave(hasHelped: false);
        Diary.Count("parcels");
        _player.OpenParcel();
        return true;
    }

    bool PlayDominoes()
    {
        if (Porch.IsResting(Built("match3"), out _))
            return Leave(hasHelped: false);
        Diary.Count("games of dominoes");
        _player.PlayDominoes();
        return true;
    }

    bool Argue(Entity obstacle, RemoveByRoulette roulette)
    {
        // The check also sets _lacksEnergy and _energyAwaited, so an enclosing Try shelves the
        // matter for energy, not for a timed rest: cost 15 at energy 12 waits for 15.
        if (IsTooTiredFor(Game.BalanceManager.RouletteBalance.GetDescription(roulette.BalanceName)!.SpinCost))
            return Leave(hasHelped: false);
        Diary.Count("turns at the wheel");
        _player.Argue(obstacle);
        return true;
    }
}
