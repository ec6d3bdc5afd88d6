namespace Engine;

/// <summary>
/// Templates that differ from others only by their picture need no file: the key of a sprite stands for an object that
/// shows it, and "Field/Tree[nature/oak]" for the template "Field/Tree" with that sprite as its first picture.
/// </summary>
static class PictureTemplate
{
    const string Ending = ".prefab";

    public static bool Exists(string key) =>
        Parse(key) is var (template, sprite) && Sprites.Find(sprite) != null && (template == null || Assets.CorrectKey(template) != null);

    public static SceneObject? Make(string key)
    {
        if (Parse(key) is not var (template, spriteKey) || Sprites.Find(spriteKey) is not { } sprite)
            return null;
        if (template == null)
        {
            var picture = SceneObject.CreateTemplate(spriteKey);
            picture.Add<SpriteRenderer>().Sprite = sprite;
            return picture;
        }
        if (Assets.Load<SceneObject>(template) is not { } original)
            return null;
        var copy = SceneObject.CopyTemplate(original, null);
        foreach (var behaviour in copy.GetAllInChildren<Behaviour>(includeInactive: true))
            if (FieldSlot.Of(behaviour.GetType()).FirstOrDefault(slot => slot.Type == typeof(Sprite)) is { } place)
            {
                place.Set(behaviour, sprite);
                return copy;
            }
        return copy;
    }

    static (string? Template, string Sprite)? Parse(string key)
    {
        if (!key.EndsWith(Ending, StringComparison.OrdinalIgnoreCase))
            return null;
        key = key[..^Ending.Length];
        var bracket = key.IndexOf('[');
        return bracket < 0 ? (null, key) : key.EndsWith(']') ? (key[..bracket] + Ending, key[(bracket + 1)..^1]) : null;
    }
}
