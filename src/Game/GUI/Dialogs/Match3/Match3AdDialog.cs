namespace VazuZududuv;

/// <summary>Offers more moves for a film. Closed in any other way than by watching it, it has been declined.</summary>
public class Match3AdDialog : WindowBehaviour
{
    [Field] Button adButton = null!;
    [Field] Label movesText = null!;

    Action? onSuccess;
    Action? onFailed;

    protected override void OnCreated() => adButton.Init(() => Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.Match3, OnWatched), addDefaultSound: true);

    public void Open(int moves, Action onSuccess, Action onFailed)
    {
        (this.onSuccess, this.onFailed) = (onSuccess, onFailed);
        movesText.Text = "+" + Strings.Number(moves);
        Enqueue(WindowPriority.OnTopUltimate);
    }

    void OnWatched()
    {
        if (!this.Exists() || !IsOpen)
            return;
        onFailed = null;
        onSuccess?.Invoke();
        Close();
    }

    protected override void OnClosed() => onFailed?.Invoke();
}
