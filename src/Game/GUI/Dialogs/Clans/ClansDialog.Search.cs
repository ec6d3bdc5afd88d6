/*
 * Searches for clans by name and language and lists the result. The result and its time are
 * static, so a window that opens later can show them without asking again. Refresh calls
 * ShowSearch, which uses a fresh result or starts a search; the buttons search through ServerWait.
 * Either way the answer passes through SetClansCache before ShowResult binds the list.
 */
namespace VazuZududuv;

// The search for a clan. Its last result outlives the window for some minutes.
public partial class ClansDialog
{
    const double CacheSeconds = 180;

    enum SearchState { Waiting, Found, Failed }

    static List<Server.Clan> clansCache = [];
    static double _searchedAt;

    [Field] SceneObject _searchPage = null!;
    [Field] Button searchLanguageButton = null!;
    [Field] Label _searchLanguageText = null!;
    [Field] Button searchButton = null!;
    [Field] TextInput searchNameText = null!;
    [Field] OptimizedScroll searchContainer = null!;
    [Field] ClansDialogSearchItem clansDialogSearchItem = null!;
    [Field] SceneObject _searching = null!;
    [Field] SceneObject _nothingFound = null!;
    [Field] SceneObject _searchFailed = null!;
    [Field] Button _searchAgainButton = null!;

    /// <summary>Null finds the clans of all languages.</summary>
    string? searchLanguage;

    /// <summary>
    /// The empty list alone makes ShowSearch ask again, even in the first minutes after the start,
    /// when a time of 0 would still count as fresh.
    /// </summary>
    public static void Forget() => (clansCache, _searchedAt) = ([], 0);

    /// <summary>Those with room come first, and of them those that ask for the least.</summary>
    public static void SetClansCache(IEnumerable<Server.Clan> clans)
    {
        // False sorts before true, so full clans go last. A clan with room at level 8 stands
        // before a full one at level 3, and equal levels are ordered by name.
        clansCache = [.. clans.OrderBy(IsFull).ThenBy(static clan => clan.Level).ThenBy(static clan => clan.Tittle, StringComparer.CurrentCulture)];
        _searchedAt = Time.SinceStartup;
    }

    public static bool IsFull(Server.Clan clan) => clan.MembersCount >= Clans.MaximumClanMembers;

    void BindSearch()
    {
        _searchTab.SetContent(_searchPage);
        searchNameText.MaxLength = Server.ClansService.LongestTitle;
        searchNameText.Submitted += _ => OnSearchClick();
        searchLanguageButton.Init(OnSearchLanguageClick, addDefaultSound: true);
        searchButton.Init(OnSearchClick, addDefaultSound: true);
        _searchAgainButton.Init(OnSearchClick, addDefaultSound: true);
    }

    void ShowSearch()
    {
        // Sets the same language again for the sake of the label, because Refresh and ShowClan
        // change the field directly.
        SetSearchLanguage(searchLanguage);
        // A search that found nothing isn't reused: with an empty list the server is asked each
        // time.
        if (clansCache.Count > 0 && Time.SinceStartup - _searchedAt < CacheSeconds)
        {
            ShowResult(SearchState.Found);
            return;
        }
        ShowResult(SearchState.Waiting);
        // This search wasn't asked for by a click, so it runs without ServerWait and has no
        // callbacks to tell.
        Search(null, null);
    }

    /// <summary>
    /// The parameters fit ServerWait.For, which passes its own callbacks from OnSearchClick. They
    /// are called first, before the list is changed.
    /// </summary>
    void Search(Action? onSuccess, Action<Valdrix.ServerBase.Error>? onFailed) =>
        Clans.GetClans(searchNameText.Text.Trim(), searchLanguage, Server.ClanType.All, clans =>
        {
            onSuccess?.Invoke();
            SetClansCache(clans);
            ShowResult(SearchState.Found);
        }, error =>
        {
            onFailed?.Invoke(error);
            ShowResult(SearchState.Failed);
        });

    /// <summary>
    /// The answer may come after the window has gone. The result is in the cache by then, so only
    /// the drawing is skipped.
    /// </summary>
    void ShowResult(SearchState state)
    {
        if (!this.Exists())
            return;
        _searching.Active = state == SearchState.Waiting;
        _searchFailed.Active = state == SearchState.Failed;
        _nothingFound.Active = state == SearchState.Found && clansCache.Count == 0;
        // Motion is stopped before the list goes back to its start, or a scroll still under way
        // could carry the new result along.
        searchContainer.ScrollRect.StopMotion();
        searchContainer.ScrollRect.Content!.Gui!.AnchoredPosition = default;
        // While waiting or after a failure the list is bound to null, so old clans don't stand
        // beside the notice although the cache may still hold them.
        searchContainer.Init(this, state == SearchState.Found ? clansCache : null, clansDialogSearchItem);
    }

    void SetSearchLanguage(string? code) =>
        _searchLanguageText.Text = (searchLanguage = code) == null ? Strings.Get("gui/clans/search/any_language") : ClanTexts.Language(code);

    void OnSearchLanguageClick() => GetInstance<LanguageDialog>().Open(SetSearchLanguage);

    void OnSearchClick() => ServerWait.For(Search);
}
