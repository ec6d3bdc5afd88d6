namespace Flow;

/// <summary>The elements of one <see cref="Multi{T}"/>.</summary>
sealed class ElementList<T>
{
    public int Count => throw new NotImplementedException();
    public T this[int index] => throw new NotImplementedException();

    /// <summary>The element as saved, kept from an earlier save. Replacing or removing the element forgets it.</summary>
    public byte[]? GetSavedText(int index) => throw new NotImplementedException();
    public void SetSavedText(int index, byte[] text) => throw new NotImplementedException();
}
