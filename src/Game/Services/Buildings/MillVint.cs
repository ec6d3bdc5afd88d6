/*
 * Refresh sets the speed to aim for and OnFrame turns the object by the current one.
 */
namespace VazuZududuv;

/// <summary>Sails that turn, faster while the building works.</summary>
public class MillVint : Behaviour, IViewComponent
{
    // Degrees a second.
    [Field] float idleSpeed = 15;
    [Field] float workSpeed = 50;

    FloatValue _speed;

    protected override void OnCreated() => _speed = new FloatValue(idleSpeed, time: 1);

    public void Refresh(Entity entity)
    {
        Object.Active = !entity.Has<Upgrading>();
        _speed.EndValue = BuildingLevelView.IsAtWork(entity) ? workSpeed : idleSpeed;
    }

    /// <summary>
    /// Scaled by the frame's time: at speed 15, 0.1 seconds turn it by 1.5 degrees.
    /// </summary>
    protected override void OnFrame() => Object.LocalAngle -= Time.Delta * _speed.Value;
}
