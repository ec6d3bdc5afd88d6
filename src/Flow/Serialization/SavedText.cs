namespace Flow;

/// <summary>
/// The text of one value, kept from one save to the next. Many share a page: thousands of arrays of a few bytes each
/// would cost the collector more than they save.
/// </summary>
readonly struct SavedText
{
    readonly byte[]? page;
    readonly int start;
    readonly int length;

    SavedText(byte[] page, int start, int length) => (this.page, this.start, this.length) = (page, start, length);

    public bool IsEmpty => page == null;
    public ReadOnlySpan<byte> Span => new(page, start, length);

    /// <summary>Where new texts go.</summary>
    public sealed class Pages
    {
        const int Size = 16 * 1024;

        byte[] page = [];
        int used;

        public SavedText Keep(ReadOnlySpan<byte> text)
        {
            if (used + text.Length > page.Length)
                (page, used) = (new byte[Math.Max(Size, text.Length)], 0);
            text.CopyTo(page.AsSpan(used));
            used += text.Length;
            return new SavedText(page, used - text.Length, text.Length);
        }
    }
}
