using System.Numerics;

namespace VazuZududuv;

// What a touch means on the field: a tap collects or selects, a long press lifts an object, a drag moves the lifted one.
public partial class Field : IInputBehaviour
{
    /// <summary>Seconds of a press until its ring appears, and until it lifts the object.</summary>
    const double HoldShownAfter = 0.4;
    const double HoldLiftsAfter = 1.1;
    const float HoldFillTime = 0.5f;

    double _pressTime;
    Entity _pressed;
    Vector2 _clickHoldPosition;
    Vector2 _beginPointerMovePosition;
    Vector2 _beginObjectMovePosition;

    /// <summary>This drag began on the lifted object. Others get here, too, while the camera is blocked or after a turn of the wheel.</summary>
    bool _isCarrying;

    /// <summary>The press came while the interface was closed. It touches nothing, however late it is let go.</summary>
    bool _isPressInVain;

    /// <summary>In a lesson's light, what it shows.</summary>
    Entity GetEntity(Vector2 worldPoint) =>
        Game.Tutorial is { FieldEntity: { IsNull: false } shown } && Game.Gui is { TutorialDialog.IsOpen: true } ? shown : GetTouched(worldPoint);

    /// <summary>The object whose picture is at the point, else whatever stands on the cell there.</summary>
    public Entity GetTouched(Vector2 worldPoint) =>
        HitEntity(worldPoint, isHeld: false) is { IsNull: false } entity ? entity
        : IsShipAt(worldPoint) ? default
        : GetEntity(WorldToFieldPosition(worldPoint));

    /// <summary>A sail may stand before a cell on which something grows.</summary>
    static bool IsShipAt(Vector2 worldPoint) => Utils.Raycast2DWithOrder(worldPoint)?.Object.GetInParents<IClickableFieldObject>() != null;

    /// <summary>
    /// Beds and decorations are low, and may lie all but wholly behind a building. Such a one is touched through the building,
    /// if it has an answer: a decoration can be lifted, but to a tap most say no more than their name, and behind a house a few
    /// would take half of the house's. A path would take half of its holds, too.
    /// </summary>
    Entity HitEntity(Vector2 worldPoint, bool isHeld = true)
    {
        var front = FrontEntity(worldPoint);
        var low = GetEntity(WorldToFieldPosition(worldPoint));
        var isLow = low.Has<GardenFieldSettings>()
            || low.Match(out DecorBalance decor) && !low.Has<Road>() && (isHeld || low.Match(out Level level) && level < decor.Levels.Count);
        return front != low && front != _movingEntity && isLow && IsCovered(low) ? low : front;
    }

    static Entity FrontEntity(Vector2 worldPoint) => Utils.Raycast2DWithOrder(worldPoint)?.Object.GetInParents<IColliderEntity>()?.GetEntity() ?? default;

    /// <summary>Another object's picture stands before the middle of this one's, or a cloud billows over it from the cells in front.</summary>
    public bool IsHidden(Entity entity) =>
        entity.Match(out Position position) && IsBehindCloud(position)
        || entity.Match(out PrefabView view) && view.Object.GetInChildren<Collider>() is { } shape
            && FrontEntity(shape.Bounds.Center) is { IsNull: false } front && front != entity;

    bool IsBehindCloud(Cell place)
    {
        const int CloudReach = 2;
        for (var x = 0; x <= CloudReach; x++)
            for (var y = 0; y <= CloudReach; y++)
                if (IsUnderFog(new Cell(place.X - x, place.Y - y)))
                    return true;
        return false;
    }

    /// <summary>Less than a quarter of the footprint can be touched.</summary>
    bool IsCovered(Entity entity) => entity.Match(out Position position, out Size size) && GetOpenShare(entity, position, size) < 0.25f;

    /// <summary>How much of a footprint no other object's picture covers.</summary>
    float GetOpenShare(Entity entity, Cell place, Cell size)
    {
        const int Samples = 4;
        var open = 0;
        for (var x = 0.5f; x < Samples; x++)
            for (var y = 0.5f; y < Samples; y++)
                if (FrontEntity(FieldToWorldPosition(place, size.X * x / Samples, size.Y * y / Samples)) is var front && (front.IsNull || front == entity))
                    open++;
        return (float)open / (Samples * Samples);
    }

    static Vector2 ToWorld(Vector2 screenPoint) => Game.Camera!.ScreenToWorldPoint(screenPoint);

    /// <summary>The tutorial may want another object to be touched, or none.</summary>
    static bool IsTapRefused(Entity entity) =>
        Game.Tutorial is { } tutorial && (tutorial.FieldIgnoreTap || !tutorial.FieldEntity.IsNull && tutorial.FieldEntity != entity);

    /// <summary>What passes through an interface that a lesson has closed is not meant for the field either.</summary>
    static bool IsClosedToTaps => Game.Gui is { IsRaycasts: false } && !GameBehaviour.IsOverrideInputRaycast;

    public void OnPointerDown(PointerEvent pointer)
    {
        _isPressInVain = IsClosedToTaps;
        State = _isPressInVain ? FieldState.Rest : FieldState.Hold;
        _pressTime = Time.SinceStartup;
        _clickHoldPosition = pointer.Position;

        var entity = _pressed = GetEntity(ToWorld(pointer.Position));
        if (entity.IsNull || _isPressInVain || IsTapRefused(entity))
            return;
        if (entity.Match(out PrefabView view) && !entity.Has<AnimalBalance>() && !entity.Has<StaticMapObject>())
            view.PlayShrinkAnimation();
    }

    public void OnPointerBeginDrag(PointerEvent pointer)
    {
        ResetHold();
        State = FieldState.Drag;
        _isCarrying = false;
        if (_movingEntity.IsNull || !_movingEntity.Match(out PrefabView view))
            return;

        var press = ToWorld(pointer.PressPosition);
        if (!IsOverMovingEntity(WorldToFieldPosition(press)) && HitEntity(press) != _movingEntity)
            return;
        _beginPointerMovePosition = press;
        _beginObjectMovePosition = view.Object.LocalPosition.XY();
        _isCarrying = true;
        GameBehaviour.Capture(this);
    }

    bool IsOverMovingEntity(Cell cell) =>
        _movingEntity.Match(out Move move, out Size size) && HeldSize(_movingEntity, size) is var held
        && cell.X >= move.Position.X && cell.X < move.Position.X + held.x
        && cell.Y >= move.Position.Y && cell.Y < move.Position.Y + held.y;

    public void OnPointerDrag(PointerEvent pointer)
    {
        if (!_isCarrying || _movingEntity.IsNull)
            return;
        var target = WorldToFieldPosition(_beginObjectMovePosition + ToWorld(pointer.Position) - _beginPointerMovePosition, 0.5f);
        if (_movingEntity.Match(out Move move))
        {
            if (target != move.Position)
                _movingEntity.Set(new Move(target, move.SizeFlipped));
        }
        else if (_movingEntity.Match(out Position position) && target != position.Value)
        {
            _movingEntity.Add(new Move(position, _movingEntity.Has<SizeFlipped>()));
            RemoveFromField(_movingEntity);
        }
    }

    /// <summary>The release came before: nothing is held any more.</summary>
    public void OnPointerEndDrag(PointerEvent pointer) => State = FieldState.Rest;

    public void OnPinch(float zoom, Vector2 beginPosition, Vector2 endPosition) { }

    public void OnPointerUp(PointerEvent pointer)
    {
        ResetHold();
        State = FieldState.Rest;
        if (_isPressInVain || pointer.IsDragging || Game.CurrentWorldType == WorldType.Guest || IsClosedToTaps)
            return;

        var point = ToWorld(pointer.Position);
        var entity = GetEntity(point);

        // What is pressed at its very edge shrinks away from under the finger, which must not tap what stands behind it.
        if (_pressed.Exists() && _pressed.Has<Position>())
            entity = _pressed;
        _pressed = default;
        if (entity.Match(out PrefabView view) && view.Object.Get<SoundEmitterBase>() is { IsPlayOnAwake: false } emitter)
            emitter.Play();

        if (entity.IsNull || !entity.Exists() || entity.Has<Move>() || IsTapRefused(entity))
            TapScene(pointer.Position, point, entity);
        else if (!QuickHand.HasSlipped(pointer, entity))
            TapObject(entity);
    }

    /// <summary>No field object takes the tap: a ship may, else the heroes walk there.</summary>
    void TapScene(Vector2 screenPoint, Vector2 point, Entity entity)
    {
        if (Game.Camera!.Raycast(screenPoint, out var hit))
        {
            hit!.Object.GetInParents<IClickableFieldObject>()?.OnClick(point);
            return;
        }
        if (!entity.IsNull)
            return;
        ResetSelect();
        var cell = WorldToFieldPosition(point);
        foreach (var (_, hero) in _world!.Group<HeroView>().Enumerate<HeroView>())
            hero.SetDestination(cell);
    }

    void TapObject(Entity entity)
    {
        Game.Tutorial?.TappedEntity = entity;
        var isEnergySource = entity.Has<GenerateEnergyBalance>();
        if (entity.Has<Multi<GenerateSession>>() || !isEnergySource && HasFinishedProduction(entity))
        {
            ResetSelect();
            entity.Add(new Collect());
            return;
        }

        // Whatever is being placed has the player's attention.
        if (!_movingEntity.IsNull)
        {
            if (isEnergySource)
                CancelPlacing();
            else
                return;
        }
        ResetSelect();
        PlaceOnMap();
        SelectSystem.SelectEntity(entity);
    }

    static bool HasFinishedProduction(Entity entity)
    {
        if (entity.Match(out Multi<ProductionSession> sessions))
            foreach (var session in sessions)
                if (session.IsDone)
                    return true;
        return false;
    }

    /// <summary>Takes the ring of a long press away.</summary>
    public void ResetHold()
    {
        _clickHoldPosition = Vector2.Zero;
        _world?.Group<HoldGui>().ForeachDeprecated<HoldGui>(static (entity, hold) =>
        {
            hold.Hide();
            entity.Remove<HoldGui>();
        });
    }

    /// <summary>Calls after a while, unless the field is left before.</summary>
    public void CallAfterSeconds(float seconds, Action? action)
    {
        if (action != null)
            _callTimer.Add((action, seconds));
    }

    protected override void OnFrame()
    {
        StepCalls();
        if (State == FieldState.Hold && _movingEntity.IsNull && Game.CurrentWorldType == WorldType.Home && Game.Tutorial is { } tutorial && !tutorial.IsTutorialActive())
            StepHold();
        ShowHelpResponses();
    }

    /// <summary>What clan members sent is handed over as soon as no window but the clans' own is in the way.</summary>
    static void ShowHelpResponses()
    {
        if (Game.Server?.Help.UserResponces is not { Count: > 0 } responses || Game.Gui is not { WindowManager: var windows })
            return;
        if ((windows.HasAnyWindow() || windows.HasAnyWindowInQueue()) && !windows.HasWindow(typeof(ClansDialog)))
            return;
        if (!windows.HasWindowOpenOrQueue(typeof(ClanResponceDialog)))
            SingletonWindowBehaviour.GetInstance<ClanResponceDialog>().Open(responses);
    }

    void StepCalls()
    {
        for (var i = 0; i < _callTimer.Count;)
        {
            var (action, seconds) = _callTimer[i];
            seconds -= Time.Delta;
            if (seconds > 0)
            {
                _callTimer[i++] = (action, seconds);
                continue;
            }
            _callTimer.RemoveAt(i);
            action();
        }
    }

    void StepHold()
    {
        var held = Time.SinceStartup - _pressTime;
        if (held <= HoldShownAfter)
            return;

        // A house is held by its roof, too. A tree in front of it doesn't keep the hand from its cells.
        var point = ToWorld(_clickHoldPosition);
        var entity = HitEntity(point) is var touched && touched.Has<Position>() && !touched.Has<NotMovable>() ? touched : GetEntity(WorldToFieldPosition(point));
        if (entity.IsNull || entity.Has<Upgrading>() || entity.Has<NotMovable>() || IsUnderFog(entity))
            return;

        if (!entity.Has<HoldGui>() && Gui is { } gui && Game.Gui?.HoldGuiTemplate is { } template)
        {
            var hold = Pool.GetInstance(template, gui.Container);
            hold.Show(entity, HoldFillTime);
            entity.Add(hold);
        }
        if (held <= HoldLiftsAfter)
            return;
        ResetSelect();
        BeginMove(entity);

        // Or the release would tap what stands in front of it.
        _pressed = entity;
        Game.Settings.Sounds.Game.CatchUp.Play(fadeIn: false);
    }
}
