namespace VazuZududuv;

// Not built yet.
/// <summary>Asks before hard currency is spent.</summary>
public class ConfirmHardDialog : WindowBehaviour
{
    Action? _onSuccess;
    Action? _onFailed;

    public void Open(int count, Action? onSuccess, Action? onFailed)
    {
        (_onSuccess, _onFailed) = (onSuccess, onFailed);
        Enqueue(WindowPriority.OnTop);
    }

    public void Open(IReadOnlyDictionary<Guid, int> resources, Action? onSuccess, Action? onFailed) =>
        Open(resources.Where(pair => ResourcesSettings.GetResourceName(pair.Key) == "hard").Sum(pair => pair.Value), onSuccess, onFailed);

    public void OnYesClick()
    {
        _onFailed = null;
        Close();
        _onSuccess?.Invoke();
    }

    public void OnNoClick() => Close();

    protected override void OnClosing() => _onFailed?.Invoke();
}
