using System.Reflection;

namespace Tests;

/// <summary>A field that may not be null is filled by its template. A misspelt name would otherwise fill nothing, without a word.</summary>
sealed class TemplatesPass : ContentPass
{
    readonly NullabilityInfoContext _nullability = new();

    public override void Run()
    {
        // A piece may leave something to those who use it.
        foreach (var key in Assets.Keys.Where(key => !key.StartsWith("Pieces/", StringComparison.Ordinal)).ToList())
            if (Assets.Load<object>(key) is SceneObject template && Assets.PathOf(key) is { } file)
                foreach (var behaviour in template.GetAllInChildren<Behaviour>(includeInactive: true))
                    foreach (var slot in FieldSlot.Of(behaviour.GetType()))
                        if (IsNeeded(slot) && slot.Get(behaviour) == null)
                            Report(file, LineOf(behaviour, file), $"Nothing fills \"{slot.Name}\" of {behaviour.GetType().Name}.");
    }

    bool IsNeeded(FieldSlot slot) =>
        !slot.Type.IsValueType
        && (slot.Member is FieldInfo field ? _nullability.Create(field) : _nullability.Create((PropertyInfo)slot.Member)).ReadState == NullabilityState.NotNull;

    static int LineOf(Behaviour behaviour, string file) =>
        Math.Max(Array.FindIndex(File.ReadAllLines(file), line => line.Contains(behaviour.GetType().Name)), 0) + 1;
}
