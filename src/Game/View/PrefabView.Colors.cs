namespace VazuZududuv;

public partial class PrefabView
{
    /// <summary>A picture or mesh with the colour that it has by itself.</summary>
    sealed class Part(Engine.Renderer renderer, Color own)
    {
        public readonly Engine.Renderer Renderer = renderer;
        public readonly Material? Material = renderer.Material;
        public readonly Color Own = own;
        public Color From;
        public Color To;
        bool _isSwitchedOff;

        /// <summary>Meshes are coloured through their material.</summary>
        public Color Color
        {
            get => Renderer is Engine.MeshRenderer ? Renderer.OwnMaterial.Color : Renderer.Color;
            set
            {
                if (Renderer is Engine.MeshRenderer)
                    Renderer.OwnMaterial.Color = value;
                else
                    Renderer.Color = value;
            }
        }

        public void Restore()
        {
            (Renderer.Material, Color) = (Material, Own);
            // What the pool has lent it also switches on and off.
            if (Renderer.Object.Get<Pool.Component>() == null)
                Switch(true);
        }

        /// <summary>What is off by itself, such as the mole in his hill, stays so when the others are switched on again.</summary>
        public void Switch(bool on)
        {
            if (on ? _isSwitchedOff : Renderer.Object.Active)
                (Renderer.Object.Active, _isSwitchedOff) = (on, !on);
        }

        /// <summary>Pictures go back to the material that they share, so that they are drawn together again.</summary>
        public void EndHighlight(Color rest)
        {
            if (Renderer is Engine.MeshRenderer)
                Renderer.OwnMaterial.Color = rest;
            else
                Renderer.Material = Material;
        }
    }

    const float HighlightPeriod = 0.5f;

    static readonly Color HighlightColor = Color.White.WithAlpha(0.25f);

    /// <summary>Pictures first, then meshes.</summary>
    readonly List<Part> _parts = [];
    readonly List<SpriteMask> _masks = [];
    readonly List<ParticleSystem> _particles = [];
    Color _color = Color.White;
    Tween? _tween;
    Tween? _highlight;

    /// <summary>Where the running blend takes a part, also one that comes later.</summary>
    Func<Part, Color>? _blendEnd;

    /// <summary>Collects what is drawn anew: to be called when something was added to the object or taken off.</summary>
    public void RefreshRenderers()
    {
        var known = _parts.ToArray();
        _parts.Clear();
        _masks.Clear();
        _particles.Clear();
        Object.GetAllInChildren(_masks, includeInactive: true);
        Object.GetAllInChildren(_particles, includeInactive: true);

        foreach (var picture in Object.GetAllInChildren<WorldRenderer>(includeInactive: true))
            if (picture is not (ParticleSystem or Engine.MeshRenderer) && !Keep(picture))
            {
                if (!MaterialsSettings.IsCustomShader(picture.Material?.Shader))
                    picture.Material = Game.Settings?.Materials.ColoredSprite ?? picture.Material;
                Add(picture, picture.Color);
            }
        foreach (var mesh in Object.GetAllInChildren<Engine.MeshRenderer>(includeInactive: true))
            if (!Keep(mesh) && mesh.Material is { } material && material.Has("_Color"))
                Add(mesh, material.Color);

        // What left may already show something else, which shall not have our colours.
        foreach (var part in known)
            if (part.Renderer.Exists() && !_parts.Contains(part))
                part.Restore();

        // What is tinted at the moment is still known by its own colour.
        bool Keep(Engine.Renderer renderer)
        {
            var part = Array.Find(known, part => part.Renderer == renderer);
            if (part != null)
                _parts.Add(part);
            return part != null;
        }

        void Add(Engine.Renderer renderer, Color own)
        {
            var part = new Part(renderer, own);
            _parts.Add(part);
            if (_color != Color.White)
                part.Color = _color * own;
            if (_tween is { IsRunning: true })
                (part.From, part.To) = (part.Color, _blendEnd!(part));
        }
    }

    /// <summary>Switches the objects that hold its pictures and meshes, not the view itself.</summary>
    public void SetActive(bool value)
    {
        foreach (var part in _parts)
            if (part.Renderer.Exists())
                part.Switch(value);
    }

    /// <summary>The tint: everything shows its own colour times this one.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            _color = value;
            foreach (var part in _parts)
                if (part.Renderer.Exists())
                    part.Color = value * part.Own;
        }
    }

    public float Alpha
    {
        get => _color.A;
        set => Color = _color.WithAlpha(value);
    }

    public void ResetColor()
    {
        _tween?.Stop();
        Color = Color.White;
    }

    public void AddGreyHighlight() => Color = new Color(0.5f, 0.5f, 0.5f);

    public void AddFaintHighlight() => Color = new Color(0.82f, 0.78f, 0.72f);

    public void RemoveGrayHighlight() => Color = Color.White;

    /// <summary>Blends to the own colours times this one. The tint stays as it is set.</summary>
    public Tween DoRGB(Color color) => BlendTo(part => part.Own * color);

    /// <summary>Blends back to the tint.</summary>
    public void ResetRGB() => BlendTo(part => part.Own * _color);

    /// <summary>Blends back to the own colours and ends the highlight.</summary>
    public void ResetTween()
    {
        BlendTo(part => part.Own);
        RemoveHighlight();
    }

    /// <summary>Fades everything to one alpha. The tint stays as it is set.</summary>
    public Tween DoAlpha(float alpha) => BlendTo(part => part.Color.WithAlpha(alpha));

    /// <summary>One tween for the whole view, so that it ends, and can be stopped, as a whole, also when nothing is drawn.</summary>
    Tween BlendTo(Func<Part, Color> end)
    {
        _tween?.Stop();
        _blendEnd = end;
        foreach (var part in _parts)
            if (part.Renderer.Exists())
                (part.From, part.To) = (part.Color, end(part));
        return _tween = Tween.Start(this, Animation.DefaultDuration, share =>
        {
            foreach (var part in _parts)
                if (part.Renderer.Exists())
                    part.Color = Color.Lerp(part.From, part.To, share);
        });
    }

    /// <summary>Lets the object pulse until the highlight is removed.</summary>
    public void HighlightMaterialCycled()
    {
        RemoveHighlight();
        _highlight = Tween.Start(this, HighlightPeriod, share =>
        {
            foreach (var part in _parts)
                if (part.Renderer.Exists())
                    part.Renderer.OwnMaterial.Color = Color.Lerp(RestColor(part), HighlightColor, share);
        }).Loops(-1, LoopMode.BackAndForth).Ease(EaseKind.SineInOut);
    }

    public void RemoveHighlight()
    {
        if (_highlight == null)
            return;
        _highlight.Stop();
        _highlight = null;
        foreach (var part in _parts)
            if (part.Renderer.Exists())
                part.EndHighlight(RestColor(part));
    }

    /// <summary>On pictures the material's colour is laid over, on meshes it is all there is.</summary>
    Color RestColor(Part part) => part.Renderer is Engine.MeshRenderer ? part.Own * _color : Color.White.WithAlpha(0);
}
