using Engine;
using Newtonsoft.Json.Linq;

namespace Valdrix;

// The first request of every start. Its reply says how to go on: with the packages, a choice of player, or another login.
public abstract partial class ServerBase
{
    /// <summary>Seconds between two logins at least.</summary>
    const float AuthPeriod = 2;

    /// <summary>How often one start logs in again at the server's wish.</summary>
    const int MaxLoginFailures = 3;

    /// <summary>The device's counter at the last login.</summary>
    long? lastAuthCall;

    int _loginFailures;

    /// <summary>The server has accepted the login of this start.</summary>
    bool _isLoggedIn;

    /// <summary>The saved player to log in as when the server offers several. It outlasts a reload.</summary>
    public static string? SelectUser { get; set; }

    /// <summary>Tells the server what other players are to see of this one.</summary>
    public void UpdateUserInfo(string avatarKey, string name)
    {
        if (!IsStarted || IsNeedSync)
            return;
        var info = new JObject { ["name"] = name, ["avatar_key"] = avatarKey, ["lang"] = Texts.Language };
        AddRequest(new ServerRequest(new Action("upload", "u_info"), new Data(new JObject { ["data"] = info })));
    }

    void Auth(string? supportId, bool force)
    {
        var action = supportId != null ? "select-user" : Id.Length > 0 ? "auth" : "sign-up";
        if (lastAuthCall is { } last)
            _updateDelay += Math.Max(AuthPeriod - Math.Max(Time.TickCount - last, 0) / 1000f, 0);
        lastAuthCall = Time.TickCount;
        var run = _run;
        AddRequest(new ServerRequest(new Action(force ? "force-" + action : action), new Data(DescribeLogin(supportId)), OnAuthSuccess, (request, response) =>
        {
            if (run == _run)
                OnAuthFailed(request, response, force);
        }));
    }

    /// <summary>The server has no use for what would tell this machine from others, so those members stay empty.</summary>
    JObject DescribeLogin(string? supportId)
    {
        var login = new JObject { ["base_id"] = _softId, ["hw_id"] = _hardId };
        if (ReadPrevBaseIDs() is { } ids)
            login["prev_base_ids"] = new JArray(ids);
        (login["dev_name"], login["dev_model"]) = ("", "");
        login["pub_key_hash"] = Sha256.ComputeHash(GetPublicKey());
        login["params"] = JObject.FromObject(new
        {
            display = "",
            devos = "",
            dev_chr = "",
            sys_chr = "",
            imei = "",
            tz = "",
            applocale = Settings.Language,
            syslocale = "",
            push = 20,
            appmusic = (int)MathF.Round(Settings.MusicVolume * 10),
            appsound = (int)MathF.Round(Settings.SoundVolume * 10),
            devsound = 10,
        });
        login["accounts"] = Socials.Describe();
        if (supportId != null)
            login["select_support_id"] = supportId;
        return login;
    }

    string GetPublicKey() => Convert.ToBase64String(_controller.GetPublicKey());

    void OnAuthSuccess(WebRequest request, ServerResponse response)
    {
        var (actions, before) = (response.Actions ?? [], (Id, Token));
        if (actions.Contains("save-token"))
            Token = AsId(ReadToken(request.SetCookie)) ?? Token;
        if (actions.Contains("save-auth_id"))
            Id = AsId(response.AuthId) ?? "";
        if ((Id, Token) != before)
            Guard(OnAuthChanged);

        if (actions.Contains("run"))
        {
            (_start, _isLoggedIn) = (default, true);
            AddPrevBaseID(_softId);
            ClaimStore();
            Guard(OnLoggedIn);
            RequestIndex();
        }
        else if (actions.Contains("select-user") && SelectUser is { } chosen)
        {
            (SelectUser, _start) = (null, (chosen, false));
            Auth(chosen, force: false);
        }
        else if (actions.Contains("select-user"))
        {
            Guard(() => OnSelectUser(response.Data));
        }
        else if (actions.Contains("auth") && ++_loginFailures <= MaxLoginFailures)
        {
            Auth(null, force: false);
        }
    }

    static string? ReadToken(string cookies) =>
        cookies.Split(';', StringSplitOptions.TrimEntries).FirstOrDefault(part => part.StartsWith(TokenCookie, StringComparison.Ordinal) && part.Contains('='))?.Split('=', 2)[1].Trim();

    void OnAuthFailed(WebRequest request, ServerResponse response, bool force)
    {
        var code = response.Code;
        if (code is STATUS_EMPTY_TOKEN or STATUS_UNKNOWN_TOKEN or STATUS_BAD_BASE_ID or STATUS_COOKIE_VERIFICATION_ERROR)
            (Id, Token) = ("", "");
        if (code is STATUS_UNKNOWN_TOKEN)
            DeletePackages();
        if (code is STATUS_UNKNOWN_TOKEN or STATUS_BAD_BASE_ID or STATUS_COOKIE_VERIFICATION_ERROR)
            ResetAuthData();
        RequestFailedLog(request, nameof(OnAuthFailed));
        if (code is STATUS_EMPTY_TOKEN or STATUS_UNKNOWN_TOKEN && ++_loginFailures <= MaxLoginFailures)
            Auth(null, force);
        else
            OnStartFailed(request, response);
    }

    /// <summary>A start that the line has broken is made again after a while. One that the server has refused is not.</summary>
    void OnStartFailed(WebRequest request, ServerResponse response)
    {
        OnServerError(response.Code, response.Message, request);

        // A request that was damaged on the way no longer fits its token.
        if (response.Code is 0 or StatusBadToken or >= 500 and < 600)
            _restartDelay = RestartPeriod;
        if (response.Code == 0)
            Guard(() => OnUnreachable(request.IsUntrusted));
    }

    /// <summary>What the client tells about itself at a login.</summary>
    protected record struct SettingsClass()
    {
        public string Version = "0.0.0";
        public string Language = "en";
        public float MusicVolume = 1;
        public float SoundVolume = 1;
    }

    /// <summary>The accounts that the player has linked: those that have an id.</summary>
    protected record struct SocialsClass(FacebookClass Facebook, AppleClass Apple, GoogleClass Google)
    {
        public readonly JArray Describe()
        {
            var accounts = new JArray();
            if (Facebook.Id != null)
                accounts.Add(new JObject { ["fb_id"] = Facebook.Id, ["fb_token"] = Facebook.Token, ["name"] = Facebook.Name });
            if (Apple.Id != null)
                accounts.Add(new JObject { ["apple_id"] = Apple.Id, ["name"] = Apple.Name });
            if (Google.Id != null)
                accounts.Add(new JObject { ["gpgs_id"] = Google.Id });
            return accounts;
        }
    }

    protected readonly record struct FacebookClass(string? Id, string? Token, string? Name);

    protected readonly record struct AppleClass(string? Id, string? Token, string? Name);

    protected readonly record struct GoogleClass(string? Id);
}
