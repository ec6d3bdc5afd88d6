using System.Globalization;

namespace VazuZududuv;

/// <summary>What the game adds to the words that content can use.</summary>
public static class GameContent
{
    /// <summary>To be called before anything of the content is read.</summary>
    public static void Register()
    {
        ContentTypes.Add(typeof(GameContent).Assembly);
        ContentTypes.Add(typeof(Flow.World).Assembly);
        FieldText.AddParser<Cell>(ParseCell);
        FieldText.AddParser<Flow.Settings>(ParseSettings);
        FieldText.AddParser<SerializableGuid>(static text => ParseSettings(text) is Flow.Settings found ? new SerializableGuid(found) : null);
        FieldText.AddParser<Spline>(Spline.Parse);
        FieldText.AddParser<TexturePackerAtlas>(static key => Assets.Load<TexturePackerAtlas>(key + ".asset"));
        FieldText.AddParser<SoundSettings>(static name => SoundSettings.Parse(name));
        FieldText.AddParser<SoundInstanceSettings>(static name => SoundInstanceSettings.Parse(name));
        FieldText.AddParser<SpriteAnimation>(SpriteAnimation.Parse);
        FieldText.AddParser<SpriteAnimation[]>(SpriteAnimation.ParseList);
        FieldText.AddParser<ViewWithWeightAnimations.AnimationWeights[]>(ViewWithWeightAnimations.AnimationWeights.ParseList);
    }

    /// <summary>"3 2"</summary>
    static object? ParseCell(string text) =>
        text.Split(' ') is [var x, var y] && int.TryParse(x, CultureInfo.InvariantCulture, out var column) && int.TryParse(y, CultureInfo.InvariantCulture, out var row)
            ? new Cell(column, row)
            : null;

    /// <summary>The key of a settings object, or its Guid. It isn't loaded, so that objects may name each other.</summary>
    static object? ParseSettings(string text)
    {
        if (!Guid.TryParse(text, out var guid) && Assets.PathOf(text + ".asset") is { } path)
            Guid.TryParse((string?)DataReader.ReadJson(path)?["guid"], out guid);
        return guid == Guid.Empty ? null : new Flow.Settings(guid);
    }
}
