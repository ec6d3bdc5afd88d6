using System.Numerics;

namespace Engine;

/// <summary>A shader with its settings. "No material" draws the plain picture.</summary>
public sealed class Material : Living
{
    readonly Dictionary<string, object> _values = [];

    public Material(string shader) => Shader = shader;

    public Material(Material other)
    {
        Shader = other.Shader;
        CopyFrom(other);
    }

    /// <summary>The shader's name, such as "Sprites/Default" or "Custom/Glare": also the key of its text in the content.</summary>
    public string Shader { get; }

    public Color Color { get => GetColor("_Color"); set => Set("_Color", value); }

    public bool Has(string name) => _values.ContainsKey(name);

    public float GetFloat(string name) => _values.TryGetValue(name, out var value) ? (float)value : 0;
    public Color GetColor(string name) => _values.TryGetValue(name, out var value) ? (Color)value : Color.White;
    public Vector4 GetVector(string name) => _values.TryGetValue(name, out var value) ? (Vector4)value : default;
    public Texture? GetTexture(string name) => _values.GetValueOrDefault(name) as Texture;

    public void Set(string name, float value) => Store(name, value);
    public void Set(string name, Color value) => Store(name, value);
    public void Set(string name, Vector4 value) => Store(name, value);
    public void Set(string name, Texture value) => Store(name, value);

    public void CopyFrom(Material other)
    {
        foreach (var (name, value) in other._values)
            _values[name] = value;
        Version++;
    }

    /// <summary>Rises with every change of a value.</summary>
    internal int Version { get; private set; }

    internal IReadOnlyDictionary<string, object> Values => _values;

    void Store(string name, object value)
    {
        _values[name] = value;
        Version++;
    }
}
