using System.Buffers.Text;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using Newtonsoft.Json;
using JsonException = Newtonsoft.Json.JsonException;

namespace Flow;

public partial class World
{
    /// <summary>
    /// Carries the values of components into a save or out of one. A value that a save lacks, or holds in another kind,
    /// stays as it was. Without a name, a value stands for the whole component.
    /// </summary>
    public sealed class Serializer
    {
        enum Begun { Nothing, Value, Object }

        static readonly Newtonsoft.Json.JsonSerializer Objects = Newtonsoft.Json.JsonSerializer.Create(new JsonSerializerSettings
        {
            NullValueHandling = NullValueHandling.Ignore,
            DateParseHandling = DateParseHandling.None,
        });

        readonly StringBuilder objectText = new();
        Begun begun;

        /// <summary>Read-only components save a missing text as an empty one.</summary>
        bool emptyForNull;

        JsonElement component;

        /// <summary>Goes over the component's values, once a name is asked for.</summary>
        JsonElement.ObjectEnumerator members;
        bool isWalked;

        internal Serializer() { }

        public bool IsReading { get; private set; }

        /// <summary>A value could not be read, and the component goes without it.</summary>
        internal bool HasMissed { get; private set; }

        /// <summary>The saved entity that is being read.</summary>
        public JsonElement Entity { get; private set; }

        /// <summary>The component or element that is being read.</summary>
        internal JsonElement Component
        {
            get => component;
            set => (component, isWalked) = (value, false);
        }

        /// <summary>Where the save goes while one is written.</summary>
        internal JsonText Text { get; private set; } = new();

        internal SavedText.Pages KeptTexts { get; } = new();

        public void Serialize(ref bool value, string? name = null)
        {
            if (!IsReading)
                Begin(name).Value(value);
            else if (Find(name) is { ValueKind: JsonValueKind.True or JsonValueKind.False } json)
                value = json.GetBoolean();
        }

        public void Serialize(ref int value, string? name = null)
        {
            if (!IsReading)
                Begin(name).Value(value);
            else if (Find(name) is { ValueKind: JsonValueKind.Number } json && json.TryGetInt32(out var number))
                value = number;
        }

        public void Serialize(ref long value, string? name = null)
        {
            if (!IsReading)
                Begin(name).Value(value);
            else if (Find(name) is { ValueKind: JsonValueKind.Number } json && json.TryGetInt64(out var number))
                value = number;
        }

        public void Serialize(ref float value, string? name = null)
        {
            if (!IsReading)
                Begin(name).Value(value);
            else if (Find(name) is { ValueKind: JsonValueKind.Number } json && json.TryGetSingle(out var number))
                value = number;
        }

        /// <summary>Reads anything as text, and as empty what isn't there.</summary>
        public void Serialize([AllowNull] ref string value, string? name = null)
        {
            if (!IsReading)
            {
                if (value == null && !emptyForNull)
                    Begin(name).Null();
                else
                    Begin(name).Value(value ?? "");
                return;
            }
            var json = Find(name);
            value = json.ValueKind switch
            {
                JsonValueKind.String => json.GetString()!,
                JsonValueKind.Undefined or JsonValueKind.Null => "",
                _ => json.GetRawText(),
            };
        }

        /// <summary>Text that is none reads as the empty one.</summary>
        public void Serialize(ref Guid value, string? name = null)
        {
            if (!IsReading)
                Begin(name).Value(value);
            else if (Find(name) is { ValueKind: not JsonValueKind.Undefined } json)
                value = ReadGuid(json);
        }

        /// <summary>Text that is none reads as zero.</summary>
        public void Serialize(ref TimeSpan value, string? name = null)
        {
            if (!IsReading)
                Begin(name).Value(value);
            else if (Find(name) is { ValueKind: not JsonValueKind.Undefined } json)
                value = ReadTimeSpan(json);
        }

        public void Serialize(ref DateTime value, string? name = null)
        {
            if (!IsReading)
                Begin(name).Value(value);
            else if (Find(name) is { ValueKind: JsonValueKind.String } json && json.TryGetDateTime(out var time))
                value = time;
        }

        /// <summary>Never null after reading.</summary>
        public void Serialize([AllowNull] ref List<int> value, string? name = null)
        {
            if (!IsReading)
            {
                var text = Begin(name);
                if (value == null)
                {
                    text.Null();
                    return;
                }
                text.Open('[');
                foreach (var number in value)
                    text.Value(number);
                text.Close(']');
                return;
            }
            value = [];
            if (Find(name) is { ValueKind: JsonValueKind.Array } json)
                foreach (var element in json.EnumerateArray())
                    if (element.ValueKind == JsonValueKind.Number && element.TryGetInt32(out var number))
                        value.Add(number);
        }

        /// <summary>A number for an enumeration; else a whole object or list, with its public members by name.</summary>
        public void Serialize<T>(ref T value, string? name = null)
        {
            if (typeof(T).IsEnum)
                Serialize(ref Unsafe.As<T, int>(ref value), name);
            else if (!IsReading)
                Begin(name).Raw(ToJson(value));
            else if (Find(name) is { ValueKind: not (JsonValueKind.Undefined or JsonValueKind.Null) } json && TryRead(json.GetRawText(), out T? read))
                value = read;
        }

        /// <summary>As the other, but what a save lacks, or holds in another kind, reads as an empty object or list.</summary>
        public void SerializeOrNew<T>([AllowNull] ref T value, string? name = null) where T : class, new()
        {
            Serialize<T>(ref value!, name);
            if (IsReading)
                value ??= new T();
        }

        /// <summary>An object that saves hold as text inside a string. Never null.</summary>
        public void SerializeAsText<T>([AllowNull] ref T value, string? name = null) where T : class, new()
        {
            value ??= new T();
            if (!IsReading)
                Begin(name).Value(Encoding.UTF8.GetString(ToJson(value)));
            else if (ReadText(Find(name), out var text) && text != "" && TryRead(text, out T? read))
                value = read;
        }

        internal void BeginWriting(JsonText text) => (IsReading, Text) = (false, text);

        internal void BeginReading(JsonElement entity) => (IsReading, Entity) = (true, entity);

        /// <summary>Writes one value that stands alone: a component without its name, or an element.</summary>
        internal void WriteValue<T>(T value, bool isReadOnly) where T : ISerializable
        {
            begun = Begun.Nothing;
            emptyForNull = isReadOnly;
            value.Serialize(this);
            if (begun == Begun.Nothing)
                Text.Null();
            else if (begun == Begun.Object)
                Text.Close('}');
        }

        JsonText Begin(string? name)
        {
            if (name == null)
            {
                begun = Begun.Value;
                return Text;
            }
            if (begun == Begun.Nothing)
            {
                Text.Open('{');
                begun = Begun.Object;
            }
            Text.Name(name);
            return Text;
        }

        JsonElement Find(string? name) => name == null ? component : FindMember(name);

        JsonElement FindMember(string name)
        {
            if (!isWalked)
            {
                if (component.ValueKind != JsonValueKind.Object)
                    return default;
                members = component.EnumerateObject();
                isWalked = true;
            }
            // Values are mostly read in the order in which they were written.
            if (members.MoveNext() && IsSame(JsonMarshal.GetRawUtf8PropertyName(members.Current), name))
                return members.Current.Value;
            return component.TryGetProperty(name, out var json) ? json : default;
        }

        /// <summary>For short names this is quicker than <see cref="Ascii"/>.</summary>
        static bool IsSame(ReadOnlySpan<byte> text, string name)
        {
            if (text.Length != name.Length)
                return false;
            for (var i = 0; i < text.Length; i++)
                if (text[i] != name[i])
                    return false;
            return true;
        }

        internal static Guid ReadGuid(JsonElement json) =>
            json.ValueKind == JsonValueKind.String
            && (GuidText.TryParse(JsonMarshal.GetRawUtf8Value(json)[1..^1], out var guid) || Guid.TryParse(json.GetString(), out guid))
                ? guid
                : default;

        static TimeSpan ReadTimeSpan(JsonElement json)
        {
            if (json.ValueKind != JsonValueKind.String)
                return default;
            var text = JsonMarshal.GetRawUtf8Value(json)[1..^1];
            return Utf8Parser.TryParse(text, out TimeSpan span, out var length, 'c') && length == text.Length ? span : default;
        }

        static bool ReadText(JsonElement json, [NotNullWhen(true)] out string? text)
        {
            text = json.ValueKind == JsonValueKind.String ? json.GetString() : null;
            return text != null;
        }

        byte[] ToJson<T>(T value)
        {
            objectText.Clear();
            using var writer = new JsonTextWriter(new StringWriter(objectText, CultureInfo.InvariantCulture));
            Objects.Serialize(writer, value, typeof(T));
            return Encoding.UTF8.GetBytes(objectText.ToString());
        }

        bool TryRead<T>(string json, [NotNullWhen(true)] out T? value)
        {
            try
            {
                using var reader = new JsonTextReader(new StringReader(json));
                value = Objects.Deserialize<T>(reader);
                return value != null;
            }
            catch (JsonException exception)
            {
                Engine.Log.Error($"A saved {typeof(T).Name} can't be read: {exception.Message}");
                HasMissed = true;
                value = default;
                return false;
            }
        }
    }
}
