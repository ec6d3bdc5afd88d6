using System.Collections;
using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>The entities of a query, with the components that <typeparamref name="TRows"/> reads, for a loop.</summary>
public readonly struct Enumerable<TItem, TRows> : IEnumerable<TItem> where TRows : struct, IRows<TItem>
{
    readonly Query query;

    internal Enumerable(Query query) => this.query = query;

    public Enumerator GetEnumerator() => new(query.BeginLoop());
    IEnumerator<TItem> IEnumerable<TItem>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator : IEnumerator<TItem>
    {
        Loop loop;
        int row;
        TRows rows;

        internal Enumerator(Loop loop) => (this.loop, row, rows) = (loop, -1, default);

        public readonly TItem Current => rows[row];
        readonly object? IEnumerator.Current => Current;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public bool MoveNext()
        {
            if (++row < loop.Rows)
                return true;
            // On a copy, so that the caller's enumerator can live in registers.
            var copy = this;
            var isThere = copy.Advance();
            this = copy;
            return isThere;
        }

        public readonly void Reset() => throw new NotSupportedException();

        public void Dispose()
        {
            loop.End();
            loop = Loop.Ended;
        }

        bool Advance()
        {
            while (loop.Next(ref row) is { } chunk)
                if (rows.Enter(chunk))
                    return true;
            return false;
        }
    }
}
