/*
 * Goes through three balance files for product ids that are sold twice and stall items that no
 * offer stands behind, and notes the texts that the offers need. The ids seen are kept from file
 * to file, so one used in the bank can't come back among the offers.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>What is for sale has a product id of its own and its words.</summary>
sealed class SalesPass : ContentPass
{
    readonly HashSet<string> _products = [];

    public override void Run()
    {
        foreach (var name in new[] { "bank", "offers", "balance" })
        {
            var file = ContentFolder.PathOf($"balance/{name}.json");
            if (!File.Exists(file) || DataReader.ReadJson(file) is not { } data)
                continue;
            // Ids are looked for at any depth under either key, so those nested within an offer
            // count too.
            foreach (var product in data.Descendants().OfType<JProperty>().Where(static member => member.Name is "InAppId" or "InApp"))
                if (!_products.Add((string)product.Value!))
                    Report(file, product, $"Something else is sold as \"{product.Value}\".");
            foreach (var offer in data.SelectTokens("Offers[*]"))
                UseTexts(file, offer, "offers/" + offer["Name"], hasRemark: (string?)offer["Type"] != nameof(OfferType.PiggyBank));
            foreach (var thing in data.SelectTokens("DailyOffers.Offers.*"))
                UseTexts(file, thing, "offers/" + thing["ID"], hasRemark: false);
            // An item has to be a key of DailyOffers.Offers; the ID inside the entry, which names
            // its text, isn't looked at.
            foreach (var item in data.SelectTokens("DailyOffers.Presets.*.Items[*]"))
                if (data.SelectToken("DailyOffers.Offers")?[(string)item!] == null)
                    Report(file, item, $"The stall has no \"{item}\".");
        }
    }

    /// <summary>
    /// The title's key is used as given, and the remark's adds "_descr" to it: "offers/spring" and
    /// "offers/spring_descr".
    /// </summary>
    void UseTexts(string file, JToken at, string key, bool hasRemark)
    {
        var line = ((IJsonLineInfo)at).LineNumber;
        Check.Uses.Add(new KeyUse(KeyKind.Text, key, file, line));
        if (hasRemark)
            Check.Uses.Add(new KeyUse(KeyKind.Text, key + "_descr", file, line));
    }
}
