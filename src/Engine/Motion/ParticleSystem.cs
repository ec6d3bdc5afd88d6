using System.Numerics;

namespace Engine;

/// <summary>
/// Sends out small pictures that fly, turn, grow and fade: dust, leaves, sparks, smoke. All numbers are in world units
/// and seconds; ranges are written as "low high". Playing and stopping take the systems below along.
/// </summary>
public sealed class ParticleSystem : WorldRenderer
{
    struct Particle
    {
        public Vector2 Position;
        public Vector2 Velocity;
        public float Angle;
        public float Spin;
        public float Size;
        public float Age;
        public float Life;
        public int Sprite;
    }

    Particle[] _particles = new Particle[16];
    int _count;
    float _sinceStart;
    float _owed;

    [Field] public Sprite[] Sprites { get; set; } = [];
    [Field] public bool PlayOnEnable { get; set; } = true;
    [Field] public bool Loops { get; set; } = true;

    /// <summary>How long it sends, when it doesn't loop.</summary>
    [Field] public float Duration { get; set; } = 1;

    /// <summary>Particles a second.</summary>
    [Field] public float Rate { get; set; } = 10;

    /// <summary>Particles at once at every start.</summary>
    [Field] public int Burst { get; set; }

    [Field] public int MaxParticles { get; set; } = 200;
    [Field] public Vector2 Life { get; set; } = new(1);
    [Field] public Vector2 Speed { get; set; } = new(1);

    /// <summary>The middle of the directions they leave in, in degrees; 90 is up.</summary>
    [Field] public float Direction { get; set; } = 90;

    /// <summary>How many degrees they spread about it.</summary>
    [Field] public float Spread { get; set; } = 360;

    /// <summary>Half width and half height of the ellipse they start in.</summary>
    [Field] public Vector2 Area { get; set; }

    [Field] public Vector2 Gravity { get; set; }

    /// <summary>The share of their speed they lose in a second.</summary>
    [Field] public float Drag { get; set; }

    [Field] public Vector2 Size { get; set; } = new(0.3f);

    /// <summary>Size at birth and at death as shares of the particle's own.</summary>
    [Field] public Vector2 Growth { get; set; } = new(1);

    [Field] public Vector2 Spin { get; set; }
    [Field] public Color StartColor { get; set; } = Color.White;
    [Field] public Color EndColor { get; set; } = Color.White.WithAlpha(0);

    /// <summary>The share of its life in which a particle fades in.</summary>
    [Field] public float FadeIn { get; set; } = 0.1f;

    public bool IsEmitting { get; private set; }

    public int Count => _count;

    /// <summary>Something of it is still in the air, or will be.</summary>
    public bool IsAlive(bool withChildren = true)
    {
        if (IsEmitting || _count > 0)
            return true;
        if (withChildren)
            foreach (var child in Object.Children)
                if (child.GetInChildren<ParticleSystem>() is { } system && system.IsAlive())
                    return true;
        return false;
    }

    public void Play() => ForTree(Object, static system => system.Begin());

    /// <summary>Sends nothing more; what flies may finish, unless it is cleared.</summary>
    public void Stop(bool clear = false) => ForTree(Object, clear ? static system => system.Halt(true) : static system => system.Halt(false));

    static void ForTree(SceneObject top, Action<ParticleSystem> action)
    {
        if (top.Get<ParticleSystem>() is { } system)
            action(system);
        foreach (var child in top.Children)
            ForTree(child, action);
    }

    void Begin()
    {
        (IsEmitting, _sinceStart, _owed) = (true, 0, 0);
        for (var i = 0; i < Burst; i++)
            Emit();
    }

    void Halt(bool clear)
    {
        IsEmitting = false;
        if (clear)
        {
            _count = 0;
            MarkChanged();
        }
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable)
            Begin();
    }

    protected override void OnDisabled() => Halt(clear: true);

    protected override void OnFrame()
    {
        if (_count == 0 && !IsEmitting)
            return;
        Move(Time.Delta);
        if (IsEmitting)
        {
            _sinceStart += Time.Delta;
            _owed += Rate * Time.Delta;
            for (; _owed >= 1; _owed--)
                Emit();
            if (!Loops && _sinceStart >= Duration)
                IsEmitting = false;
        }
        MarkChanged();
    }

    void Emit()
    {
        if (_count >= MaxParticles || Sprites.Length == 0)
            return;
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Min(_count * 2, MaxParticles));

        var place = Dice.Float(0, MathF.Tau);
        var direction = (Direction + Dice.Float(-Spread / 2, Spread / 2)) * MathF.PI / 180;
        _particles[_count++] = new Particle
        {
            Position = new Vector2(MathF.Cos(place), MathF.Sin(place)) * Area * MathF.Sqrt(Dice.Float()),
            Velocity = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * In(Speed),
            Angle = Spin == Vector2.Zero ? 0 : Dice.Float(0, MathF.Tau),
            Spin = In(Spin) * MathF.PI / 180,
            Size = In(Size),
            Life = Math.Max(In(Life), 0.01f),
            Sprite = Dice.Int(0, Sprites.Length),
        };
    }

    static float In(Vector2 range) => Dice.Float(range.X, range.Y);

    void Move(float seconds)
    {
        var kept = 0;
        var slowing = MathF.Max(1 - Drag * seconds, 0);
        for (var i = 0; i < _count; i++)
        {
            var particle = _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;
            particle.Velocity = (particle.Velocity + Gravity * seconds) * slowing;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
            _particles[kept++] = particle;
        }
        _count = kept;
    }

    /// <summary>Generous: as far as anything can have flown.</summary>
    public override Rect Bounds
    {
        get
        {
            var reach = MathF.Max(Speed.X, Speed.Y) * MathF.Max(Life.X, Life.Y) + MathF.Max(Size.X, Size.Y)
                + Gravity.Length() * Life.Y * Life.Y / 2;
            var half = Area + new Vector2(reach);
            return Rect.FromCorners(-half, half).Transform(Object.LocalToWorld);
        }
    }

    protected override void Describe(QuadList quads)
    {
        quads.Reserve(_particles.Length);
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var sprite = Sprites[particle.Sprite];
            if (!sprite.Exists())
                continue;
            var t = particle.Age / particle.Life;
            var color = Color * Color.Lerp(StartColor, EndColor, t);
            if (t < FadeIn)
                color = color.WithAlpha(color.A * t / FadeIn);

            var size = particle.Size * (Growth.X + (Growth.Y - Growth.X) * t) / MathF.Max(sprite.Size.X, sprite.Size.Y) / 2;
            var (sin, cos) = MathF.SinCos(particle.Angle);
            var x = new Vector2(cos, sin) * sprite.Size.X * size;
            var y = new Vector2(-sin, cos) * sprite.Size.Y * size;

            var bytes = color.ToPremultipliedBytes();
            var uv = sprite.Uv;
            var corners = quads.Add(sprite.Texture, Material, 1);
            corners[0] = new Vertex(particle.Position - x - y, uv.Min, bytes);
            corners[1] = new Vertex(particle.Position - x + y, new Vector2(uv.X, uv.Top), bytes);
            corners[2] = new Vertex(particle.Position + x + y, uv.Max, bytes);
            corners[3] = new Vertex(particle.Position + x - y, new Vector2(uv.Right, uv.Y), bytes);
        }
    }
}
