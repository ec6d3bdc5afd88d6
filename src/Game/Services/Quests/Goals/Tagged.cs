namespace VazuZududuv.Goals;

/// <summary>Finds the objects that this island's map has given a name of their own.</summary>
static class Tagged
{
    public static bool Has(Entity entity, string tag) => entity.Match(out ObjectTag own) && own.Tag == tag;

    public static List<Entity> All(string tag)
    {
        var all = new List<Entity>();
        foreach (var (entity, own) in Game.CurrentWorld.Group().Enumerate<ObjectTag>())
            if (own.Tag == tag)
                all.Add(entity);
        return all;
    }

    public static bool TryGetFirst(string tag, out Entity entity) => !(entity = All(tag).FirstOrDefault()).IsNull;

    /// <summary>The warning of a goal that completes itself for want of its object.</summary>
    public static string NotFound(string tag) => $"Тэг {tag} не найден, завершить квест";
}
