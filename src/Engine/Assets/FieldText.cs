/*
 * Converts text to a field's type, with null standing for failure inside and false for the caller.
 * TryParse asks the table of parsers first, then falls back on rules for enums, asset references,
 * behaviours and arrays; ParseList calls it again for each word of an array. The table is shared
 * by the whole program, so a parser from AddParser must be in place before content that needs it
 * is read.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Turns the text of a template attribute into the value of a field.</summary>
public static class FieldText
{
    /// <summary>
    /// Looked up by the exact type, so a subclass doesn't inherit a parser. One number fills all
    /// components: "2" as a Vector3 is (2, 2, 2), while "2 3" is (2, 3, 0). A Vector4 takes one
    /// number or four.
    /// </summary>
    static readonly Dictionary<Type, Func<string, object?>> _parsers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text => bool.TryParse(text, out var value) ? value : null,
        [typeof(int)] = text => int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(long)] = text => long.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(float)] = text => float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(double)] = text => double.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        [typeof(Vector2)] = text => Numbers(text) switch { [var x] => new Vector2(x), [var x, var y] => new Vector2(x, y), _ => null },
        [typeof(Vector3)] = text => Numbers(text) switch { [var x] => new Vector3(x), [var x, var y] => new Vector3(x, y, 0), [var x, var y, var z] => new Vector3(x, y, z), _ => null },
        [typeof(Vector4)] = text => Numbers(text) switch { [var x] => new Vector4(x), [var x, var y, var z, var w] => new Vector4(x, y, z, w), _ => null },
        [typeof(Color)] = text => Color.TryParse(text, out var color) ? color : null,
        [typeof(Guid)] = text => Guid.TryParse(text, out var guid) ? guid : null,
        [typeof(Sprite)] = Sprites.Find,
        [typeof(Font)] = Font.Find,
        [typeof(Material)] = Material.Find,
        [typeof(SceneObject)] = key => Assets.Load<SceneObject>(key + ".prefab"),
    };

    /// <summary>Teaches templates a type of the game's own. The parser gives null for text that it can't read.</summary>
    public static void AddParser<T>(Func<string, object?> parser) => _parsers[typeof(T)] = parser;

    /// <summary>False when the text says nothing that fits the type.</summary>
    public static bool TryParse(Type type, string text, out object? value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        // The table comes before the general rules, so AddParser can replace how an enum or an
        // array type is read. An asset reference is made from the text without looking whether the
        // asset exists; a behaviour is the first fitting one on the root of the loaded prefab.
        if (_parsers.TryGetValue(type, out var parser))
            value = parser(text);
        else if (type.IsEnum)
            value = Enum.TryParse(type, text, ignoreCase: true, out var member) ? member : null;
        else if (type.IsSubclassOf(typeof(AssetReference)))
            value = Activator.CreateInstance(type, text);
        else if (type.IsSubclassOf(typeof(Behaviour)))
            value = Assets.Load<SceneObject>(text + ".prefab")?.Behaviours.ToArray().FirstOrDefault(type.IsInstanceOfType);
        else if (type.IsArray)
            value = ParseList(type.GetElementType()!, text);
        else
            value = null;
        return value != null;
    }

    /// <summary>
    /// Null when one word isn't a number. Blank text gives an empty array instead, so callers must
    /// check the length.
    /// </summary>
    public static float[]? Numbers(string text)
    {
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }

    /// <summary>
    /// One bad word fails the whole list, unlike in DataReader. Since the text is split at spaces
    /// and commas, an item can't contain either: "1 2" as Vector2[] gives (1, 1) and (2, 2), not
    /// one vector.
    /// </summary>
    static Array? ParseList(Type type, string text)
    {
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var list = Array.CreateInstance(type, words.Length);
        for (var i = 0; i < words.Length; i++)
        {
            if (!TryParse(type, words[i], out var item))
                return null;
            list.SetValue(item, i);
        }
        return list;
    }
}
