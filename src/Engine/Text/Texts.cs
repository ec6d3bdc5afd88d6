using System.Text;

namespace Engine;

/// <summary>
/// Every text that the player reads, by its key, such as "gui/loading_text". The content holds them as lines
/// "key = text" in "texts/&lt;language&gt;.txt"; further files of a language are named "&lt;language&gt;.&lt;topic&gt;.txt".
/// </summary>
public static class Texts
{
    const string StoredLanguage = "language.txt";

    /// <summary>Every language falls back to this one.</summary>
    const string FirstLanguage = "en";

    static readonly SortedDictionary<string, Dictionary<string, string>> _languages = new(StringComparer.OrdinalIgnoreCase);
    static readonly HashSet<string> _missing = [];
    static Dictionary<string, string> _current = [];
    static string _language = FirstLanguage;

    /// <summary>Other texts hold from now on. Labels with a key have already changed.</summary>
    public static event Action? Changed;

    /// <summary>Codes such as "en" or "pt-BR", in a stable order.</summary>
    public static IReadOnlyCollection<string> Languages => _languages.Keys;

    /// <summary>What is spoken until the player chooses something else, if the content has it.</summary>
    public static string SystemLanguage { get; set; } = FirstLanguage;

    /// <summary>The current language's code. A new one is remembered for the next start; unknown ones change nothing.</summary>
    public static string Language
    {
        get => _language;
        set
        {
            if (FindLanguage(value) is not { } code || code == _language)
                return;
            DataFolder.Write(StoredLanguage, Encoding.UTF8.GetBytes(code));
            Use(code);
        }
    }

    /// <summary>Reads the texts of the content.</summary>
    public static void Open()
    {
        _languages.Clear();
        _missing.Clear();
        var folder = ContentFolder.PathOf("texts");
        if (Directory.Exists(folder))
            foreach (var file in Directory.EnumerateFiles(folder, "*.txt").Order(StringComparer.Ordinal))
                ReadFile(file, TermsOf(Path.GetFileName(file).Split('.')[0]));

        var stored = DataFolder.Read(StoredLanguage) is { } bytes ? Encoding.UTF8.GetString(bytes).Trim() : "";
        Use(FindLanguage(stored) ?? FindLanguage(SystemLanguage) ?? FirstLanguage);
    }

    /// <summary>The text in the current language, else in the first one; the key itself when there is none.</summary>
    public static string Get(string key)
    {
        if (TryGet(key, out var text))
            return text;
        // Callers may also pass a text that is ready to show.
        if (key.Contains('/') && !key.Contains(' ') && _missing.Add(key))
            Log.Warning($"There is no text \"{key}\".");
        return key;
    }

    /// <summary>The text with "{name}" replaced by a value, for each of the parameters.</summary>
    public static string Get(string key, params ReadOnlySpan<(string Name, string? Value)> parameters)
    {
        var text = new StringBuilder(Get(key));
        foreach (var (name, value) in parameters)
            Fill(text, name, value);
        return text.ToString();
    }

    public static bool Has(string key) => TryGet(key, out _);

    public static bool TryGet(string key, out string text) =>
        _current.TryGetValue(key, out text!) || _languages.TryGetValue(FirstLanguage, out var first) && first.TryGetValue(key, out text!);

    /// <summary>The text in a given language, without falling back to another.</summary>
    public static string? GetIn(string language, string key) =>
        _languages.TryGetValue(language, out var terms) ? terms.GetValueOrDefault(key) : null;

    /// <summary>The keys of a language.</summary>
    public static IReadOnlyCollection<string> KeysOf(string language) =>
        _languages.TryGetValue(language, out var terms) ? terms.Keys : [];

    /// <summary>Puts a value in the place of the first "{name}", whatever its letter case. Nothing happens without one.</summary>
    public static void Fill(StringBuilder text, string name, string? value)
    {
        var place = text.ToString().IndexOf($"{{{name}}}", StringComparison.OrdinalIgnoreCase);
        if (place >= 0)
            text.Remove(place, name.Length + 2).Insert(place, value);
    }

    /// <summary>
    /// Takes over the texts of a spreadsheet: a column of keys, and one for each language with its code as the heading,
    /// alone or in brackets as in "German [de]". They replace texts with the same keys; empty cells replace nothing.
    /// </summary>
    public static void Import(string spreadsheet)
    {
        var rows = Spreadsheet.Read(spreadsheet);
        if (rows.Count == 0)
            return;
        var columns = rows[0].Select(Spreadsheet.LanguageOf).ToList();
        foreach (var row in rows.Skip(1))
            for (var i = 1; i < Math.Min(row.Count, columns.Count); i++)
                if (columns[i] is { } language && row[i].Length > 0 && row[0].Length > 0)
                    TermsOf(language)[row[0]] = row[i];
        _missing.Clear();
        Use(_language);
    }

    static void Use(string language)
    {
        _language = language;
        _current = _languages.GetValueOrDefault(language) ?? [];
        foreach (var label in Stage.Root.GetAllInChildren<Label>(includeInactive: true))
            label.Translate();
        Changed?.Invoke();
    }

    /// <summary>The content's spelling of a code; for "de-AT" also "de".</summary>
    static string? FindLanguage(string code)
    {
        foreach (var known in _languages.Keys)
            if (known.Equals(code, StringComparison.OrdinalIgnoreCase))
                return known;
        var region = code.LastIndexOf('-');
        return region > 0 ? FindLanguage(code[..region]) : null;
    }

    static Dictionary<string, string> TermsOf(string language) =>
        _languages.TryGetValue(language, out var terms) ? terms : _languages[language] = [];

    static void ReadFile(string path, Dictionary<string, string> terms)
    {
        var number = 0;
        foreach (var line in ContentMemory.OfFile(path, File.ReadAllLines))
        {
            number++;
            if (string.IsNullOrWhiteSpace(line) || line.StartsWith('#'))
                continue;
            var equals = line.IndexOf('=');
            var key = equals < 0 ? "" : line.AsSpan(0, equals).Trim().ToString();
            if (key.Length == 0)
                ContentProblem.Report(path, number, "A text is written as \"key = text\".");
            else if (!terms.TryAdd(key, line.AsSpan(equals + 1).Trim().ToString().Replace("\\n", "\n")))
                ContentProblem.Report(path, number, $"The text \"{key}\" exists twice.");
        }
    }
}
