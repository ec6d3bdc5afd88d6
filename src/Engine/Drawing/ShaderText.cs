using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// A shader as it is written: the part that colours a pixel, in GLSL. It is known by its name, such as "Custom/Glare",
/// which is also its file in the content. Its uniforms are the settings of its materials, with the values written there
/// as defaults.
/// </summary>
public sealed partial class ShaderText : Living
{
    static readonly Dictionary<string, ShaderText> _known = [];

    internal readonly record struct Setting(string Type, Material.Value Default);

    readonly string? _text;
    readonly ShaderProgram?[] _passes = new ShaderProgram?[4];

    ShaderText(string name, string? text)
    {
        Name = name;
        _text = text;
        KeepsAlpha = text != null && text.Contains("#define KEEPS_ALPHA");
        foreach (Match match in Uniform().Matches(text ?? ""))
            Settings[match.Groups["name"].Value] = new Setting(match.Groups["type"].Value, new Material.Value(ReadNumbers(match.Groups["value"].Value), null));
    }

    public string Name { get; }

    /// <summary>
    /// It changes only colours: what is clear or solid in texture and tint stays so. A shader promises that with the line
    /// "#define KEEPS_ALPHA", and its sprites then hide what lies behind them.
    /// </summary>
    internal bool KeepsAlpha { get; }

    /// <summary>The settings it knows, with the values they have until a material sets them.</summary>
    internal Dictionary<string, Setting> Settings { get; } = [];

    internal static ShaderText Find(string name)
    {
        if (_known.TryGetValue(name, out var known))
            return known;
        return _known[name] = new ShaderText(name, name == PlainName ? Plain : Read(name));
    }

    internal static bool Exists(string name) => name == PlainName || File.Exists(PathOf(name));

    /// <summary>The compiled pass. A shader that can't be used is reported once and replaced by the plain one.</summary>
    internal ShaderProgram GetProgram(int pass)
    {
        ref var program = ref _passes[pass];
        return program ??= (_text == null ? null : ShaderProgram.Compile(this, _text, pass)) ?? Find(PlainName).GetProgram(0);
    }

    static string PathOf(string name) => Path.Combine(ContentFolder.PathOf("shaders"), name + ".glsl");

    static string? Read(string name)
    {
        try
        {
            return File.ReadAllText(PathOf(name));
        }
        catch (IOException exception)
        {
            Log.Error($"The shader \"{name}\" can't be read: {exception.Message}");
            return null;
        }
    }

    static Vector4 ReadNumbers(string value)
    {
        var numbers = Number().Matches(value).Select(m => float.Parse(m.Value, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length switch
        {
            0 => default,
            1 => value.StartsWith("vec", StringComparison.Ordinal) ? new Vector4(numbers[0]) : new Vector4(numbers[0], 0, 0, 0),
            _ => new Vector4(numbers[0], numbers[1], numbers.ElementAtOrDefault(2), numbers.ElementAtOrDefault(3)),
        };
    }

    // "uniform vec4 _Color = vec4(1.0);": the value is optional.
    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>_\w+)\s*(=\s*(?<value>[^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex Uniform();

    // Not the 4 of "vec4".
    [GeneratedRegex(@"(?<![\w.])-?\d+(\.\d*)?")]
    private static partial Regex Number();

    const string PlainName = "Sprites/Default";

    const string Plain = """
        uniform vec4 _Color = vec4(1.0);

        void main()
        {
            color = texture(_MainTex, uv) * tint * vec4(_Color.rgb * _Color.a, _Color.a);
        }
        """;
}
