/*
 * Switches the port's fire and light on in StartWork and off in StopWork, which also runs from
 * OnStarted so that the port begins unlit.
 */
namespace VazuZududuv;

/// <summary>The port, where fire and light burn while a ship is in.</summary>
public class PortView : Behaviour, IViewComponent
{
    [Field] SpriteRenderer? _port;
    [Field] SpriteRenderer? _front;
    [Field] SceneObject? _fire;
    [Field] SceneObject? _light;

    protected override void OnStarted() => StopWork();

    public void StartWork()
    {
        // The light may still be switched off here, so inactive renderers are included; with the
        // port at order 10, they get 11 and the front 12.
        if (_port != null && _light != null)
            foreach (var lit in _light.GetAllInChildren<WorldRenderer>(includeInactive: true))
                lit.Order = _port.Order + 1;
        if (_port != null)
            _front?.Order = _port.Order + 2;
        _fire?.Active = true;
        _light?.Active = true;
    }

    public void StopWork()
    {
        _fire?.Active = false;
        _light?.Active = false;
    }
}
