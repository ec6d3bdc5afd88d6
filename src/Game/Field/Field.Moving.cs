namespace VazuZududuv;

// One object at a time may hang over the field instead of standing on it.
public partial class Field
{
    Entity _movingEntity;

    /// <summary>An object hangs over the field.</summary>
    public bool IsPlacing => !_movingEntity.IsNull;

    /// <summary>Lifts an object off the field. One that hangs there already goes back over its place.</summary>
    public void BeginMove(Entity entity)
    {
        if (!entity.Match(out Position position) || !entity.Has<Size>())
            return;
        _movingEntity = entity;
        if (entity.Match(out Move move))
            entity.Set(new Move(position, move.SizeFlipped));
        else
        {
            if (entity.Match(out HoldGui hold))
            {
                hold.Hide();
                entity.Remove<HoldGui>();
            }
            entity.Set(new Move(position, entity.Has<SizeFlipped>()));
            RemoveFromField(entity);
        }
        UpdateReachable(true);
    }

    /// <summary>Drops the lifted object where it stood before and ends every mode of placing.</summary>
    public void PlaceOnMap()
    {
        if (!_movingEntity.IsNull)
        {
            var entity = _movingEntity;
            ResetSelect();
            if (entity.Match(out HasteBubble bubble))
                bubble.Show(entity);
            entity.Remove<InStorage>();
            entity.Remove<Move>();
            ConfirmGui.TakeOff(entity);
            if (!entity.Has<Level>())
                entity.Set(new Level(1));
            AddEntity(entity);
            _movingEntity = default;
            // What is left of the gesture moves the camera.
            if (Game.Camera is IInputBehaviour camera)
                GameBehaviour.Capture(camera);
            StorageSystem.UpdateCapacity();
        }
        State = FieldState.Rest;
        IsSellMode = false;
        IsStorageMode = false;
    }

    /// <summary>Places the lifted object where it hangs. False when it doesn't fit there.</summary>
    public bool EndMove()
    {
        if (!CanAddMovingEntity())
            return false;
        if (_movingEntity.Match(out Move move, out Size size))
        {
            _movingEntity.Set(new Position(move.Position));
            if (IsTurned(_movingEntity, move))
                _movingEntity.Set(new Size(size.y, size.x));
            if (move.SizeFlipped)
                _movingEntity.Set(new SizeFlipped());
            else
                _movingEntity.Remove<SizeFlipped>();
        }
        Game.Settings.Sounds.Game.PlaceBuilding.Play(fadeIn: false);
        var moved = _movingEntity;
        PlaceOnMap();
        Guests.OnMoved(moved);
        UpdateReachable(true);
        Gui?.Show();
        Game.Save();
        return true;
    }

    /// <summary>The lifted object is held the other way round than it stood.</summary>
    static bool IsTurned(Entity entity, Move move) => move.SizeFlipped != entity.Has<SizeFlipped>();

    /// <summary>The footprint of an object; of a lifted one the way round that it is held.</summary>
    public static Size HeldSize(Entity entity, Size size) => entity.Match(out Move move) && IsTurned(entity, move) ? new Size(size.y, size.x) : size;

    /// <summary>Puts the lifted object back where it came from: its place, or the storage.</summary>
    public void CancelMove()
    {
        if (IsStorageMode)
            PutInStorage();
        PlaceOnMap();
        UpdateReachable(true);
        Gui?.Show();
    }

    /// <summary>What isn't paid for yet has no place to go back to.</summary>
    public void CancelPlacing()
    {
        if (IsSellMode)
            CancelBuild();
        else
            CancelMove();
    }

    public void PutInStorage()
    {
        if (_movingEntity.IsNull)
            return;
        if (_movingEntity.Match(out HasteBubble bubble))
            bubble.Hide();
        _movingEntity.Set(new InStorage());
        _movingEntity.Remove<Multi<FlyResourceView>>();
        _movingEntity.Set(new DisableView());
        ConfirmGui.TakeOff(_movingEntity);
        _movingEntity.Remove<Position>();
        _movingEntity.Remove<Move>();
        _movingEntity = default;
    }

    public void ResetSelect() => _world?.Group<Select>().ForeachDeprecated(static entity => entity.Remove<Select>());

    /// <summary>Destroys an object with all that belongs to it, unless it is worth more than its first level.</summary>
    public bool Destroy(Entity entity) => CanDestroy(entity) && DestroyWithChildren(entity, immediately: false);

    public bool CanDestroy(Entity entity) => !entity.Match(out Level level) || level.Value <= 1;

    /// <summary>The player can do something with the object.</summary>
    public bool IsInteract(Entity entity) => !entity.Has<NotInteract>() || entity.Has<ChangeStageToRemove>();
}
