/*
 * Checks the match-three board through text: rows of digits go in, and the board or its chain is
 * compared as text again. Lay feeds the digits to the board as its draws, Draw presses a cell and
 * moves the pointer, and Show prints the result. Boards are six cells wide.
 */
namespace Tests;

public sealed class Match3BoardTests
{
    /// <summary>No two neighbours are alike.</summary>
    const string Chequered = "010101 101010 010101 101010 010101 101010";
    const string Block = "222010 221101 010010 101101 010010 101101";

    /// <summary>Rows from the top. What is drawn after them is of kind 3.</summary>
    static Match3Board Lay(string rows)
    {
        var kinds = new Queue<int>(rows.Where(char.IsDigit).Select(kind => kind - '0'));
        return new Match3Board(() => kinds.TryDequeue(out var kind) ? kind : 3);
    }

    /// <summary>
    /// Chunk(6) gives proper rows only while Cells lists the board row by row from the top.
    /// </summary>
    static string Show(Match3Board board) => string.Join(' ', Match3Board.Cells.Chunk(6).Select(row => string.Concat(row.Select(cell => board[cell]))));

    /// <summary>Cells as "xy": the first is pressed, the pointer is then seen over each of the others.</summary>
    static Match3Board Draw(string rows, string way)
    {
        var (board, cells) = (Lay(rows), way.Split(' ').Select(cell => new BoardCell(cell[0] - '0', cell[1] - '0')).ToList());
        board.Begin(cells[0]);
        cells.ForEach(cell => board.StepTowards(cell));
        return board;
    }

    /// <summary>
    /// The chequered board has no equal neighbours, so its second cell turns from 1 to 0. A board
    /// with a pair stays as drawn.
    /// </summary>
    [Theory]
    [InlineData(Block, Block)]
    [InlineData(Chequered, "000101 101010 010101 101010 010101 101010")]
    public void A_new_board_has_a_move(string drawn, string laid) => Assert.Equal(laid, Show(Lay(drawn)));

    /// <summary>
    /// Each pointer position moves the chain by one cell at most: "00 20" only reaches 10, and
    /// going from 20 back to 00 takes two steps. Diagonals, other kinds and cells off the board
    /// change nothing, nor does closing a ring.
    /// </summary>
    [Theory]
    [InlineData("00 10 11 01", "00 10 11 01")]
    [InlineData("00 20", "00 10")]
    [InlineData("00 11", "00")]
    [InlineData("00 21", "00")]
    [InlineData("10 20 30", "10 20")]
    [InlineData("00 10 20 10", "00 10")]
    [InlineData("00 10 20 00 00", "00")]
    [InlineData("00 10 11 01 00", "00 10 11 01")]
    [InlineData("00 70", "00")]
    public void A_chain_grows_and_unwinds_a_neighbour_at_a_time(string way, string chain) =>
        Assert.Equal(chain, string.Join(' ', Draw(Block, way).Chain.Select(cell => $"{cell.X}{cell.Y}")));

    /// <summary>
    /// In the second case no pair is left after the fall, so both new pieces are 0 instead of the
    /// drawn 3. In the third the shifted columns do form a pair, and the 3s stay.
    /// </summary>
    [Theory]
    [InlineData(Block, "20 10 11 01", "333010 231101 010010 101101 010010 101101")]
    [InlineData("010101 101010 210101 201010 010101 101010", "02 03", "010101 001010 010101 101010 010101 101010")]
    [InlineData("010101 101010 010101 101010 010101 221010", "05 15", "330101 011010 100101 011010 100101 011010")]
    public void The_rest_falls_and_without_a_pair_in_it_the_new_pieces_are_alike(string rows, string way, string after)
    {
        var board = Draw(rows, way);
        board.TakeChain();
        Assert.Equal(after, Show(board));
    }
}
