using System.Numerics;

namespace VazuZududuv;

public enum HeroState { Idle, Walk, GoToTarget, Action, Inactive }

/// <summary>
/// A hero on the field. He passes the time, strolls about, goes where the player taps, and clears obstacles. Ways that lead
/// through what can't be walked on he cuts short: he fades out at their beginning and in again at their end.
/// </summary>
public partial class HeroView : Behaviour, IViewComponent
{
    /// <summary>World units a second, on strolls and on the way to work alike.</summary>
    const float WalkSpeedDefault = 2;

    /// <summary>How far a stroll leads, in cells.</summary>
    const int StrollRadius = 3;

    /// <summary>How many places he thinks of before he stays where he is.</summary>
    const int PlacesTried = 16;

    /// <summary>How many cells he keeps away from clouds, whose pictures reach beyond their own.</summary>
    const int CloudDistance = 2;

    const float LongestFade = 0.3f;

    [Field] SpriteAnimation? walkDown;
    [Field] SpriteAnimation? walkUp;
    [Field] SpriteAnimation[] idles = [];
    [Field] SpriteAnimator? animator;

    /// <summary>The hero takes his colour from it, so fading the shadow fades him too.</summary>
    [Field] SpriteRenderer? shadow;

    // Whether the pictures have to be mirrored for the ways along x; those along y are their mirror image.
    [Field] bool walkUpFlipX;
    [Field] bool walkDownFlipX;

    // The lists have room for any stroll, so that walking allocates nothing.
    readonly List<Cell> _cells = new(64);
    readonly List<Vector2> _path = new(64);
    Entity _heroEntity;
    HeroType _type;
    HeroState _state;
    Cell _lastDirection;
    readonly Action _goOn;
    int _idlesLeft;
    Tween? _stride;
    Vector2 _strideFrom, _strideTo;

    public HeroView() => _goOn = PlayIdleAnimation;

    static Field Field => Game.FieldView!;

    Vector2 Place => Object.Position.XY();

    public bool IsIdle() => _state == HeroState.Idle;
    public bool IsWorking() => _state == HeroState.Action;

    protected override void OnCreated() => _stance = animator!.Object.LocalPosition;

    /// <summary>Puts the hero on the field and lets him begin.</summary>
    public void Init(Entity entity)
    {
        _heroEntity = entity;
        _type = entity.Match(out Hero hero) ? hero.HeroType : default;
        _path.Clear();
        _targetEntity = default;
        animator!.Object.LocalPosition = _stance;
        var place = IsActiveHero ? Field.FieldToWorldPosition(ChooseStart()) : Field.JackPosition.XY();
        Object.Position = new Vector3(place, 0);
        shadow?.Color = Color.White;
        foreach (var renderer in Object.GetAllInChildren<SpriteRenderer>())
            renderer.SortingLayerId = SortingLayers.Buildings;
        if (IsActiveHero)
            Begin();
        else
            SetState(HeroState.Inactive);
    }

    /// <summary>At home Jack stands by until the story wakes him.</summary>
    bool IsActiveHero =>
        _type != HeroType.Jack || Game.CurrentWorldType != WorldType.Home || Game.Quests.IsQuestCompleted(Game.Settings.Quests.JackDisable);

    void Begin()
    {
        SetState(HeroState.Idle);
        CreateRandomPath();
        Field.HeroesActions.SubscribeHero(this);
    }

    /// <summary>Goes back to the pool.</summary>
    public void Hide()
    {
        Game.FieldView?.HeroesActions.UnsubscribeHero(this);
        Tween.StopAll(Object);
        Pool.RecycleInstance(this);
    }

    /// <summary>What is left to do once in each step of the world.</summary>
    public void DoUpdate()
    {
        UpdateWork();
        if (_state == HeroState.Inactive && IsActiveHero)
            Begin();
        else if (_state == HeroState.Idle && _idlesLeft < 0)
            CreateRandomPath();
        else if (_state == HeroState.Idle && StandsInTheWay())
        {
            Log.Info("position Conflict");
            CreateRandomPath();
        }
    }

    /// <summary>Another hero has stopped on the same cell.</summary>
    bool StandsInTheWay()
    {
        var cell = Field.WorldToFieldPosition(Place);
        foreach (var (entity, other, _) in Game.CurrentWorld.Group().Enumerate<HeroView, Hero>())
            if (other != this && other._state is HeroState.Idle or HeroState.Action && Field.WorldToFieldPosition(other.Place) == cell)
                return true;
        return false;
    }

    protected override void OnFrame()
    {
        if (animator == null || shadow == null || Game.FieldView is not { } field)
            return;
        animator.Renderer.Color = shadow.Color;
        animator.Renderer.SortAt(field, Place);
        shadow.Order = animator.Renderer.Order - 1;
    }

    public void SetState(HeroState state)
    {
        _state = state;
        if (state == HeroState.Idle)
            PlayIdleAnimations();
        else if (state == HeroState.Inactive && idles is [var stand, ..])
            animator?.PlayAnimation(stand, flipX: false, flipY: false, loopCount: 1, null, resetOffset: true);
    }

    void PlayIdleAnimations()
    {
        _idlesLeft = idles.Length > 2 ? Dice.Int(2, idles.Length) : 2;
        PlayIdleAnimation();
    }

    /// <summary>When nothing is left to do he strolls on, with the world's next step.</summary>
    void PlayIdleAnimation()
    {
        if (--_idlesLeft >= 0 && idles.Length > 1)
            animator?.PlayAnimation(Dice.Pick(idles), flipX: false, flipY: false, loopCount: 1, _goOn, resetOffset: true);
        else
            _idlesLeft = -1;
    }

    // ---- ways

    void CreateRandomPath()
    {
        var here = Field.WorldToFieldPosition(Place);
        for (var tries = 1; tries <= PlacesTried; tries++)
        {
            var target = Field.GetRandomHeroPassablePosition(_heroEntity, here, StrollRadius);

            // Out of a tight corner any way is better than none.
            if ((HasRoom(target) && IsWayClear(here, target) || tries == PlacesTried && !HasRoom(here)) && TryWalkTo(target))
                return;
        }
        SetState(HeroState.Idle);
    }

    /// <summary>Picks, of some places with room, the one nearest to where the camera first looks.</summary>
    Cell ChooseStart()
    {
        var middle = Vector2.Zero;
        foreach (var (_, position) in Game.CurrentWorld.Group<PassabilityRoot>().Enumerate<Position>())
            middle = Field.FieldToWorldPosition(position);
        return Enumerable.Range(0, 3 * PlacesTried).Select(_ => Field.GetRandomPassableCell())
            .MinBy(cell => (!HasRoom(cell), Vector2.Distance(Field.FieldToWorldPosition(cell), middle)));
    }

    /// <summary>
    /// He stands on a cell's front corner, so the four cells round it must be free, and the one behind, which he would hide.
    /// No cloud and no other hero is near.
    /// </summary>
    bool HasRoom(Cell cell)
    {
        if (!Field.CanAddEntity(new Cell(cell.X - 1, cell.Y - 1), new Cell(2, 2), new Field.AddEntityInfo(CanAddToOlimp: true))
            || !Field.GetEntity(new Cell(cell.X + 1, cell.Y + 1)).IsNull)
            return false;
        for (var x = cell.X - CloudDistance; x <= cell.X + CloudDistance; x++)
            for (var y = cell.Y - CloudDistance; y <= cell.Y + CloudDistance; y++)
                if (Field.IsUnderFog(new Cell(x, y)))
                    return false;
        return !IsOtherHeroNear(cell, 1);
    }

    /// <summary>A stroll leads through nobody and nothing, although figures and buildings at home would let him pass.</summary>
    bool IsWayClear(Cell from, Cell to)
    {
        if (!FindWay(from, to))
            return false;
        foreach (var cell in _cells)
            if (cell != from && (Field.GetEntity(cell) is { IsNull: false } entity && !entity.Has<Road>() || IsOtherHeroNear(cell, 0)))
                return false;
        return true;
    }

    /// <summary>Another hero stands, or is about to stand, at most so many cells away.</summary>
    bool IsOtherHeroNear(Cell cell, int cells)
    {
        foreach (var (_, other, _) in Game.CurrentWorld.Group().Enumerate<HeroView, Hero>())
            if (other != this && Field.WorldToFieldPosition(other._path.Count > 0 ? other._path[^1] : other.Place) is var place
                && Math.Abs(place.X - cell.X) <= cells && Math.Abs(place.Y - cell.Y) <= cells)
                return true;
        return false;
    }

    bool FindWay(Cell from, Cell to)
    {
        _cells.Clear();
        return Field.FindPath(from, to, _cells, throughObstacles: false, throughLockByQuest: true, throughLockByLevel: false).IsSuccess;
    }

    /// <summary>Sends him to a cell, unless he is busy, stands by or is on the way there.</summary>
    public void SetDestination(Cell target)
    {
        if (IsBusy() || _state == HeroState.Inactive || _path.Count > 0 && Field.WorldToFieldPosition(_path[^1]) == target)
            return;
        TryWalkTo(target);
    }

    bool TryWalkTo(Cell target)
    {
        if (!FindWay(Field.WorldToFieldPosition(Place), target))
            return false;
        FollowCells(HeroState.Walk, int.MaxValue);
        return true;
    }

    /// <summary>Sets out on the way that was found last. One that is blocked, or has more than <paramref name="mostPoints"/>, is cut short.</summary>
    void FollowCells(HeroState state, int mostPoints)
    {
        _state = state;
        _lastDirection = default;
        if (ConvertPath(Field.WorldToFieldPosition(Place)) || _path.Count > mostPoints)
            WrapPath();
        else
            OnPathPointReached();
    }

    /// <summary>Turns the cells into points of the world. True when something stands in the way.</summary>
    bool ConvertPath(Cell here)
    {
        var isBlocked = false;
        _path.Clear();
        foreach (var cell in _cells)
        {
            _path.Add(Field.FieldToWorldPosition(cell));
            var entity = Field.GetEntity(cell);
            isBlocked |= !entity.IsNull && (entity.Has<NotWalkable>() || entity.Has<Obstacle>());
        }
        if (_path.Count == 0 || Vector2.Distance(_path[0], Place) > Field.CellWorldSize)
            _path.Insert(0, Field.FieldToWorldPosition(here));
        return isBlocked;
    }

    void OnPathPointReached()
    {
        if (_path.Count == 0)
        {
            OnTargetReached();
            return;
        }
        var next = _path[0];
        _path.RemoveAt(0);
        Tween.StopAll(Object);
        FaceTo(next);
        Stride(next);
        if (shadow is not { Color.A: < 1 })
            return;
        Tween.StopAll(shadow);
        shadow.FadeTo(1, LongestFade);
    }

    /// <summary>He strolls all day, so one tween serves for every cell.</summary>
    void Stride(Vector2 point)
    {
        (_strideFrom, _strideTo) = (Place, point);
        _stride ??= Tween.Start(Object, 0, share => Object.Position = new Vector3(_strideFrom + (_strideTo - _strideFrom) * share, 0))
            .Ease(EaseKind.Linear).WhenDone(OnPathPointReached);
        _stride.Restart(Vector2.Distance(_strideFrom, _strideTo) / WalkSpeedDefault);
    }

    Tween MoveTo(Vector2 point, Vector2? from = null) =>
        Object.MoveTo(new Vector3(point, 0), Vector2.Distance(from ?? Place, point) / WalkSpeedDefault).Ease(EaseKind.Linear);

    /// <summary>Fades out on the first steps and in again on the last.</summary>
    void WrapPath()
    {
        var exit = _path.Count > 3 ? _path[Vector2.Distance(Place, _path[0]) < Field.CellWorldSize / 2 ? 1 : 0] : _path.Count == 3 ? _path[0] : Place;
        var entry = _path.Count > 1 ? _path[^2] : _path[0];
        Warp(exit, entry, _path[^1]);
    }

    void Warp(Vector2 exit, Vector2 entry, Vector2 target)
    {
        Tween.StopAll(Object);
        Tween.StopAll(shadow!);
        FaceTo(exit);
        TweenSequence.Start(Object)
            .Append(MoveTo(exit).Ease(EaseKind.CircIn))
            .Join(Fade(0, Vector2.Distance(Place, exit)))
            .Call(() =>
            {
                Object.Position = new Vector3(entry, 0);
                _lastDirection = default;
                FaceTo(target);
            })
            .Append(MoveTo(target, from: entry))
            .Join(Fade(1, Vector2.Distance(entry, target)))
            .WhenDone(OnTargetReached);
    }

    Tween Fade(float alpha, float distance) =>
        shadow!.FadeTo(alpha, MathF.Min(distance / WalkSpeedDefault, LongestFade));

    /// <summary>The axis of the field along which a way in the world leads.</summary>
    static Cell GetDirection(Vector2 way)
    {
        if (!float.IsNaN(way.X + way.Y))
            return way.Y >= 0 ? (way.X > 0 ? new Cell(1, 0) : new Cell(0, 1)) : way.X > 0 ? new Cell(0, -1) : new Cell(-1, 0);
        Log.Info("warning wrong direction");
        return default;
    }

    void FaceTo(Vector2 point)
    {
        var direction = GetDirection(point - Place);
        if (direction == _lastDirection)
            return;
        _lastDirection = direction;
        if (direction == default)
        {
            Log.Info($"Wrong direction {direction}");
            return;
        }
        var (clip, flip) = direction.X + direction.Y > 0 ? (walkUp, walkUpFlipX) : (walkDown, walkDownFlipX);
        animator?.PlayAnimation(clip, flip ^ (direction.Y != 0), flipY: false, loopCount: -1, onComplete: null, resetOffset: true);
    }
}
