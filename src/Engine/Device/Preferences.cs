using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Small settings that survive the program: a line each in "preferences.txt", written at once.</summary>
public static class Preferences
{
    const string FileName = "preferences.txt";

    static readonly SortedDictionary<string, string> _values = new(StringComparer.Ordinal);

    /// <summary>Reads what is stored. Lines that make no sense are left out, and the file they stood in is kept aside.</summary>
    public static void Load()
    {
        _values.Clear();
        if (DataFolder.Read(FileName) is not { } bytes)
        {
            // One that is there but can't be read would be written over.
            DataFolder.KeepAside(FileName);
            return;
        }

        var broken = false;
        foreach (var line in Encoding.UTF8.GetString(bytes).Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var equals = line.IndexOf('=');
            if (equals > 0 && float.TryParse(line.AsSpan(equals + 1), CultureInfo.InvariantCulture, out _))
                _values[line[..equals]] = line[(equals + 1)..].Trim();
            else
                broken = true;
        }
        if (!broken)
            return;
        Log.Error("Some of the stored preferences can't be read; they start from their defaults.");
        DataFolder.KeepAside(FileName);
        Save();
    }

    public static bool Has(string key) => _values.ContainsKey(key);

    public static int GetInt(string key, int missing = 0) =>
        !_values.TryGetValue(key, out var text) ? missing
        : int.TryParse(text, CultureInfo.InvariantCulture, out var whole) ? whole
        : (int)GetFloat(key, missing);

    public static float GetFloat(string key, float missing = 0) =>
        _values.TryGetValue(key, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : missing;

    public static void Set(string key, int value) => Store(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, float value) => Store(key, value.ToString(CultureInfo.InvariantCulture));

    public static void DeleteAll()
    {
        _values.Clear();
        Save();
    }

    static void Store(string key, string value)
    {
        if (_values.TryGetValue(key, out var old) && old == value)
            return;
        _values[key] = value;
        Save();
    }

    static void Save() =>
        DataFolder.Write(FileName, Encoding.UTF8.GetBytes(string.Concat(_values.Select(pair => $"{pair.Key}={pair.Value}\n"))));
}
