/*
 * Turns exported text into rows of cells in one pass over its characters, with a flag that tells
 * whether the current one is inside quotes. EndCell and EndRow share the unfinished cell and row
 * with that loop. LanguageOf works apart from it, on a single heading.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Reads what spreadsheet programs export: cells split by commas or tabs, in quotes where they hold such signs.</summary>
static partial class Spreadsheet
{
    public static List<List<string>> Read(string text)
    {
        text = text.TrimStart('\ufeff');
        var lineEnd = text.AsSpan().IndexOfAny('\r', '\n');
        // The first line decides for the whole text: with a tab in it, commas are ordinary
        // characters.
        var separator = text.AsSpan(0, lineEnd < 0 ? text.Length : lineEnd).Contains('\t') ? '\t' : ',';

        var rows = new List<List<string>>();
        var row = new List<string>();
        var cell = new StringBuilder();
        var isQuoted = false;
        for (var i = 0; i < text.Length; i++)
        {
            var sign = text[i];
            if (isQuoted)
            {
                // Inside quotes, separators and line breaks belong to the cell, and a doubled
                // quote stands for one: "a ""b""" is read as a "b".
                if (sign != '"')
                    cell.Append(sign);
                else if (i + 1 < text.Length && text[i + 1] == '"')
                    cell.Append(text[++i]);
                else
                    isQuoted = false;
            }
            else if (sign == '"' && cell.Length == 0)
            {
                isQuoted = true;
            }
            else if (sign == separator)
            {
                EndCell();
            }
            else if (sign == '\n')
            {
                EndRow();
            }
            else if (sign != '\r')
            {
                cell.Append(sign);
            }
        }
        // A last line without a line break still counts, while a break at the very end adds no
        // empty row.
        if (cell.Length > 0 || row.Count > 0)
            EndRow();
        return rows;

        void EndCell()
        {
            row.Add(cell.ToString());
            cell.Clear();
        }

        void EndRow()
        {
            EndCell();
            rows.Add(row);
            // A new list, because the result now holds the old one; clearing that would empty the
            // finished row.
            row = [];
        }
    }

    /// <summary>The language code in a heading; null for columns of another kind.</summary>
    public static string? LanguageOf(string heading) => LanguageCode().Match(heading) is { Success: true } match ? match.Groups["code"].Value : null;

    /// <summary>
    /// The code must fill the heading from its start or from a bracket: "German [de]" gives "de",
    /// "Notes" nothing.
    /// </summary>
    [GeneratedRegex(@"(^|\[)(?<code>[a-z]{2,3}(-[A-Za-z0-9]+)*)(\]|$)")]
    private static partial Regex LanguageCode();
}
