using System.Numerics;

namespace TestScenes;

// The swipe puzzle, the parcels and the wheel.
public sealed partial class GamePlayer
{
    /// <summary>The letters of the moves, in the order of <see cref="SwipeBoard.Directions"/>.</summary>
    const string SwipeLetters = "UDRL";

    /// <summary>Swipes over the open puzzle, such as "RDL" for right, down, left, and lets the water come to rest after each.</summary>
    public void Swipe(string moves)
    {
        var view = WaitFor<MiniGameSwipeDialog>().View;
        foreach (var move in moves)
        {
            var (from, way) = (EventSystem.PlaceOf(view.Object), SwipeBoard.Directions[SwipeLetters.IndexOf(move)]);
            Hand.Drag(from, from + new Vector2(way.X, way.Y) * 80, frames: 3);
            WaitFor(() => !view.IsMoving);
        }
    }

    /// <summary>Solves the puzzle that is open or about to open, and taps it away. The work on its object has begun then.</summary>
    public void SolveBoard()
    {
        var dialog = WaitFor<MiniGameSwipeDialog>();
        Wait(1);
        if (LessonStep != null)
            FollowLesson();
        Swipe(ShortestWay(dialog.View.Board));
        Wait(0.5);
        Tap(EventSystem.PlaceOf(dialog.View.Object));
        WaitFor(() => !dialog.Exists());
    }

    /// <summary>The fewest swipes that solve a board from where its head is.</summary>
    public static string ShortestWay(SwipeBoard board)
    {
        var items = board.Items.ToList();
        var queue = new Queue<(Cell Head, int Left, string Way)>([(board.Head, (1 << items.Count) - 1, "")]);
        var seen = new HashSet<(Cell, int)>();
        while (queue.TryDequeue(out var state))
        {
            if (state.Left == 0)
                return state.Way;
            foreach (var (letter, direction) in SwipeLetters.Zip(SwipeBoard.Directions))
            {
                var (head, left, way) = state;
                while (board.IsFloor(SwipeBoard.Next(head, direction)))
                    if (items.IndexOf(head = SwipeBoard.Next(head, direction)) is >= 0 and var item)
                        left &= ~(1 << item);
                if (seen.Add((head, left)))
                    queue.Enqueue((head, left, way + letter));
            }
        }
        throw new InvalidOperationException("The board can't be solved from here.");
    }

    /// <summary>The office stands on this island, and a parcel can be had there without paying.</summary>
    public static bool IsParcelWaiting =>
        Things("pandora_box").Exists(static box => !box.Has<BuildStage>() && !box.Has<Upgrading>() && (!box.Match(out PandoraBoxGame game) || game.IsAvailableGame));

    /// <summary>Taps the office unless its window is open, unpacks the parcel that waits, and leaves.</summary>
    public void OpenParcel()
    {
        if (Find<PandoraBoxWindow>() is not { IsOpen: true })
            Tap(Thing("pandora_box"));
        Tap(WaitFor<PandoraBoxSlot>());
        var reward = WaitFor<PandoraBoxReward>();
        Answer(reward, "_unpackButton");
        Answer(reward, "_continueButton");
        Wait(1.5);
        if (Find<PandoraBoxWindow>() is { IsOpen: true })
            Escape();
        WaitFor(static () => Find<PandoraBoxWindow>() == null);
    }

    /// <summary>Spins the open wheel once, and waits until it may be spun again or has closed.</summary>
    public void Spin()
    {
        var window = WaitFor<RouletteWindow>();
        Answer(window, "_spin");
        WaitFor(() => window.CanSpin || !window.Exists());
    }

    /// <summary>Taps an obstacle and spins until it is gone. False when he can't pay any more; he has left the wheel then, and the points stay.</summary>
    public bool Argue(Entity obstacle)
    {
        obstacle.Match(out RemoveByRoulette roulette);
        var wheel = Game.BalanceManager.RouletteBalance.GetDescription(roulette.BalanceName)!;
        if (Find<RouletteWindow>() is not { IsOpen: true })
            Tap(obstacle);
        var window = WaitFor<RouletteWindow>();
        while (window.CanSpin && Resource.Has(wheel.SpinResource, wheel.SpinCost))
            Spin();
        var gaveUp = window.CanSpin;
        if (gaveUp)
            Escape();
        WaitFor(() => !window.Exists() && (gaveUp || !obstacle.IsValid()), atMost: 60);
        return !gaveUp;
    }
}
