/*
 * Builds cases of the consent, message, error and other system dialogs. Three of them pass null
 * for the state and wait for GDPRDialog, which the player does nothing to open. The rest start
 * from States.NewPlayer and call the code that brings their dialog up.
 */
namespace TestScenes;

static class SystemGallery
{
    public static GalleryCase Consent => GalleryCase.Of<GDPRDialog>(null, player => player.WaitFor<GDPRDialog>());

    /// <summary>
    /// The wait for the consent dialog is over before InLongFolder is entered, while the click is
    /// handed over uncalled for it to make.
    /// </summary>
    public static GalleryCase Privacy => GalleryCase.Of<MessageDialog>(null, player => SettingsGallery.InLongFolder(player, player.WaitFor<GDPRDialog>().OnPrivacyClick));

    public static GalleryCase Terms => GalleryCase.Of<MessageDialog>(null, player => player.WaitFor<GDPRDialog>().OnTermsClick());

    public static GalleryCase Error => GalleryCase.Of<MessageDialog>(States.NewPlayer, () => Game.ShowErrorMessage(Strings.Errors.Error, "errors/older_save", reload: false));

    public static GalleryCase Question => GalleryCase.Of<MessageDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<MessageDialog>().OpenConfirm(
            "errors/save_unreadable", null, null, WindowPriority.OnTop, TextAlignment.Left, "errors/error", "errors/try_again", "errors/exception_reset"));

    /// <summary>
    /// The message, a blank line and forty copies of one frame make a text of 42 lines, without
    /// anything being thrown.
    /// </summary>
    public static GalleryCase Exception => GalleryCase.Of<ExceptionDialog>(States.NewPlayer, () =>
        Game.ShowExceptionWindow("InvalidOperationException: The kettle is empty.\n" + string.Concat(Enumerable.Repeat("\n   at VazuZududuv.World.Update()", 40))));

    public static GalleryCase NoInternet => GalleryCase.Of<NoInternetDialog>(States.NewPlayer, () => Game.ShowNoInternetWindow(static () => { }));

    public static GalleryCase Maintenance => GalleryCase.Of<MaintenanceDialog>(States.NewPlayer, Game.NeedMaintenance);

    public static GalleryCase Update => GalleryCase.Of<UpdateDialog>(States.NewPlayer, Loading.OnNeedUpdate);

    public static GalleryCase ServerSync => GalleryCase.Of<ServerSyncDialog>(States.NewPlayer, Loading.OnNeedSync);
}
