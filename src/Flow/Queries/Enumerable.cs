/*
 * Steps a foreach through a query's entities, row by row and chunk by chunk. MoveNext counts up
 * the row and, past the last one, asks the Loop for another chunk, whose arrays TRows takes for
 * Current to read. Dispose has to follow, as foreach sees to, since it gives the loop's place
 * back.
 */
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
        /// <summary>
        /// End compares this with the loop's present run, so a late Dispose, from a copy say, can't
        /// end a loop that took the place since.
        /// </summary>
        readonly int run;
        int row;
        TRows rows;

        internal Enumerator(Loop loop) => (this.loop, run, row, rows) = (loop, loop.Run, -1, default);

        public readonly TItem Current => rows[row];
        readonly object? IEnumerator.Current => Current;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public bool MoveNext()
        {
            // A freeze sets Rows to 0, which sends the next step to the list: after row 4 it goes
            // on there at 5.
            if (++row < loop.Rows)
                return true;
            // By value, so that the caller's enumerator can live in registers.
            this = Advance(this);
            return row >= 0;
        }

        public readonly void Reset() => throw new NotSupportedException();

        public void Dispose()
        {
            loop.End(run);
            loop = Loop.Ended;
        }

        static Enumerator Advance(Enumerator enumerator)
        {
            // Once frozen, an entity is looked up where it is now; if it lost a component that
            // TRows reads, Enter is false and it is passed over.
            while (enumerator.loop.Next(ref enumerator.row) is { } chunk)
                if (enumerator.rows.Enter(chunk))
                    return enumerator;
            enumerator.row = -1;
            return enumerator;
        }
    }
}
