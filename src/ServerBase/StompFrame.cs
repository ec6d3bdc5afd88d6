namespace Valdrix;

/// <summary>A frame of the text protocol STOMP 1.2: a command, lines of headers, an empty line, a body and a NUL.</summary>
sealed record StompFrame(string Command, Dictionary<string, string> Headers, string Body)
{
    public static string Write(string command, params (string Name, object Value)[] headers) =>
        $"{command}\n{string.Concat(headers.Select(header => $"{header.Name}:{header.Value}\n"))}\n\0";

    /// <summary>Reads what it can. Only lines that end count.</summary>
    public static StompFrame Read(string text)
    {
        var (command, headers) = ("", new Dictionary<string, string>());
        for (int start = 0, end; (end = text.IndexOf('\n', start)) >= 0; start = end + 1)
        {
            var line = text[start..end];
            if (command.Length == 0)
                command = line.Trim();
            else if (string.IsNullOrWhiteSpace(line))
                return new StompFrame(command, headers, end + 1 < text.Length ? text[(end + 1)..^1].Trim() : "");
            else if (line.Split(':', 2) is [var name, var value])
                headers[name] = value;
        }
        return new StompFrame(command, headers, "");
    }
}
