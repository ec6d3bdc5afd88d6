/*
 * Sets up the settings window and what can be reached from it: accounts, messages, privacy
 * questions, reminders, rating and language. Dialog fetches a window, which most cases open
 * directly. InLongFolder and AtSharedServer change something global around the opening and put it
 * back, so the window must read it while it opens.
 */
namespace TestScenes;

static class SettingsGallery
{
    public static GalleryCase Options => GalleryCase.Of<SettingsDialog>(States.NewPlayer, () => Game.FieldView!.Gui!.OnSettingsClick());

    /// <summary>
    /// Offers two saved games to choose from: an entry with default progress under this game's own
    /// support id, and another with made-up progress.
    /// </summary>
    public static GalleryCase OtherSavedGame => GalleryCase.Of<SelectUserDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<SelectUserDialog>().Open([new(default, Game.Server.SupportID), new(new(12, 1240, Time.UtcNow, "teaspoon"), "1234-5678-9012")]));

    public static GalleryCase Account => GalleryCase.Of<ManageAccountDialog>(States.NewPlayer, () => Dialog<ManageAccountDialog>().Open());

    public static GalleryCase Code => GalleryCase.Of<AccountCodeDialog>(States.NewPlayer, player =>
    {
        Dialog<AccountCodeDialog>().Open();
        player.Answer(player.WaitFor<AccountCodeDialog>(), "_newButton");
    });

    public static GalleryCase NewGame => GalleryCase.Of<MessageDialog>(States.Online, ManageAccountDialog.OnNewGameButton);

    /// <summary>
    /// The text names the data folder, so it is opened with a long path to see that the message
    /// still fits.
    /// </summary>
    public static GalleryCase Help => GalleryCase.Of<MessageDialog>(States.Online, player => InLongFolder(player, SettingsDialog.Support));

    public static GalleryCase Deletion => GalleryCase.Of<MessageDialog>(States.NewPlayer, player => InLongFolder(player, Accounts.ExplainDeletion));

    public static GalleryCase SharedPrivacy => GalleryCase.Of<MessageDialog>(States.NewPlayer, () => Pages.Open("", "privacy_shared"));

    /// <summary>
    /// The dialog speaks of a shared server, so it needs the gateway that AtSharedServer sets for
    /// the time of the call.
    /// </summary>
    public static GalleryCase SharedServer => GalleryCase.Of<DataPermitionDialog>(States.NewPlayer, () => AtSharedServer(() => Dialog<DataPermitionDialog>().Open(null)));

    public static GalleryCase SharedConsent => GalleryCase.Of<GDPRDialog>(States.NewPlayer, () => AtSharedServer(() => Dialog<GDPRDialog>().Open(null)));

    public static GalleryCase Untrusted => GalleryCase.Of<MessageDialog>(States.NewPlayer, () => Game.TellPlayer("errors/server_untrusted"));

    public static GalleryCase SaveRefused => GalleryCase.Of<MessageDialog>(States.NewPlayer, () => Game.TellPlayer("errors/server_save_refused"));

    public static GalleryCase Reminders => GalleryCase.Of<NotificationsDialog>(States.NewPlayer, () => Dialog<NotificationsDialog>().Open());

    public static GalleryCase About => GalleryCase.Of<AboutGameWindow>(States.NewPlayer, player =>
    {
        // Reuses the action of the Options case to open the settings, so a change there also
        // reaches this case and Language.
        Options.Open(player);
        player.Answer(player.WaitFor<SettingsDialog>(), "_aboutGameButton");
    });

    public static GalleryCase Rating => GalleryCase.Of<RateUsDialog>(States.NewPlayer, () => Dialog<RateUsDialog>().Open());

    public static GalleryCase Feedback => GalleryCase.Of<RateUsFeedbackDialog>(States.NewPlayer, () => Dialog<RateUsFeedbackDialog>().Open());

    public static GalleryCase Language => GalleryCase.Of<LanguageDialog>(States.NewPlayer, player =>
    {
        Options.Open(player);
        player.Answer(player.WaitFor<SettingsDialog>(), "changeLanguageButton");
    });

    static T Dialog<T>() where T : WindowBehaviour => SingletonWindowBehaviour.GetInstance<T>();

    /// <summary>Opens a message that names the data folder, with a path at least as long as a player's.</summary>
    public static void InLongFolder(GamePlayer player, Action open)
    {
        // The long path has to be in force before the message is made, since its text names the
        // folder.
        DataFolder.Open(Path.Combine(player.DataPath, "Somebody Longname", "AppData", "KovaneIsland"));
        open();
        // Waits until the message stands before the player's real folder is put back; restoring it
        // sooner could put the short path in the text.
        player.WaitFor<MessageDialog>();
        DataFolder.Open(player.DataPath);
    }

    static void AtSharedServer(Action open)
    {
        // Assigns the same gateway to the static property and to the local, which disposes of it
        // when the method ends.
        using var gateway = Valdrix.ServerBase.Gateway = new Valdrix.Gateway(new Uri("https://islands.example.org:5718")) { IsShared = true };
        open();
        // Cleared before the gateway is disposed of, so that later cases find none. Whatever
        // `open` shows must therefore have read it before returning.
        Valdrix.ServerBase.Gateway = null;
    }
}
