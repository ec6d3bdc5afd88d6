namespace Tests;

/// <summary>Content names types without their namespaces, so no two that it may name are called alike.</summary>
sealed class TypesPass : ContentPass
{
    public override void Run()
    {
        if (Check.Sources is not { } sources)
            return;

        // Components are looked up, and their namesakes met, when settings are read.
        foreach (var key in Assets.Keys.ToList())
            Assets.Load<object>(key);
        foreach (var (first, second) in ContentTypes.Namesakes.Where(pair => pair.Second.Assembly != GetType().Assembly && pair.Second.Assembly != typeof(TestScene).Assembly))
            Report(sources, 0, $"{second.FullName} is hidden from the content by {first.FullName}.");
    }
}
