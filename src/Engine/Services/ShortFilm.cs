namespace Engine;

/// <summary>One film of the <see cref="FilmScreen"/>: pictures, and an animator beside this that moves them.</summary>
public sealed class ShortFilm : Behaviour
{
    [Field, Key(KeyKind.Text)] public string Title { get; set; } = "";
    [Field] public float Seconds { get; set; } = 8;
}
