using System.Reflection;

namespace TestScenes;

/// <summary>
/// One screen of the gallery: a prepared game, and the call with which the game itself opens it. Every public static
/// property of this type in a class "…Gallery" is a case, named after both: "Payment.NoEnergy".
/// </summary>
/// <param name="Subject">The dialog, bubble or panel that must appear. The checks look at it and at all below it.</param>
/// <param name="State">Null for what is seen at the very first start, before there is a game.</param>
public sealed record GalleryCase(Type Subject, State? State, Action<GamePlayer> Open)
{
    /// <summary>Those of one state follow each other, so that they can share a game.</summary>
    public static IReadOnlyList<GalleryCase> All { get; } =
    [
        .. from type in typeof(GalleryCase).Assembly.GetTypes()
           from property in type.GetProperties(BindingFlags.Public | BindingFlags.Static)
           where property.PropertyType == typeof(GalleryCase)
           let found = (GalleryCase)property.GetValue(null)! with { Name = $"{type.Name.Replace("Gallery", "")}.{property.Name}" }
           orderby found.State?.Name, found.Name
           select found,
    ];

    public string Name { get; init; } = "";

    /// <summary>Seconds from the opening until it is looked at.</summary>
    public double Seconds { get; init; } = 0.7;

    /// <summary>Findings with one of these texts in them are meant so, such as "rays reaches beyond".</summary>
    public string[] Intended { get; init; } = [];

    /// <summary>It is put up by hand for its picture, and no game can be played on from it.</summary>
    public bool IsStaged { get; init; }

    public static GalleryCase Of<T>(State? state, Action<GamePlayer> open) where T : Behaviour => new(typeof(T), state, open);

    public static GalleryCase Of<T>(State? state, Action open) where T : Behaviour => new(typeof(T), state, _ => open());
}
