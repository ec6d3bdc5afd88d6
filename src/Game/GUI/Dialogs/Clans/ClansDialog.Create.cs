/*
 * Collects what a new clan needs and founds it against payment. Refresh calls ShowForm for a
 * player without a clan, which resets each choice; the buttons then change the fields through
 * SetType, SetLevel and SetLanguage, which keep value and label together. OnCreateClanClick takes
 * a copy of the form, asks for the payment and sends both to the server, and OnFounded turns the
 * window to the new clan.
 */
namespace VazuZududuv;

// The form with which a clan is founded.
public partial class ClansDialog
{
    const string CreateCategory = "Create clan";

    [Field] SceneObject _createPage = null!;
    [Field] TextInput createClanName = null!;
    [Field] TextInput createClanDescription = null!;
    [Field] Label createClanTypeText = null!;
    [Field] Label createClanLevelText = null!;
    [Field] Label createClanLanguageText = null!;
    [Field] AvatarGui createClanAvatarGui = null!;
    [Field] Button createClanAvatarButton = null!;
    [Field] Button createClanPrevTypeButton = null!;
    [Field] Button createClanNextTypeButton = null!;
    [Field] Button createClanPrevLevelButton = null!;
    [Field] Button createClanNextLevelButton = null!;
    [Field] Button createClanLanguageButton = null!;
    [Field] Button createClanButton = null!;
    [Field] ResourceGui _price = null!;
    [Field] Label _joiningNote = null!;

    Server.ClanType createClanType;
    int createClanLevel;
    string createClanLanguage = "";

    static int LowestLevel => Game.BalanceManager.Settings.ClanStartLevel;

    void BindForm()
    {
        createClanTab.SetContent(_createPage);
        (createClanName.MaxLength, createClanDescription.MaxLength) = (Server.ClansService.LongestTitle, Server.ClansService.LongestDescription);
        createClanName.Changed += OnCreateClanNameChanged;
        createClanAvatarButton.Init(OnCreateClanAvatarClick, addDefaultSound: true);
        createClanPrevTypeButton.Init(OnCreateClanPrevTypeClick, addDefaultSound: true);
        // Both arrows share one handler, since it switches between two types and either direction
        // leads to the other one.
        createClanNextTypeButton.Init(OnCreateClanPrevTypeClick, addDefaultSound: true);
        createClanPrevLevelButton.Init(OnCreateClanPrevLevelClick, addDefaultSound: true);
        createClanNextLevelButton.Init(OnCreateClanNextLevelClick, addDefaultSound: true);
        createClanLanguageButton.Init(OnCreateClanLanguageClick, addDefaultSound: true);
        createClanButton.Init(OnCreateClanClick, addDefaultSound: true);
    }

    void ShowForm()
    {
        createClanName.Text = createClanDescription.Text = "";
        createClanAvatarGui.Init(Game.Settings.Avatars.DefaultClanAvatar, Game.Settings.Avatars.DefaultClanFrame);
        _price.Init(Game.Settings.Resources.Hard, Game.BalanceManager.Settings.ClanCreateHard, ResourceGui.Style.Need);
        _joiningNote.Key = SharedServerConsent.Address == null ? "gui/clans/create/nobody_can_join" : "gui/clans/create/joining_is_free";
        SetType(Server.ClanType.Free);
        SetLevel(LowestLevel);
        SetLanguage(Texts.Language);
        // Without a pool, OnFrameEnd stops marking messages as read and OnChatsubmit sends
        // nothing.
        chatPool = null;
        tabs.SelectTab(createClanTab, fast: true);
        // Called directly, so that the button is right for the emptied name whether or not setting
        // the text raises Changed.
        UpdateCreateClanButton();
    }

    void SetType(Server.ClanType type) => createClanTypeText.Text = ClanTexts.Type(createClanType = type);

    /// <summary>
    /// Keeps the level between the lowest and the player's own, so the arrows needn't check. With a
    /// lowest level of 5 and a player at 12, 13 becomes 12 and 4 becomes 5. The lower bound is
    /// applied last and wins: a player at 3 gets 5.
    /// </summary>
    void SetLevel(int level) =>
        createClanLevelText.Text = Strings.Number(createClanLevel = Math.Max(Math.Min(level, Game.PlayerProfile.GetPlayerLevel()), LowestLevel));

    void SetLanguage(string code) => createClanLanguageText.Text = ClanTexts.Language(createClanLanguage = code);

    /// <summary>
    /// A name of spaces counts as empty, because the title is trimmed before it is sent.
    /// </summary>
    void UpdateCreateClanButton() => createClanButton.Interactable = !string.IsNullOrWhiteSpace(createClanName.Text);

    void OnCreateClanNameChanged(string name) => UpdateCreateClanButton();

    /// <summary>
    /// The dialog gets the picture itself, and OnCreateClanClick later reads the current avatar and
    /// frame from it.
    /// </summary>
    void OnCreateClanAvatarClick() => GetInstance<ClanAvatarDialog>().Open(createClanAvatarGui);

    void OnCreateClanPrevTypeClick() => SetType(createClanType == Server.ClanType.Confirm ? Server.ClanType.Free : Server.ClanType.Confirm);

    void OnCreateClanPrevLevelClick() => SetLevel(createClanLevel - 1);

    void OnCreateClanNextLevelClick() => SetLevel(createClanLevel + 1);

    void OnCreateClanLanguageClick() => GetInstance<LanguageDialog>().Open(SetLanguage);

    void OnCreateClanClick()
    {
        // Both parts of the emblem must be found as entities before the player is asked to pay;
        // otherwise the click does nothing.
        if (!Game.Settings.TryGet((Settings)createClanAvatarGui.CurrentAvatar, out Entity symbol) || !Game.Settings.TryGet((Settings)createClanAvatarGui.CurrentFrame, out Entity flag))
            return;
        // Copied before the payment is asked for, because ShowForm may reset the fields while the
        // question is open. The clan is founded with what the form held at the click.
        var (title, description, level, language, type) = (createClanName.Text.Trim(), createClanDescription.Text, createClanLevel, createClanLanguage, createClanType);
        var (hard, price) = (Game.Settings.Resources.Hard, Game.BalanceManager.Settings.ClanCreateHard);

        // Another clan may let the player in while he is asked about the crystals.
        CheckedPayment.Pay(CreateCategory, hard, price, static () => !IsMember, () =>
        {
            Analytics.LogResourceExchange("clan_create", "clan_create", 1, "hard", price);
            // The price travels with the request as a deal, and OnFounded runs only when the
            // server has agreed.
            ServerWait.For((done, failed) => Clans.CreateClan(title, description, level, symbol, flag, language, type, done, failed, Deal.Price(hard, price, CreateCategory)), OnFounded);
        });
    }

    /// <summary>
    /// The last search doesn't know the new clan, so it is forgotten even if the window has gone;
    /// only the refresh needs the window.
    /// </summary>
    void OnFounded()
    {
        Forget();
        if (this.Exists())
            Refresh();
    }
}
