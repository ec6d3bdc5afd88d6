using System.Text;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

// The server lists what a player has bought, for a new game that keeps it. The stand-in store has no line to the server, so
// the game passes each sale on, and keeps it in a file until the server has it.
public partial class Server
{
    const string PaymentsCollection = "u_payment";
    const string UnsentPaymentsFile = "unsent_payments.txt";

    /// <summary>It may be told twice: the server goes by the transaction's id.</summary>
    public void ReportPayment(string transactionId, string productId)
    {
        WriteUnsentPayments(ReadUnsentPayments().Union([$"{transactionId}\t{productId}"]));
        SendPayments();
    }

    /// <param name="onSuccess">Gets the products' ids, in the order in which they were bought.</param>
    public void DownloadPayments(Action<List<string>> onSuccess, Action<Error> onFailed)
    {
        SendPayments();
        Request(PaymentsCollection, "download", reply => onSuccess(ListProducts(reply)), onFailed);
    }

    public static List<string> ListProducts(JObject? reply) =>
        [.. (reply?["Payment"] as JArray ?? []).OfType<JObject>().Select(static payment => payment["name_bundle"]?.ToString()).OfType<string>()];

    void SendPayments()
    {
        if (!CanUpload)
            return;
        foreach (var line in ReadUnsentPayments())
            if (line.Split('\t') is [var id, var name_bundle])
                Request(PaymentsCollection, "upload", JObject.FromObject(new { data = new { id, name_bundle } }), _ => WriteUnsentPayments(ReadUnsentPayments().Except([line])), static _ => { });
    }

    static string[] ReadUnsentPayments() => Encoding.UTF8.GetString(DataFolder.Read(UnsentPaymentsFile) ?? []).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    static void WriteUnsentPayments(IEnumerable<string> lines) => DataFolder.Jot(UnsentPaymentsFile, Encoding.UTF8.GetBytes(string.Join('\n', lines)));
}
