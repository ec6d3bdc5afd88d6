namespace VazuZududuv;

// Not built yet.
/// <summary>Asks before hard currency is spent.</summary>
public class ConfirmHardDialog : WindowBehaviour
{
    [Field] Button _yesButton = null!;
    [Field] Button _noButton = null!;
    [Field] ResourceGui _price = null!;

    Action? _onSuccess;
    Action? _onFailed;

    protected override void OnCreated()
    {
        _yesButton.Init(OnYesClick, addDefaultSound: true);
        _noButton.Init(OnNoClick, addDefaultSound: true);
    }

    public void Open(int count, Action? onSuccess, Action? onFailed)
    {
        (_onSuccess, _onFailed) = (onSuccess, onFailed);
        _price.Init(Game.Settings.Resources.Hard, count, ResourceGui.Style.Need);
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
