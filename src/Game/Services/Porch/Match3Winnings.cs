namespace VazuZududuv;

/// <summary>What one game has paid. It pays with the last move, before anything is celebrated, and never twice for the same.</summary>
public sealed class Match3Winnings(Entity porch, Match3.Friend friend)
{
    int _score;

    public int PointsBefore { get; } = friend.Points;

    /// <summary>Null until it is paid.</summary>
    public ItemsSet? Reward { get; private set; }

    /// <summary>Extra moves may raise the score after it was first paid.</summary>
    public void Bank(int score)
    {
        friend.Points += score - _score;
        _score = score;
        if (porch.Match(out Match3 circle))
            Reward ??= Porch.Pay(Porch.Design.GameLevels[circle.Level].Reward, "match3");
        Game.Save();
    }
}
