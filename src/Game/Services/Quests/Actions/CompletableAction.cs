namespace VazuZududuv.Actions;

/// <summary>A step that a dialogue waits for. One that has nothing to wait for is done with its first update.</summary>
public class CompletableAction : Action
{
    System.Action? _onComplete;

    /// <summary>Takes the place of the callback before.</summary>
    public void AddCompleteAction(System.Action onComplete) => _onComplete = onComplete;

    public void OnComplete() => _onComplete?.Invoke();

    protected override void OnUpdate()
    {
        Complete();
        OnComplete();
    }
}
