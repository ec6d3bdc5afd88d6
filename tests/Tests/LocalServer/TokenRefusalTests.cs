/*
 * Checks that the server ties each request to a signed token and to the login that sends it. The
 * constructor logs both players in, catches one request of Ada's on the line and keeps it. Send
 * then repeats that request with whatever token, address or body a test gives it, while Sign makes
 * real tokens with either player's key. Reply codes tell the refusals apart, and _tally shows
 * whether the request got as far as its handler.
 */
using System.Buffers.Text;
using System.Text;
using Newtonsoft.Json.Linq;
using Valdrix;

namespace Tests;

/// <summary>The server believes nothing that a request says about its sender. Eve has a key and a login of her own, and hears Ada's line.</summary>
public sealed class TokenRefusalTests : ClientTest
{
    readonly OtherPlayer _eve;
    readonly Controller _adasKey, _evesKey;
    readonly BadLine.Transfer _heard;

    public TokenRefusalTests()
    {
        _ada.LogIn().Upload("""{"secret":1}""");
        _eve = new OtherPlayer("Eve", Frame).LogIn();
        (_adasKey, _evesKey) = (new Controller("others/Ada/device.key"), new Controller("others/Eve/device.key"));
        // The catch answers with a 400 in the server's place, so the tally is still 0 when the
        // tests begin. Mend has to follow, or later requests would be caught too.
        BadLine.Transfer? heard = null;
        _line.Spoil("add/", transfer =>
        {
            heard = transfer;
            return BadLine.Named("400")(transfer);
        });
        _ada.Ask("tally", "add", new { });
        _line.Mend();
        _heard = heard!;
        // The request is sent many times over, and its copies shouldn't all carry one request id.
        _heard.Headers.Remove("X-Request-Id");
    }

    Uri Address => _heard.Request.RequestUri!;

    /// <summary>
    /// The token covers path and query, without the host, and the hash of the body. A fresh Guid
    /// makes each token a new one even at the same time. A positive age lies in the past, a
    /// negative one in the future.
    /// </summary>
    string Sign(Controller key, string? address = null, byte[]? body = null, int age = 0) => key.GetJWT(
        $"{ServerBase.DateTimeToLong(_now) - age}", Guid.NewGuid().ToString("N"), new Uri(address ?? Address.AbsoluteUri).PathAndQuery, ServerBase.Sha256.ComputeHash(body ?? _heard.Body));

    /// <summary>Sends Ada's request with her login's cookie, and gives the reply's code.</summary>
    int Send(string token, string? address = null, byte[]? body = null)
    {
        // Adding would append a second value to the header, so the last token is taken off first.
        // No validation, because the forged ones needn't be well-formed.
        _heard.Headers.Remove("Authorization");
        _heard.Headers.TryAddWithoutValidation("Authorization", "Bearer " + token);
        // The code is read from the reply's JSON, not from the HTTP status. Task.Run keeps the
        // awaits off the caller's synchronization context, which Result blocks.
        return (int)JObject.Parse(Task.Run(async () => await (await _heard.Send(body, address)).Content.ReadAsStringAsync()).Result)["code"]!;
    }

    static string Encode(string text) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(text));

    [Fact]
    public void A_token_holds_once_for_its_own_key_path_body_and_time()
    {
        var token = Sign(_adasKey);
        var (parts, eves) = (token.Split('.'), Sign(_evesKey).Split('.'));
        var claims = Encoding.UTF8.GetString(Base64Url.DecodeFromChars(parts[1]));
        // In turn: no token, too few and too many parts, no signature, Eve's signature, two other
        // algorithms in the header, a changed id under the old signature, claims of the wrong
        // types, and claims that are no object.
        string[] forged =
        [
            "", "a.b.c", "a.b.c.d.e", $"{parts[0]}.{parts[1]}.", $"{parts[0]}.{parts[1]}.{eves[2]}", $"{Encode("""{"alg":"none"}""")}.{parts[1]}.",
            $"{Encode("""{"alg":"HS256"}""")}.{parts[1]}.{parts[2]}", $"{parts[0]}.{Encode(claims.Replace("\"jti\":\"", "\"jti\":\"1"))}.{parts[2]}",
            $"{parts[0]}.{Encode("""{"key":7,"jti":{},"iat":[]}""")}.{parts[2]}", $"{parts[0]}.{Encode("[]")}.{parts[2]}",
        ];
        Assert.All(forged, text => Assert.Equal(401, Send(text)));
        // The token itself is genuine here, but was signed for another query, and below for
        // another body.
        Assert.Equal(401, Send(token, Address + "&more=1"));
        Assert.Equal(401, Send(token, body: "{}"u8.ToArray()));
        Assert.Equal((542, 542), (Send(Sign(_adasKey, age: 200)), Send(Sign(_adasKey, age: -200))));
        // Eve's token is sound, but it comes with the cookie of Ada's login, so the two don't
        // belong together.
        Assert.Equal(423, Send(Sign(_evesKey)));
        Assert.Equal(0, _tally);

        // The two refusals above didn't use the token up: it still works once, and its second use
        // gets the same 542 as one out of its time.
        Assert.Equal((200, 542, 1), (Send(token), Send(token), _tally));
        _server.Stop();
        _server.Start();
        // The restarted server needs the test's route again. Without it, an unchanged tally would
        // prove nothing about the token.
        _server.Server.Routes.Add("add", "tally", _ => ++_tally);
        Assert.Equal((542, 1), (Send(token), _tally));
    }

    /// <summary>One from a clock that is ahead outlasted thousands that came after it. They still counted as room that is free.</summary>
    [Fact]
    public void Used_tokens_are_forgotten_in_the_order_in_which_they_came()
    {
        // The first token is 100 ahead and the next two are 100 behind. If each went by its own
        // time, the later ones would go first and leave a hole behind the one that is ahead.
        foreach (var age in new[] { -100, 100, 100, 0 })
            Send(Sign(_evesKey, age: age));
        Pass(50);
        Send(Sign(_evesKey));
        // The row ids must have no gap. Rows 3, 4 and 5 give 5 - 3 + 1 = 3, the same as their
        // count; without row 4 it would be 2 against 3.
        Assert.Equal(_server.Number($"SELECT count(*) FROM used_tokens"), _server.Number($"SELECT max(rowid) - min(rowid) + 1 FROM used_tokens"));
        Pass(300);
        Send(Sign(_evesKey));
        Assert.Equal(1, _server.Number($"SELECT count(*) FROM used_tokens"));
    }

    [Fact]
    public void Nobody_reads_or_replaces_another_players_save()
    {
        var asEve = Address.AbsoluteUri.Replace(_ada.SupportID, _eve.SupportID);
        // Ada signs Eve's address with her own key, so the signature holds and the refusal must
        // come from the id in the address.
        Assert.Equal(451, Send(Sign(_adasKey, asEve), asEve));
        Assert.Equal(404, _eve.Ask("u_save/Save", "download", parameters: $"user_id={_ada.UserId}&public_id={_ada.PublicId}").Error.Code);
        Assert.Equal(451, _eve.Ask("u_save/Save", "download", parameters: $"support_id={_ada.SupportID}").Error.Code);
        Assert.Equal(400, _eve.Ask($"u_save/Save/{_ada.UserId}", "upload", new { save_data = new[] { "" }, compression = 1 }).Error.Code);

        // Now Eve's client itself claims Ada's account. It must get neither her save nor leave to
        // upload, and the one save in the database is still the one from the constructor.
        _eve.Account = _ada.SupportID;
        _eve.Begin(selectUser: _ada.SupportID, force: true);
        Wait(5);
        Assert.Equal((false, null), (_eve.CanUpload, _eve.Save));
        Assert.Equal(1, _server.Number($"SELECT count(*) FROM saves"));
    }

    [Fact]
    public void A_body_that_is_too_large_or_no_object_is_refused()
    {
        Assert.Equal(413, _ada.Ask("tally", "add", new string('x', 20_000)).Error.Code);
        Assert.Equal(413, _ada.Ask("u_save/Save", "upload", new { save_data = new[] { new string('x', 5 << 20) }, compression = 1 }).Error.Code);

        var profile = Address.AbsoluteUri.Replace("add/tally", "upload/u_info");
        // Duplicate keys, lone surrogates in a value and in a key, and 5000 open brackets are each
        // meant to be refused rather than repaired or to break the parser.
        string[] texts = ["", "[]", "{", """{"data":{},"data":{}}""", """{"data":{"name":"\ud800"}}""", """{"\ud800":1}""", new string('[', 5000)];
        // The byte 0xff occurs nowhere in UTF-8 and can't come from encoding a string, so this
        // body is put together from bytes.
        byte[][] bodies = [.. texts.Select(Encoding.UTF8.GetBytes), [.. "{\"data\":{\"name\":\""u8, 0xff, .. "\"}}"u8]];
        // Each body is signed as it is sent, so the 400 is about its content and not a 401 about
        // its token.
        Assert.All(bodies, body => Assert.Equal(400, Send(Sign(_adasKey, profile, body), profile, body)));
        Frame();
    }
}
