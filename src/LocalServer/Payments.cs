/*
 * Records the products a player reports as bought and lists them back in the order they came.
 */
namespace LocalServer;

/// <summary>What each player has bought. No money is behind it, so his word is enough.</summary>
public sealed class Payments
{
    const int MostPayments = 2000;

    readonly Database _database;

    public Payments(GameServer server)
    {
        _database = server.Database;
        _database.Run($"CREATE TABLE IF NOT EXISTS payments (player INTEGER NOT NULL REFERENCES players, id TEXT NOT NULL, product TEXT NOT NULL, UNIQUE (player, id))");
        server.Routes.Add("upload", "u_payment", Add);
        server.Routes.Add("download", "u_payment", List);
    }

    object? Add(Call call)
    {
        // Counted before the insert, so at 2000 rows even a payment that is already stored is
        // refused.
        if (_database.Number($"SELECT count(*) FROM payments WHERE player = {call.Player}") >= MostPayments)
            throw new Refusal(413, "Too many payments");
        // Player and id are unique together, so a payment that is sent again leaves the first row
        // as it is and raises no error.
        _database.Run($"INSERT OR IGNORE INTO payments VALUES ({call.Player}, {call.Text("id", 100)}, {call.Text("name_bundle", 100)})");
        return null;
    }

    object List(Call call) =>
        new { Payment = _database.All($"SELECT product FROM payments WHERE player = {call.Player} ORDER BY rowid").ConvertAll(row => new { name_bundle = row.Text("product") }) };
}
