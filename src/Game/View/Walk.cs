using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Wanders about the field: an animal or a pet. It holds where the way leads and when the next one begins; the view is
/// moved by the world. A new one sets out at once.
/// </summary>
public struct Walk : IFieldObjectSettings
{
    enum State { Idle, WalkToNextPoint, WaitNextPoint, Waiting }

    /// <summary>How far a stroll leads, in cells.</summary>
    const int Radius = 3;

    /// <summary>Points that a stroll doesn't exceed, so that its list never has to grow.</summary>
    const int UsualWay = 32;

    // Scratch lists of the searches.
    [Lasting] static readonly List<Cell> positionsCache = [];
    [Lasting] static readonly List<Cell> pointsCache = [];

    State _state;
    List<Vector2>? _path;
    DateTime _timer;
    int _timerLength;

    /// <summary>World units a second.</summary>
    public readonly float WalkSpeed => 1;

    public readonly bool IsIdle() => _state == State.Idle;
    public readonly bool IsWalking() => _state is State.WalkToNextPoint or State.WaitNextPoint;
    public readonly bool IsWaitNextPoint() => _state == State.WaitNextPoint;

    /// <summary>Stands still because the player looks at it.</summary>
    public readonly bool IsWaiting() => _state == State.Waiting;
    public readonly bool IsEndOfIdle() => (Time.LocalNow - _timer).TotalSeconds > _timerLength;
    public readonly bool IsPathDone() => _path is not { Count: > 0 } && _state != State.WalkToNextPoint;

    /// <summary>The next corner of the way.</summary>
    public readonly Vector2 NextPoint => _path is { Count: > 0 } ? _path[0] : Vector2.Zero;

    public void GoToNextPoint()
    {
        _state = State.WalkToNextPoint;
        _path?.RemoveAt(0);
    }

    public void NextPointReached() => _state = State.WaitNextPoint;

    /// <summary>Rests for a while.</summary>
    public void OnPathDone()
    {
        _timerLength = Dice.Int(3, 15);
        _timer = Time.LocalNow;
        _state = State.Idle;
    }

    public void StartWaiting() => _state = State.Waiting;

    public void StopWaiting() => _state = State.Idle;

    /// <summary>Plans a stroll to some free cell nearby. Without one it stays idle and may be asked again.</summary>
    public void CreateRandomPathFrom(Vector2 startPosition)
    {
        _state = State.Idle;
        if (Game.FieldView is not { } field)
            return;
        var start = field.WorldToFieldPosition(startPosition);
        positionsCache.Clear();
        positionsCache.Add(start);
        pointsCache.Clear();
        field.FindPaths(
            positionsCache,
            static cell =>
            {
                if (cell != positionsCache[0] && Game.FieldView!.CanAddEntity(cell, new Cell(1, 1), new Field.AddEntityInfo(CanAddToOlimp: true)))
                    pointsCache.Add(cell);
                return false;
            },
            Radius, null, throughObstacles: false, throughLockByQuest: false, throughLockByLevel: false);
        if (pointsCache.Count > 0)
            FindPath(start, Dice.Pick(pointsCache));
    }

    /// <summary>Plans a way that ends beside the place.</summary>
    public void PathTo(Vector2 startPosition, Vector2 endPosition)
    {
        if (Game.FieldView is not { } field)
            return;
        var start = field.WorldToFieldPosition(startPosition);
        if (!FindCells(field, start, field.WorldToFieldPosition(endPosition)) || pointsCache.Count <= 1)
        {
            CreateRandomPathFrom(startPosition);
            return;
        }
        pointsCache.RemoveAt(pointsCache.Count - 1);
        Follow(field, start);
    }

    public bool FindPath(Cell start, Cell end)
    {
        if (Game.FieldView is not { } field || !FindCells(field, start, end))
            return false;
        Follow(field, start);
        return true;
    }

    static bool FindCells(Field field, Cell start, Cell end)
    {
        pointsCache.Clear();
        return field.FindPath(start, end, pointsCache, throughObstacles: false, throughLockByQuest: true, throughLockByLevel: false).IsSuccess;
    }

    void Follow(Field field, Cell start)
    {
        _path ??= new(UsualWay);
        _path.Clear();
        foreach (var cell in pointsCache)
            _path.Add(field.FieldToWorldPosition(cell));

        // Whoever begins further away goes to the middle of his cell first.
        var from = field.FieldToWorldPosition(start);
        if (_path.Count == 0 || Vector2.Distance(_path[0], from) > field.CellWorldSize)
            _path.Insert(0, from);
        _state = State.WaitNextPoint;
    }
}
