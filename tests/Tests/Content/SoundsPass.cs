/*
 * Looks through the game's sources, line by line, for sounds that the code plays but the settings
 * leave empty. The empty ones are collected first, by property name, and each match of the pattern
 * is then looked up among them. Without sources or sound settings there is nothing to compare.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>A moment that the code plays has its sound. Without one it would be silent, and nothing would complain.</summary>
sealed partial class SoundsPass : ContentPass
{
    public override void Run()
    {
        if (Check.Sources is not { } sources || Assets.Load<SoundsSettings>("Settings/sounds.asset") is not { } sounds)
            return;
        var silent = SilentIn(sounds.Gui).Concat(SilentIn(sounds.Game)).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(sources, "*.cs", SearchOption.AllDirectories))
            foreach (var (index, line) in File.ReadLines(file).Index())
                foreach (var moment in Moment().Matches(line).Select(match => match.Groups["name"].Value).Where(silent.Contains))
                    Report(file, index + 1, $"The sound settings have no sound for {moment}.");
    }

    static IEnumerable<string> SilentIn(object group) =>
        group.GetType().GetProperties()
            .Where(moment => moment.GetValue(group) is { } sound && (sound.Equals(default(SoundSettings)) || sound.Equals(default(SoundInstanceSettings))))
            .Select(moment => moment.Name);

    /// <summary>
    /// The group is optional: "sounds.Gui.Click" and "Sounds?.Click" both give the name "Click".
    /// </summary>
    [GeneratedRegex(@"\b[Ss]ounds\??(\.Game|\.Gui)?\.(?<name>\w+)")]
    private static partial Regex Moment();
}
