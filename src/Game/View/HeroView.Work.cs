using System.Numerics;

namespace VazuZududuv;

// A hero at work: he takes the next obstacle that waits, runs there, pays on arrival and plays his clip once.
public partial class HeroView
{
    /// <summary>A run with more points than this is cut short.</summary>
    const int WarpDistance = 5;

    const float StepSeconds = 0.12f;

    /// <summary>He stands on the front corner of his cell. A little further up is clearly inside it.</summary>
    const float YCoordinateOffset = 0.1f;

    [Field] HeroWork _pull = null!;
    [Field] HeroWork _chop = null!;
    [Field] HeroWork _break = null!;

    // As for the ways: whether the pictures have to be mirrored for work along x.
    [Field] bool _actionUpFlipX;
    [Field] bool _actionDownFlipX;

    Entity _targetEntity;
    HeroWork _work = null!;
    int _strokesLanded;

    /// <summary>Where his picture stands while he doesn't step up to something.</summary>
    Vector3 _stance;

    public bool IsBusy() => !_targetEntity.IsNull;

    /// <summary>Takes the next obstacle that he can clear, unless he has one. The wishes that he passes over are taken back.</summary>
    public void UpdateTarget()
    {
        while (!IsBusy() && Field.HeroesActions.GetEntity() is { IsNull: false } entity)
            SetTargetEntity(entity);
    }

    void SetTargetEntity(Entity entity)
    {
        if (IsBusy())
        {
            Log.Error("Попытка замены цели");
            RemoveObstacleSystem.Cancel(entity);
        }
        else if (!CanRemoveTarget(entity))
            Refuse(entity);
        else if (!entity.Has<Obstacle>() || !entity.Has<Position>() || !Field.FindPathToObstacle(Field.WorldToFieldPosition(Place), entity, _cells))
        {
            FlyMessageView.ShowOver(entity, Strings.Get("obstacle/no_way"));
            RemoveObstacleSystem.Cancel(entity);
        }
        else
        {
            _targetEntity = entity;
            FollowCells(HeroState.GoToTarget, WarpDistance);
        }
    }

    /// <summary>It is still wanted and affordable. One that is paid for is his only while it waits for him, as after an ad.</summary>
    public static bool CanRemoveTarget(Entity entity) =>
        entity.Has<ToRemove>() && !entity.Has<RewardPaid>() && (entity.Has<Removing>() ? entity.Has<WaitForActionFinished>() : GetLack(entity) == null);

    /// <summary>A part of the price that the player doesn't have.</summary>
    static ResourceMeta? GetLack(Entity entity) =>
        !entity.Has<RemoveByRoulette>() && entity.Match(out ObstacleBalance balance) ? balance.NeedResources?.Values.FirstOrDefault(static price => !Resource.Has(price)) : null;

    /// <summary>The player could pay when he asked, but the obstacles before this one have used it up: he is told so.</summary>
    static void Refuse(Entity entity)
    {
        if (entity.Has<ToRemove>() && !entity.Has<Removing>() && GetLack(entity) is { } lack)
        {
            Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
            FlyMessageView.ShowOver(entity, Strings.Get("obstacle/ran_out", ("resource", Strings.Name(lack.Guid))));
        }
        RemoveObstacleSystem.Cancel(entity);
    }

    /// <summary>Work begins with the world's next step, not here: a way also ends while the player is on another island.</summary>
    void OnTargetReached()
    {
        _path.Clear();
        if (!IsBusy())
            SetState(HeroState.Idle);
    }

    void BeginWork()
    {
        var target = _targetEntity;
        if (!CanRemoveTarget(target) || !target.Has<Removing>() && !RemoveObstacleSystem.RemoveObstacleNeedResource(target))
        {
            Refuse(target);
            TakeNextTarget();
            return;
        }
        target.Set(new WaitForActionFinished());

        target.Match(out Obstacle obstacle);
        var sounds = Game.Settings.Sounds.Game;
        sounds.MovingHands.Play(fadeIn: true);
        if (obstacle.Type == ObstacleType.Chest)
            sounds.ApplyKeyToChest.Play(fadeIn: true);
        _work = obstacle.Type switch
        {
            ObstacleType.Tree or ObstacleType.Construction => _chop,
            ObstacleType.Stone or ObstacleType.Amphora => _break,
            _ => _pull,
        };
        (_state, _strokesLanded) = (HeroState.Action, 0);
        PlayActionAnimation();
    }

    /// <summary>The side of the obstacle on which he stands, as the step towards it, and whether his picture is mirrored there.</summary>
    (Cell Toward, bool Flip) FaceTarget()
    {
        if (!_targetEntity.Match(out Position position, out Size size))
        {
            Log.Info("No size");
            return (new Cell(0, -1), walkUpFlipX);
        }

        var here = Field.WorldToFieldPosition(Place + new Vector2(0, YCoordinateOffset));
        if (here.X < position.x && here.Y >= position.y)
            return (new Cell(1, 0), _actionUpFlipX);
        if (here.X >= position.x && here.Y < position.y)
            return (new Cell(0, 1), !_actionUpFlipX);
        if (here.X >= position.x + size.x)
            return (new Cell(-1, 0), _actionDownFlipX);
        if (here.X < position.x || here.Y < position.y + size.y)
            Log.Warning($"character pos: {here}, target size: {size.Value}, target pos: {position.Value}");
        return (new Cell(0, -1), !_actionDownFlipX);
    }

    void PlayActionAnimation()
    {
        var (toward, flip) = FaceTarget();
        animator!.PlayAnimation(_work.GetClip(isUp: toward.X + toward.Y > 0), flip, flipY: false, loopCount: 1, onComplete: null, resetOffset: true);
        StepTo(Field.FieldToWorldPosition(toward) * _work.Reach);
    }

    /// <summary>Only his picture steps, so that he keeps his cell.</summary>
    void StepTo(Vector2 offset)
    {
        Tween.StopAll(animator!.Object);
        animator.Object.MoveLocalTo(_stance + new Vector3(offset, 0), StepSeconds);
    }

    void UpdateWork()
    {
        // A bomb may have cleared the target meanwhile.
        if (IsBusy() && !_targetEntity.Exists())
            TakeNextTarget();
        else if (_state == HeroState.GoToTarget && !Tween.IsPlaying(Object))
            BeginWork();
        else if (_state == HeroState.Action)
        {
            var share = animator!.NormalizedPosition;
            if (_work.CountStrokes(share) is var landed && landed > _strokesLanded)
            {
                _strokesLanded = landed;
                _work.Strike(_targetEntity);
            }
            if (share >= 1)
                OnAction();
        }
        else if (_state != HeroState.Inactive)
            UpdateTarget();
    }

    void OnAction()
    {
        if (!_targetEntity.Has<RewardPaid>())
            _targetEntity.Remove<WaitForActionFinished>();
        _targetEntity.Remove<ToRemove>();
        TakeNextTarget();
    }

    void TakeNextTarget()
    {
        StepTo(Vector2.Zero);
        _targetEntity = default;
        UpdateTarget();
        if (IsBusy())
            return;

        // Whoever is still on his way walks it to its end.
        if (Tween.IsPlaying(Object) && _state == HeroState.GoToTarget)
            _state = HeroState.Walk;
        else
            SetState(HeroState.Idle);
    }
}
