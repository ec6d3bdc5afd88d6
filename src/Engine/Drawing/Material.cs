using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A shader with its settings. "No material" draws the plain picture.</summary>
public sealed class Material : Living
{
    /// <summary>One setting: numbers, or a texture.</summary>
    internal readonly record struct Value(Vector4 Numbers, Texture? Texture);

    static readonly Dictionary<string, Material> _shared = [];
    static readonly Dictionary<string, Value> _global = [];

    readonly Dictionary<string, Value> _values = [];

    public Material(string shader) => Shader = ShaderText.Find(shader);

    public Material(Material other)
    {
        Shader = other.Shader;
        CopyFrom(other);
    }

    /// <summary>
    /// The material that content means by a text such as "Custom/Glare _GlareSize=2 _Color=#ffffff80". The same text
    /// always gives the same one. Null when there is no such shader, or a setting can't be read.
    /// </summary>
    public static Material? Find(string text)
    {
        if (_shared.TryGetValue(text, out var known))
            return known;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0 || !ShaderText.Exists(words[0]))
            return null;
        var material = new Material(words[0]);
        foreach (var word in words.Skip(1))
        {
            if (word.Split('=') is not [var name, var value] || !material.Shader.Settings.ContainsKey(name))
                return null;
            if (Color.TryParse(value, out var color))
                material.Set(name, color);
            else if (float.TryParse(value, CultureInfo.InvariantCulture, out var number))
                material.Set(name, number);
            else
                return null;
        }
        return _shared[text] = material;
    }

    /// <summary>The one behind "no material".</summary>
    internal static Material Plain { get; } = new("Sprites/Default");

    public ShaderText Shader { get; }

    /// <summary>The setting "_Color". What it does is up to the shader: the plain one multiplies, others lay it over the picture.</summary>
    public Color Color { get => GetColor("_Color"); set => Set("_Color", value); }

    /// <summary>What meshes are drawn with. Pictures bring their own texture.</summary>
    public Texture? MainTexture { get => GetTexture("_MainTex"); set => Set("_MainTex", value); }

    /// <summary>The shader knows such a setting, or somebody has set it.</summary>
    public bool Has(string name) => _values.ContainsKey(name) || Shader.Settings.ContainsKey(name);

    public float GetFloat(string name) => GetOrDefault(name).Numbers.X;
    public Color GetColor(string name) => GetOrDefault(name).Numbers is var n ? new Color(n.X, n.Y, n.Z, n.W) : default;
    public Texture? GetTexture(string name) => GetOrDefault(name).Texture;

    /// <summary>What every material has that doesn't set it itself.</summary>
    public static void SetGlobal(string name, Texture? value) => _global[name] = new Value(default, value);

    public static void SetGlobal(string name, Color value) => _global[name] = new Value(value.ToVector(), null);

    public static void SetGlobal(string name, Matrix4x4 value) => GlobalMatrices[name] = value;

    public void Set(string name, float value) => _values[name] = new Value(new Vector4(value, 0, 0, 0), null);
    public void Set(string name, Color value) => _values[name] = new Value(value.ToVector(), null);
    public void Set(string name, Vector4 value) => _values[name] = new Value(value, null);
    public void Set(string name, Texture? value) => _values[name] = new Value(default, value);

    /// <summary>Takes over every setting of another material. The shader stays.</summary>
    public void CopyFrom(Material other)
    {
        foreach (var (name, value) in other._values)
            _values[name] = value;
    }

    internal static Dictionary<string, Matrix4x4> GlobalMatrices { get; } = [];

    /// <summary>What was set, here or for all; null when nothing was.</summary>
    internal Value? Get(string name) => _values.TryGetValue(name, out var value) || _global.TryGetValue(name, out value) ? value : null;

    Value GetOrDefault(string name) => Get(name) ?? Shader.Settings.GetValueOrDefault(name).Default;
}
