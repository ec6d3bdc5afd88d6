namespace VazuZududuv;

/// <summary>Subscriptions that end together. What is added afterwards ends at once.</summary>
public sealed class CompositeDisposable : IDisposable
{
    readonly List<IDisposable> _items = [];
    bool _isDisposed;

    public void Add(IDisposable item)
    {
        if (_isDisposed)
            item.Dispose();
        else
            _items.Add(item);
    }

    /// <summary>Ends what was added so far; more may follow.</summary>
    public void Clear()
    {
        foreach (var item in _items.ToArray())
            item.Dispose();
        _items.Clear();
    }

    public void Dispose()
    {
        _isDisposed = true;
        Clear();
    }
}
