using System.Numerics;

namespace Engine;

/// <summary>
/// Plays clips by the name of their state on the objects below it. A state played while the animator is off begins when
/// it is switched on; switched off, everything stays as it is.
/// </summary>
public sealed class Animator : Behaviour
{
    readonly record struct Rest(Vector3 Position, Vector3 Angles, Vector3 Scale, bool Active);

    readonly Dictionary<SceneObject, Rest> _rests = [];

    /// <summary>How things stood when the state began to take over, and the share of its length that it takes for that.</summary>
    readonly Dictionary<SceneObject, Rest> _before = [];
    float _fade;

    SceneObject?[] _targets = [];
    AnimationClip? _clip;

    /// <summary>The folder of clips that are its states: "Animations/Roulette" has the state "wheel_stop" in "Animations/Roulette/wheel_stop".</summary>
    [Field] public string Controller { get; set; } = "";

    /// <summary>The state that plays from the start.</summary>
    [Field] public string State { get; private set; } = "";

    [Field] public float Speed { get; set; } = 1;

    /// <summary>How far the state is, in whole lengths of its clip; goes past 1 when it loops.</summary>
    public float NormalizedTime { get; private set; }

    public bool IsFinished => _clip is { Loops: false } && NormalizedTime >= 1;

    /// <summary>Plays a state from a share of its length on. The state that plays already is not restarted, unless told so.</summary>
    public void Play(string state, float normalizedTime = 0, bool restart = false)
    {
        if (state != State || _clip == null || restart)
            Begin(state, normalizedTime, fade: 0);
    }

    /// <summary>Plays a state that takes over gently, during a share of its length.</summary>
    public void CrossFade(string state, float share)
    {
        if (state != State || _clip == null)
            Begin(state, 0, share);
    }

    void Begin(string state, float normalizedTime, float fade)
    {
        State = state;
        NormalizedTime = normalizedTime;
        _clip = Assets.Load<AnimationClip>($"{Controller}/{state}.asset");
        if (_clip == null)
            return;
        _targets = new SceneObject?[_clip.Tracks.Length];
        for (var i = 0; i < _targets.Length; i++)
            _targets[i] = Find(_clip.Tracks[i].Path);

        _fade = fade;
        _before.Clear();
        if (fade > 0)
            foreach (var target in _rests.Keys)
                _before[target] = PlaceOf(target);
        Show();
    }

    /// <summary>Fires a trigger: its state begins anew even when it plays.</summary>
    public void Trigger(string state) => Play(state, restart: true);

    /// <summary>Back to how everything stood before the first clip.</summary>
    public void Rewind()
    {
        foreach (var (target, rest) in _rests)
            if (target.Exists())
                (target.LocalPosition, target.LocalAngles, target.LocalScale, target.Active) = (rest.Position, rest.Angles, rest.Scale, rest.Active);
        _clip = null;
    }

    /// <summary>Moves the state on by hand.</summary>
    public void Advance(float seconds)
    {
        if (_clip == null)
            return;
        var before = NormalizedTime;
        NormalizedTime += seconds * Speed / Math.Max(_clip.Length, 0.001f);
        Show();
        if (_clip.EndCall.Length > 0 && (int)NormalizedTime > (int)before && (before < 1 || _clip.Loops))
            TemplateCall.Find(Object, _clip.EndCall)?.Invoke();
    }

    protected override void OnEnabled()
    {
        if (_clip == null && State.Length > 0)
            Play(State, restart: true);
    }

    protected override void OnFrame()
    {
        if (!IsFinished)
            Advance(Time.Delta);
    }

    SceneObject? Find(string path)
    {
        var at = Object;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            at = at?.FindChild(name);
        if (at != null)
            _rests.TryAdd(at, PlaceOf(at));
        return at;
    }

    static Rest PlaceOf(SceneObject target) => new(target.LocalPosition, target.LocalAngles, target.LocalScale, target.Active);

    void Show()
    {
        var time = (_clip!.Loops ? NormalizedTime - MathF.Floor(NormalizedTime) : Math.Min(NormalizedTime, 1)) * _clip.Length;
        for (var i = 0; i < _targets.Length; i++)
            if (_targets[i].Exists())
                Apply(_targets[i]!, _clip.Tracks[i].Value, _clip.Tracks[i].At(time));
        if (NormalizedTime < _fade)
            Blend(NormalizedTime / _fade);
    }

    void Blend(float share)
    {
        foreach (var (target, before) in _before)
            if (target.Exists())
            {
                target.LocalPosition = Vector3.Lerp(before.Position, target.LocalPosition, share);
                target.LocalAngles = Vector3.Lerp(before.Angles, target.LocalAngles, share);
                target.LocalScale = Vector3.Lerp(before.Scale, target.LocalScale, share);
            }
    }

    void Apply(SceneObject target, AnimationClip.Value what, float value)
    {
        var rest = _rests[target];
        switch (what)
        {
            case AnimationClip.Value.X: target.LocalPosition = target.LocalPosition with { X = rest.Position.X + value }; break;
            case AnimationClip.Value.Y: target.LocalPosition = target.LocalPosition with { Y = rest.Position.Y + value }; break;
            case AnimationClip.Value.Angle: target.LocalAngle = rest.Angles.Z + value; break;
            case AnimationClip.Value.Scale: target.LocalScale = rest.Scale * new Vector3(value, value, 1); break;
            case AnimationClip.Value.ScaleX: target.LocalScale = target.LocalScale with { X = rest.Scale.X * value }; break;
            case AnimationClip.Value.ScaleY: target.LocalScale = target.LocalScale with { Y = rest.Scale.Y * value }; break;
            case AnimationClip.Value.Active: target.Active = value >= 0.5f; break;
            case AnimationClip.Value.Alpha when target.Get<CanvasGroup>() is { } group: group.Alpha = value; break;
            case AnimationClip.Value.Alpha when target.Get<Renderer>() is { } renderer: renderer.Color = renderer.Color.WithAlpha(value); break;
        }
    }
}
