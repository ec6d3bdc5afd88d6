/*
 * Lets a client log in and play over a line that changes or replaces the server's replies, then
 * checks what the client stored, reported and kept. Most tests go the same way: set a Rule or
 * Spoil on _line, act as Ada, look at her files, events or save, then Mend the line and see that
 * she recovers. Files shows what reached the disk, including beside the data folder. Bomb, Pack
 * and Counted build the spoilt payloads byte by byte.
 */
using System.Text;
using Newtonsoft.Json.Linq;
using Valdrix;

namespace Tests;

/// <summary>The client believes nothing that a server says.</summary>
public sealed class HostileServerTests : ClientTest
{
    const string Store = "others/Ada/";

    /// <summary>
    /// The search starts one level above the data folder, so that a file which got out of it is
    /// found as well. Just the names are compared.
    /// </summary>
    static string[] Files => [.. Directory.GetFiles(Path.GetDirectoryName(DataFolder.Path)!, "*", SearchOption.AllDirectories).Select(Path.GetFileName)!];

    /// <summary>Two gigabytes of blanks after the text, as packed pieces in a row.</summary>
    static byte[] Bomb(byte[] text)
    {
        // 16 << 20 is 16,777,216 blanks, and 128 times that is 2,147,483,648. They are packed once
        // and repeated, so the test itself never holds the whole. JSON allows blanks at the end,
        // which leaves the size as the only flaw.
        var blanks = Pack(Encoding.ASCII.GetBytes(new string(' ', 16 << 20)));
        return [.. Pack(text), .. Enumerable.Repeat(blanks, 128).SelectMany(piece => piece)];
    }

    static byte[] Pack(byte[] plain) => Packing.Compress(new MemoryStream(plain));

    /// <summary>
    /// Four bytes of length, then the text. Latin-1 gives one byte for each character, so
    /// text.Length is the true count; passing a length makes the entry lie about it.
    /// </summary>
    static byte[] Counted(string text, int? length = null) => [.. BitConverter.GetBytes(length ?? text.Length), .. Encoding.Latin1.GetBytes(text)];

    [Theory]
    [InlineData("fine")]
    [InlineData("../evil")]
    [InlineData("Balance/../../../evil")]
    [InlineData("/evil")]
    [InlineData("..\\evil")]
    [InlineData("C:evil")]
    [InlineData("bomb")]
    [InlineData("cut")]
    [InlineData("endless")]
    [InlineData("wrong hash")]
    [InlineData("no hash")]
    [InlineData("plain address")]
    public void Design_data_is_taken_whole_or_not_at_all_and_fetched_again(string flaw)
    {
        // A sound entry stands ahead of the flawed one. If it were on the disk after a refusal,
        // the archive would have been written in part.
        byte[] first = [.. Counted("Balance/first.json"), .. Counted("{}")];
        // "bomb" announces 2,147,483,647 bytes and the blanks do supply them, "cut" announces 3
        // where 2 follow, and "endless" gives a name the length -1. The flaws in hash and address
        // get a sound archive.
        var body = flaw switch
        {
            "bomb" => Bomb([.. first, .. Counted("evil"), .. Counted("", int.MaxValue)]),
            "cut" => Pack([.. first, .. Counted("evil"), .. Counted("{}", 3)]),
            "endless" => Pack([.. first, .. Counted("evil", -1)]),
            _ => Pack([.. first, .. Counted(flaw.Contains("evil") ? flaw : "second"), .. Counted("{}")]),
        };
        byte[] archive = [.. Counted("BALANCE"), .. Counted("ZIP"), .. body];
        // A null leaves the request alone. The archive is served under its own address, and the
        // reply that lists design data is changed to point to it.
        _line.Rule = url => url == "/balance.bin" ? _ => Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent(archive) })
            : !url.Contains("c_object") ? null
            : BadLine.Changing(reply =>
            {
                var file = reply["data"]!["ConfigFile"]![0]!;
                // "wrong hash" is a real SHA-256, but of the first entry alone.
                file["sha256"] = flaw == "no hash" ? null : ServerBase.Sha256.ComputeHash(flaw == "wrong hash" ? first : archive);
                if (flaw == "plain address")
                    file["download_url"] = "http://elsewhere.test/balance.bin";
            });
        _ada.LogIn();
        Assert.Equal(flaw == "fine", Files.Contains("first.json"));
        Assert.DoesNotContain(Files, name => name.Contains("evil"));

        _line.Mend();
        _ada.LogIn();
        // Refused data is fetched anew, which brings the server's own balance.json. Accepted data
        // stays, so in the "fine" case that file is absent.
        Assert.Equal(flaw != "fine", DataFolder.Has(Store + "Resources/Balance/balance.json"));
    }

    [Fact]
    public void A_stored_package_comes_back_as_it_was_or_is_reported_as_damaged()
    {
        // Json.NET by default turns such a text into a date and may write it back with another
        // offset, so the exact text shows that it was left a string.
        const string Text = """{"until":"2030-01-02T03:04:05+02:00"}""";
        const string File = Store + "Server/packages/user.json";
        using var cipher = ServerBase.CreateCipher();
        var whole = cipher.EncryptCbc(Encoding.UTF8.GetBytes(Text), cipher.IV);
        DataFolder.Write(File, whole);
        Assert.True(_ada.TryGetPackage("user", out var package));
        Assert.Equal(Text, package.ToString(Newtonsoft.Json.Formatting.None));

        // An empty file, one cut after 16 bytes, and one that lacks its last byte and so can't be
        // whole cipher blocks. Events are cleared each time so that exactly one report counts for
        // each length.
        foreach (var length in new[] { 0, 16, whole.Length - 1 })
        {
            DataFolder.Write(File, whole[..length]);
            _ada.Events.Clear();
            Assert.False(_ada.TryGetPackage("user", out _));
            Assert.Equal(["FilesCorrupted"], _ada.Events);
        }
    }

    [Fact]
    public void A_package_cannot_name_a_file_outside_the_store()
    {
        // Three entries have the wrong shape, and two climb out of the folder, one with each kind
        // of separator.
        var evil = JArray.Parse("""[null, 7, {"drev":[]}, {"name_admin":"u_info","collect_name":"../../evil"}, {"name_admin":"u_info","collect_name":"..\\evil"}]""");
        // The bad names come by two ways: listed in the index, and as the "pack" of a reply, where
        // evil[3] is the entry with forward slashes.
        _line.Rule = url => url.Contains("index") ? BadLine.Changing(reply => ((JArray)reply["data"]!).Merge(evil))
            : url.Contains("evil") || url.Contains("u_support") ? BadLine.Saying($$"""{"code":200,"data":{},"pack":{{evil[3]}}}""") : null;
        _ada.LogIn();
        Assert.DoesNotContain(Files, name => name.Contains("evil"));
        // The login got through in spite of the bad entries, so they were passed over one by one.
        Assert.NotEmpty(_ada.PublicId);
    }

    [Theory]
    [InlineData("bomb")]
    [InlineData("crumbs")]
    [InlineData("no base 64")]
    [InlineData("no object")]
    [InlineData("other compression")]
    public void A_save_that_cannot_be_unpacked_is_put_aside_and_fetched_again(string flaw)
    {
        _ada.LogIn().Upload("""{"good":1}""");
        // Without its stored packages the client has to download the save, and so meets the spoilt
        // reply.
        DataFolder.DeleteFolder(Store + "Server");
        // "crumbs" is just 16 MB of text but 8,000,001 array elements, which would take many times
        // that as objects. In the last case "{}" is sound, so "other compression" differs by its
        // number alone.
        var packed = flaw switch
        {
            "bomb" => Convert.ToBase64String(Bomb("{}"u8.ToArray())),
            "crumbs" => Convert.ToBase64String(Pack(Encoding.ASCII.GetBytes($$"""{"a":[{{new StringBuilder().Insert(0, "0,", 8_000_000)}}0]}"""))),
            "no base 64" => "?",
            _ => Convert.ToBase64String(Pack(flaw == "no object" ? "[]"u8.ToArray() : "{}"u8.ToArray())),
        };
        _line.Spoil("download/u_save", BadLine.Changing(reply => (reply["data"]!["save_data"], reply["data"]!["compression"]) = (new JArray(packed), flaw == "other compression" ? 2 : 1)));
        // Taken after the payload is built, so that it doesn't count. The limit is 200 << 20, or
        // 209,715,200 bytes, allocated on this thread.
        var before = GC.GetAllocatedBytesForCurrentThread();
        _ada.LogIn();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 200 << 20);
        Assert.Equal((null, true), (_ada.Save, DataFolder.Has(Store + "save.unreadable")));

        _line.Mend();
        // The server's copy is untouched, so the good save returns as soon as the line is mended.
        Assert.Equal(1, (int)_ada.LogIn().Save!["good"]!);
    }

    [Theory]
    [InlineData("""{"code":200}""")]
    [InlineData("""{"code":200,"data":{},"pack":{"name_admin":"u_support"}}""")]
    [InlineData("""{"code":500}""")]
    public void Nothing_is_uploaded_over_a_save_that_has_not_come(string reply)
    {
        _ada.LogIn().Upload("""{"good":1}""");
        DataFolder.DeleteFolder(Store + "Server");
        _line.Spoil("download/u_save", BadLine.Saying(reply));
        _ada.Begin();
        // Time enough for retries. As long as the real save hasn't come, Upload must return false,
        // or {"good":0} would replace a save that the client has never seen.
        Wait(30);
        Assert.False(_ada.Upload("""{"good":0}"""));

        _line.Mend();
        _ada.WaitFor(() => _ada.CanUpload);
        Assert.Equal(1, (int)_ada.Save!["good"]!);
    }

    [Fact]
    public void A_reply_that_makes_no_sense_fails_its_request_and_no_other()
    {
        _ada.LogIn();
        var (id, words) = (_ada.SupportID, new string('x', 1 << 20));
        // Among them are numbers beyond any integer type, 100,000 open brackets, a text of 17 MB,
        // and a refusal that brings a megabyte of message and a foreign support id.
        string[] replies =
        [
            "", "null", "200", "[]", "<html>", "\0", """{"code":"fine"}""", """{"code":200,"time":1e99}""", """{"code":200,"actions":7}""",
            """{"code":200,"pack":[]}""", """{"code":200,"user_id":99999999999999999999999}""", new string('[', 100_000),
            $$"""{"code":200,"data":"{{new string('x', 17 << 20)}}"}""", $$"""{"code":7,"message":"{{words}}","support_id":"{{words}}","client_id":"a\nb"}""",
        ];
        foreach (var reply in replies)
        {
            // Spoilt once, so the second request below meets the real server. It must succeed, and
            // under the id from before, not the one that the reply named.
            _line.Spoil("tally", BadLine.Saying(reply), times: 1);
            Assert.InRange(_ada.Ask("tally", "read").Error.Message!.Length, 1, 1000);
            Assert.Equal((ServerBase.Error.None, id), (_ada.Ask("tally", "read").Error, _ada.SupportID));
        }
        Assert.All(_ada.Events, text => Assert.InRange(text.Length, 1, 1000));
    }

    [Fact]
    public void A_token_that_could_never_be_sent_back_is_not_kept()
    {
        // The sign-up does reach the server; only its cookie is exchanged for one with letters
        // outside ASCII, which HttpClient refuses to put into a request header. If it were kept,
        // later requests would fail on it.
        _line.Spoil("sign-up", async transfer =>
        {
            var response = await transfer.Send();
            response.Headers.Remove("Set-Cookie");
            response.Headers.TryAddWithoutValidation("Set-Cookie", "_req_struct_token=grüße");
            return response;
        }, times: 1);
        Assert.True(_ada.LogIn().IsStarted);
    }

    [Fact]
    public void A_packed_reply_is_read_only_up_to_a_size()
    {
        _line.Spoil("download/u_info", _ => Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent(Bomb("{}"u8.ToArray())) { Headers = { ContentEncoding = { "gzip" } } } }));
        _ada.LogIn();
        // The event proves that the size limit stopped the reading, and not some other error.
        Assert.Contains(_ada.Events, text => text.Contains("unpacks to more"));
    }
}
