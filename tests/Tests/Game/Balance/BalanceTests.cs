/*
 * Writes balance files as JSON, reads them through a new BalanceManager and checks the
 * descriptions that come out. Content must be given before Read is called, since the manager loads
 * it while being built. Problems in the data are expected in Errors rather than as exceptions, so
 * several tests compare that list as well as the values. The server's copy lies in the data folder
 * and is considered only when fromServer is set. The last two tests need no files and build their
 * objects by hand.
 */
using System.Security.Cryptography;
using System.Text;
using Valdrix;

namespace Tests;

public sealed class BalanceTests : StageTest
{
    const string A = "aaaaaaaa-0000-0000-0000-000000000000";
    const string B = "bbbbbbbb-0000-0000-0000-000000000000";

    static BalanceManager Read(AbGroupType group = AbGroupType.A, bool fromServer = false) => new(fromServer, loadJson: true, group, withGlobalContainer: true);

    void GiveResources(string records) => GiveContent(("balance/resources.json", $$"""{ "Resources": [{{records}}] }"""));

    /// <summary>
    /// Wood comes twice under one Guid: the record marked B replaces the unmarked one for group B,
    /// and group A never sees it. "half" gives its group as the number 1, which is read as B too.
    /// Records without a mark go to both.
    /// </summary>
    [Theory]
    [InlineData(AbGroupType.A, "all:4 wood:1")]
    [InlineData(AbGroupType.B, "all:4 half:3 wood:2")]
    public void Each_half_of_the_players_gets_its_own_records(AbGroupType group, string expected)
    {
        GiveResources($$"""
            { "Name": "wood", "AssetGuid": "{{A}}", "Price": 1 },
            { "Name": "wood", "AssetGuid": "{{A}}", "Price": 2, "GroupType": "B" },
            { "Name": "half", "AssetGuid": "{{B}}", "Price": 3, "GroupType": 1 },
            { "Name": "all", "AssetGuid": "cccccccc-0000-0000-0000-000000000000", "Price": 4 }
            """);
        var balance = Read(group);
        // Sorted by text, so the order in which the records were read plays no part.
        Assert.Equal(expected, string.Join(' ', balance.ResourcesBalance.Select(entry => $"{entry.Key}:{entry.Value.Price}").Order()));
        Assert.Equal(group == AbGroupType.B, balance.TryGetDescription<ResourceDescription>(Guid.Parse(B), out _));
    }

    /// <summary>
    /// Property names may be in either case, and null counts as 0 without a word. A number in
    /// quotes also gives 0 but is reported. In all three rows the Guid is still found through the
    /// name.
    /// </summary>
    [Theory]
    [InlineData("""{ "name": "wood", "count": 4 }""", 4, false)]
    [InlineData("""{ "Name": "wood", "Count": null }""", 0, false)]
    [InlineData("""{ "Name": "wood", "Count": "3" }""", 0, true)]
    public void An_oddly_written_amount_does_not_cost_the_record(string amount, int count, bool isReported)
    {
        GiveContent(
            ("balance/resources.json", $$"""{ "Resources": [{ "name": "wood", "assetGuid": "{{A}}" }] }"""),
            ("balance/animals.json", $$"""{ "Animals": [{ "Name": "hen", "ProductionItem": {{amount}} }] }"""));
        var item = Read().AnimalBalance.GetDescription("hen")!.ProductionItem!;
        Assert.Equal((Guid.Parse(A), count), (item.Guid, item.Count));
        Assert.Equal(isReported ? ["Wrong IntStorage format"] : [], Errors);
        Errors.Clear();
    }

    [Fact]
    public void A_taken_name_leaves_the_record_under_its_Guid()
    {
        // Names are compared without regard to case, so "oak" collides with "Oak". The first keeps
        // the name, and the second can be reached only by its Guid.
        GiveResources($$"""{ "Name": "Oak", "AssetGuid": "{{A}}" }, { "Name": "oak", "AssetGuid": "{{B}}" }""");
        var balance = Read();
        Assert.Equal(Guid.Parse(A), balance.ResourcesBalance.GetDescription("OAK")!.AssetGuid);
        Assert.Equal("oak", balance.ResourcesBalance.GetDescription(B)!.Name);
        Assert.Same(balance.ResourcesBalance.GetDescription(B), balance.GetDescription<ResourceDescription>(Guid.Parse(B)));
        // An empty Guid yields the same object each time, not a new one per call.
        Assert.Same(balance.GetDescription<ResourceDescription>(default), balance.GetDescription<ResourceDescription>(default));
        // The Guid belongs to a resource; asking for it as a decor must fail, for the type is part
        // of the search.
        Assert.False(balance.TryGetDescription<DecorDescription>(Guid.Parse(A), out _));
    }

    [Fact]
    public void One_bad_record_costs_no_other()
    {
        // The bad record stands between two good ones, to show that reading goes on after it. The
        // one error must quote the value that couldn't be read.
        GiveResources($$"""{ "Name": "wood", "AssetGuid": "{{A}}" }, { "Name": "bad", "Time": "soon" }, { "Name": "clay", "AssetGuid": "{{B}}" }""");
        Assert.Equal(["wood", "clay"], Read().ResourcesBalance.Select(entry => entry.Key));
        Assert.Contains("soon", Assert.Single(Errors));
    }

    [Fact]
    public void Amounts_are_written_short_or_in_full()
    {
        // A bare number is the short form: name and Guid are then filled in from the key. Wood
        // asks for clay, which comes later in the same file, so references can't be settled until
        // the resources have all been read.
        GiveContent(
            ("balance/resources.json", $$"""{ "Resources": [{ "Name": "wood", "AssetGuid": "{{A}}", "RequiredItems": { "clay": 2 } }, { "Name": "clay", "AssetGuid": "{{B}}" }] }"""),
            ("balance/decor.json", $$"""{ "Decor": [{ "Name": "bench", "Cost": { "wood": 3, "clay": { "Name": "clay", "Guid": "{{B}}", "Count": 4 } } }] }"""),
            ("balance/animals.json", """{ "Animals": [{ "Name": "hen", "ProductionItem": { "Name": "wood", "Count": 1 }, "RevenueResources": { "clay": 0.5 } }] }"""));
        var balance = Read();
        static string Describe(ResourceMeta meta) => $"{meta.Name} {meta.Guid} {meta.Count}";
        Assert.Equal([$"wood {A} 3", $"clay {B} 4"], balance.DecorBalance.GetDescription("bench")!.Cost.Values.Select(Describe));
        Assert.Equal($"clay {B} 2", Describe(balance.ResourcesBalance.GetDescription("wood")!.RequiredItems!["clay"]));
        Assert.Equal($"wood {A} 1", Describe(balance.AnimalBalance.GetDescription("hen")!.ProductionItem!));

        // Count is drawn anew at each read, and 0.5 must come out right on average: a thousand
        // reads add up to about 500. If a draw gives 0 or 1, the usual spread is about 16, so
        // limits 100 away hardly ever fail by chance.
        var fraction = balance.AnimalBalance.GetDescription("hen")!.RevenueResources["clay"];
        Assert.InRange(Enumerable.Range(0, 1000).Sum(_ => fraction.Count), 400, 600);

        // An offer is a copy: what the player is shown is what he gets.
        var offer = new ItemsSet(new ItemsSet { ["clay"] = fraction }, completeCopy: true)["clay"];
        // A complete copy has settled on one number, so a hundred reads show a single value.
        Assert.Single(Enumerable.Range(0, 100).Select(_ => offer.Count).Distinct());
    }

    [Fact]
    public void An_offer_of_type_two_is_a_piggy_bank()
    {
        // The type may be a number or a name, and both 2 and "PiggyBank" create the subclass that
        // holds MaxValue. Type 1 and a missing type create something else, which the cast below
        // turns into null.
        GiveContent(("balance/offers.json", """{ "Offers": [{ "Name": "a", "Type": 2, "MaxValue": 50 }, { "Name": "b", "Type": "PiggyBank", "MaxValue": 60 }, { "Name": "c", "Type": 1 }, { "Name": "d" }] }"""));
        Assert.Equal([50, 60, null, null], Read().OffersBalance.Select(entry => (entry.Value as PiggyBankDescription)?.MaxValue));
    }

    /// <summary>
    /// The numbers are the library reward, the start level and the count of errors; 10 and 9 are
    /// the defaults. In the third row a bad StartLevel also costs the valid Settings, which fall
    /// back from 11 to 10. A period whose reward isn't defined is dropped without an error.
    /// </summary>
    [Theory]
    [InlineData("""{ "Settings": { "LibraryReward": 11 } }""", 11, 9, 0)]
    [InlineData("""{ "Settings": { "LibraryReward": 11 }, "GoldPass": { "StartLevel": 4, "Periods": [{ "Reward": "spring" }] } }""", 11, 4, 0)]
    [InlineData("""{ "Settings": { "LibraryReward": 11 }, "GoldPass": { "StartLevel": "four" } }""", 10, 9, 1)]
    [InlineData("""{ "Settings": { "LibraryReward": 11 }, """, 10, 9, 1)]
    public void The_sub_balances_are_read_whole_or_not_at_all(string text, int libraryReward, int startLevel, int errors)
    {
        GiveContent(("balance/balance.json", text));
        var balance = Read();
        Assert.Equal((libraryReward, startLevel, errors), (balance.Settings.LibraryReward, balance.GoldPass.StartLevel, Errors.Count));
        Assert.Empty(balance.GoldPass.Periods);
    }

    [Theory]
    [InlineData("""{ "GoldPass": { "Rewards": { "Spring": { "Points": [5] } }, "Periods": [{ "Reward": "spring", "Length": "7.00:00:00" }] } }""", false, 1)]
    [InlineData("""{ "GoldPass": { "Rewards": { "Spring": { "Points": [5] } }, "Periods": [{ "Reward": "spring", "Length": "7.00:00:00" }] } }""", true, 1)]
    [InlineData("broken", false, 0)]
    public void The_servers_copy_goes_first(string copy, bool isEnciphered, int seasons)
    {
        GiveContent(("balance/balance.json", """{ "GoldPass": { "StartLevel": 4 } }"""));
        DataFolder.Write("Resources/Balance/balance.json", isEnciphered ? Encipher(copy) : Encoding.UTF8.GetBytes(copy));

        // The copy is already in place, but without fromServer it must be ignored.
        Assert.Equal(4, Read().GoldPass.StartLevel);
        var pass = Read(fromServer: true).GoldPass;
        Assert.Equal(seasons, pass.Periods.Count);
        // A readable copy replaces the built-in file whole: it has no StartLevel, so the default 9
        // appears and not the 4 of the other file. A broken copy leads back to that 4.
        Assert.Equal(seasons == 0 ? 4 : 9, pass.StartLevel);
        if (seasons > 0)
            Assert.Equal((TimeSpan.FromDays(7), 5), (pass.Periods[0].Length, pass.Rewards[pass.Periods[0].Reward!].Points[0]));
    }

    /// <summary>
    /// Also sets the static key and vector that the reader will use, so it must run before Read.
    /// The result is the letters C and R followed by the text in AES-CBC with the default padding.
    /// </summary>
    static byte[] Encipher(string text)
    {
        using var cipher = Aes.Create();
        (ServerBase.EncryptKey, ServerBase.EncryptIv) = (Convert.ToBase64String(cipher.Key), Convert.ToBase64String(cipher.IV));
        return [(byte)'C', (byte)'R', .. cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), cipher.IV)];
    }

    /// <summary>
    /// Between two points the price follows a straight line: 1830 lies halfway from 60 to 3600, and
    /// halfway from 1 to 20 is 10.5, which gives 10. Outside the points the nearest price holds, so
    /// 30 costs 1 and 7200 costs 20. Without points the price is 0.
    /// </summary>
    [Theory]
    [InlineData(30, 1)]
    [InlineData(60, 1)]
    [InlineData(1830, 10)]
    [InlineData(3600, 20)]
    [InlineData(7200, 20)]
    public void Haste_costs_follow_the_points(int seconds, int price)
    {
        var function = new HasteFunction { HasteDescription = [new() { Time = 60, HardCurrency = 1 }, new() { Time = 3600, HardCurrency = 20 }] };
        Assert.Equal(price, function.GetValue(seconds));
        Assert.Equal(0, new HasteFunction().GetValue(seconds));
    }

    [Fact]
    public void Levels_come_from_one_table()
    {
        var profile = new ProfileDescription { Experience = [10, 20, 30], ExperienceB = [1, 2] };
        // Level n reads entry n - 1, so level 3 needs 30. Level 0 needs nothing, and a level past
        // the table gets int.MaxValue, which can't be reached.
        Assert.Equal((0, 30, int.MaxValue, 3), (profile.GetXpForLevelUp(0), profile.GetXpForLevelUp(3), profile.GetXpForLevelUp(4), profile.GetMaxLevel()));
        profile.SetABGroup(AbGroupType.B);
        // Group B's table is used alone: level 3 doesn't fall back to the 30 of the longer table.
        Assert.Equal((2, int.MaxValue, 2), (profile.GetXpForLevelUp(2), profile.GetXpForLevelUp(3), profile.GetMaxLevel()));
        // An empty table for B is another matter: both methods then return to the common one.
        profile.ExperienceB.Clear();
        Assert.Equal((10, 3), (profile.GetXpForLevelUp(1), profile.GetMaxLevel()));
    }
}
