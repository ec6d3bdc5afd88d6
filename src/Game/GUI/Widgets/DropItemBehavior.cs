using System.Numerics;

namespace VazuZududuv;

/// <summary>One icon of a reward. It runs along a curve through the world, so it stays on the ground while the camera moves.</summary>
public class DropItemBehavior : Behaviour, IGuiBehaviour
{
    const float _fadeDuration = 0.2f;
    const float _smallSize = 0.5f;
    const float _minRandomSize = 1.3f;
    const float _maxRandomSize = 1.5f;

    // Speeds are in segments of the curve a second. An icon is slow before the peak of a segment and fast behind it.
    const float _minSpeed = 2.2f;
    const float _speedRandomFactor = 0.4f;
    const float _speedDecreaseFactor = 1.2f;
    const float _linearDecreaseFactor = 1;
    const float _peak = 0.6f;
    const float TimeScale = 0.85f;

    [Field] public Image Image = null!;
    [Field] public Label? Amount;

    /// <summary>A light behind the picture lifts it off the island, where grass would lie on grass.</summary>
    [Field] Image _glow = null!;

    /// <summary>The start, then a control point and an end for each segment.</summary>
    List<Vector2> _curve = [];
    int _waypoint;
    float _progress;
    float _linearSpeed;
    float _speed;
    float _endDelay;
    float _additionalScale = 1;
    bool _isStarted;
    bool _isDestroyed;
    bool _followsTarget;
    Vector2 _place;
    Action<DropItemBehavior>? _onComplete;
    Action? _onTargetReached;

    public DropProfit.FlyingItem Item { get; private set; }
    public float FlipFactor { get; private set; } = 1;
    public float RandomFactor { get; private set; }
    public DropLayer DropLayer { get; private set; }

    public void Init(DropProfit.FlyingItem item, DropProfit.DropAnimationParameters parameters, float randomFactor, float flipFactor, DropLayer layer)
    {
        (Item, RandomFactor, FlipFactor, DropLayer) = (item, randomFactor, flipFactor, layer);
        (_onTargetReached, _additionalScale, _isStarted, _isDestroyed) = (parameters.OnTargetReached, parameters.AdditionalScale, false, false);
        MoveTo(item.StartPoint);
        Tween.StopAll(Image.Object);
        Image.Object.LocalScale = new Vector3(_smallSize * _additionalScale);
        Amount?.Text = "x" + Strings.Number(item.Count);
        Amount?.Object.Active = item.ShowCount;
        ShowPicture(Game.Settings.TryGet(item.Resource, out GuiImageLazyLoad picture) ? picture.Sprite : null);
    }

    public void ShowPicture(Sprite? sprite)
    {
        (Image.Sprite, Image.Enabled) = (sprite, sprite != null);
        Tween.StopAll(Image);
        Utils.SetAlpha(Image, 0);
        Image.FadeTo(1, _fadeDuration).Ease(EaseKind.CubicOut);
    }

    /// <param name="endDelay">Seconds for which it rests at the curve's end before it calls back.</param>
    public void StartAnim(List<Vector2> curve, float startSpeed, float endDelay, Action<DropItemBehavior> onComplete)
    {
        (_curve, _endDelay, _onComplete) = (curve, endDelay, onComplete);
        (_progress, _waypoint, _isStarted, _followsTarget) = (0, 0, true, false);
        _linearSpeed = _speed = startSpeed + Dice.Float(-_speedRandomFactor, _speedRandomFactor);
        Resize(Dice.Float(_minRandomSize, _maxRandomSize) * _additionalScale);
    }

    /// <summary>The curve ends wherever the target is: counters move through the world with the camera, and pets walk.</summary>
    public void FollowTarget() => _followsTarget = true;

    /// <summary>It sinks into its target, and goes back to the pool.</summary>
    public void Recycle()
    {
        (_isStarted, _isDestroyed) = (false, true);
        Amount?.Object.Active = false;
        Tween.StopAll(Image);
        Image.FadeTo(0, _fadeDuration).WhenDone(() => Pool.RecycleInstance(this));
        Resize(_smallSize);
        if (Item.Target.Exists())
            Item.Target.Get<Bump>()?.Play();
        _onTargetReached?.Invoke();
    }

    protected override void OnFrameEnd()
    {
        _glow.Object.LocalScale = Image.Object.LocalScale;
        Utils.SetAlpha(_glow, Image.Color.A);
        var end = Item.EndPoint;
        if (_isStarted && _followsTarget && end != null)
        {
            var shift = end.Value - _curve[^1];
            _curve[^1] += shift;
            _curve[^2] += shift;
        }
        MoveTo(_isStarted ? Advance() : _isDestroyed ? end ?? _place : _place);
        if (!_isStarted || _waypoint < _curve.Count - 1 || (_endDelay -= Time.Delta) > 0)
            return;
        _isStarted = false;
        _onComplete!(this);
    }

    Vector2 Advance()
    {
        if (_waypoint > _curve.Count - 3)
            return _curve[^1];
        var step = Time.Delta * TimeScale;
        _progress += step * _speed;
        _speed = _linearSpeed + (_progress - _peak) * _speedDecreaseFactor;
        _linearSpeed = Math.Max(_linearSpeed - step * _linearDecreaseFactor, _minSpeed);
        if (_progress < 1)
        {
            var control = _curve[_waypoint + 1];
            return Vector2.Lerp(Vector2.Lerp(_curve[_waypoint], control, _progress), Vector2.Lerp(control, _curve[_waypoint + 2], _progress), _progress);
        }
        _progress = 0;
        _waypoint += 2;
        return _curve[_waypoint];
    }

    void MoveTo(Vector2 place) => Object.Position = new Vector3(_place = place, Object.Position.Z);

    void Resize(float scale)
    {
        Tween.StopAll(Image.Object);
        Image.Object.ScaleTo(scale, _fadeDuration).Ease(EaseKind.SineOut);
    }
}
