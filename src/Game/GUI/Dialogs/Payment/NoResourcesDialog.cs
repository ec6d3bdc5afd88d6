namespace VazuZududuv;

// Not built yet.
/// <summary>Says what is missing. It can't be bought yet, so closing it is the only way on.</summary>
public class NoResourcesDialog : WindowBehaviour
{
    [Field] ResourceRow _missing = null!;

    Action? _onFailed;

    public void Open(string category, Guid resource, int count, Action? onSuccess, Action? onFailed) =>
        Open(category, new Dictionary<Guid, int> { [resource] = count }, onSuccess, onFailed);

    public void Open(string category, IReadOnlyDictionary<Guid, int> resources, Action? onSuccess, Action? onFailed)
    {
        _onFailed = onFailed;
        _missing.ShowHeld(resources.Where(static pair => !Resource.Has(pair.Key, pair.Value)));
        Enqueue(WindowPriority.OnTop);
    }

    public void Open(string category, IReadOnlyDictionary<string, ResourceMeta> resources, Action? onSuccess, Action? onFailed, bool removeOnBuy) =>
        Open(category, resources.Values.ToDictionary(meta => meta.Guid, meta => meta.Count), onSuccess, onFailed);

    public void SetHintEntity(Entity entity) => _missing.Slots.ForEach(slot => slot.SetHintEntity(entity));

    protected override void OnClosing() => _onFailed?.Invoke();
}
