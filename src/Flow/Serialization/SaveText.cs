using System.Text.Json;

namespace Flow;

/// <summary>Reads the text of saves, also when a part of it is missing.</summary>
public static class SaveText
{
    /// <summary>
    /// Text that breaks off or is damaged is read up to the last whole entity before that place, and the log says so.
    /// Null when nothing can be read.
    /// </summary>
    public static JsonDocument? Parse(ReadOnlyMemory<byte> json, out bool isWhole)
    {
        isWhole = true;
        try
        {
            return JsonDocument.Parse(json);
        }
        catch (JsonException exception)
        {
            isWhole = false;
            Engine.Log.Error($"A save is damaged: {exception.Message}");
            var sound = KeepSound(json.Span);
            return sound.Length == 0 ? null : JsonDocument.Parse(sound);
        }
    }

    /// <summary>
    /// Entities stand in the outermost array that is still open at the damage: it is closed behind its last whole element.
    /// </summary>
    static byte[] KeepSound(ReadOnlySpan<byte> json)
    {
        var open = new List<(bool IsArray, int End)>();
        var reader = new Utf8JsonReader(json, isFinalBlock: false, default);
        try
        {
            while (reader.Read())
            {
                switch (reader.TokenType)
                {
                    case JsonTokenType.PropertyName:
                        continue;
                    case JsonTokenType.StartObject or JsonTokenType.StartArray:
                        open.Add((reader.TokenType == JsonTokenType.StartArray, (int)reader.BytesConsumed));
                        continue;
                    case JsonTokenType.EndObject or JsonTokenType.EndArray:
                        open.RemoveAt(open.Count - 1);
                        break;
                }
                if (open.Count > 0)
                    open[^1] = (open[^1].IsArray, (int)reader.BytesConsumed);
            }
        }
        catch (JsonException)
        {
            // What was read up to here is what there is.
        }

        if (open.Count == 0)
            return [];
        var last = open.FindIndex(container => container.IsArray);
        if (last < 0)
            last = open.Count - 1;
        var sound = new List<byte>(json[..open[last].End].ToArray());
        for (var i = last; i >= 0; i--)
            sound.Add((byte)(open[i].IsArray ? ']' : '}'));
        return [.. sound];
    }
}
