namespace Flow;

/// <summary>Numbers the filters in use, so that a world finds its query by position.</summary>
static class FilterNumber
{
    static int count;

    public static class Of<TFilter>
    {
        public static readonly int Value = count++;
    }
}
