using System.Globalization;
using Newtonsoft.Json;

namespace VazuZududuv;

/// <summary>Holds one whole amount.</summary>
public interface IIntStorage
{
    int Value { get; set; }
    void Write(JsonWriter writer);
}

public struct BasicIntStorage(int value) : IIntStorage
{
    public int Value { get; set; } = value;

    public readonly void Write(JsonWriter writer) => writer.WriteValue(Value);
}

/// <summary>An amount with a fraction. Each read gives a whole one; over many reads they come out even.</summary>
public struct RandomIntStorage : IIntStorage
{
    float _randomDescription;
    int _cachedValue;

    public RandomIntStorage(float value)
    {
        _randomDescription = value;
        _cachedValue = Draw();
    }

    public int Value
    {
        get
        {
            var value = _cachedValue;
            _cachedValue = Draw();
            return value;
        }
        set => (_randomDescription, _cachedValue) = (value, value);
    }

    public readonly void Write(JsonWriter writer) => writer.WriteValue(_randomDescription);

    readonly int Draw()
    {
        var whole = (int)_randomDescription;
        return Dice.Happens(_randomDescription - whole) ? whole + 1 : whole;
    }
}

/// <summary>Keeps the amount from standing in memory as it is, where a cheating tool would look for it.</summary>
public struct ObscuredIntStorage : IIntStorage
{
    static readonly int Key = Random.Shared.Next(1, int.MaxValue);

    int _masked;

    public ObscuredIntStorage(int value) => Value = value;

    public int Value
    {
        readonly get => _masked ^ Key;
        set => _masked = value ^ Key;
    }

    public readonly void Write(JsonWriter writer) => writer.WriteValue(Value);
}

/// <summary>Reads whole numbers as they are and others as amounts with a fraction.</summary>
public sealed class IntStorageConverter : JsonConverter
{
    internal const string WrongFormat = "Wrong IntStorage format";

    public override bool CanConvert(Type type) => typeof(IIntStorage).IsAssignableFrom(type);

    public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        switch (reader.TokenType)
        {
            case JsonToken.Integer:
                return new BasicIntStorage(Convert.ToInt32(reader.Value, CultureInfo.InvariantCulture));
            case JsonToken.Float:
                return new RandomIntStorage(Convert.ToSingle(reader.Value, CultureInfo.InvariantCulture));
            default:
                Log.Error(WrongFormat);
                reader.Skip();
                return new BasicIntStorage(0);
        }
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value is IIntStorage storage)
            storage.Write(writer);
        else
            writer.WriteValue(0);
    }
}
