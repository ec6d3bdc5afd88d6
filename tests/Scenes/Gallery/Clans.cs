/*
 * Shows the clan windows to a player without a clan, to the host of one and to a guest in one. The
 * state decides which of these the player is. From there OpenClans leads in, on a named tab where
 * one is given, and Answer presses the button that opens the dialog wanted.
 */
namespace TestScenes;

static class ClansGallery
{
    public static GalleryCase Create => GalleryCase.Of<ClansDialog>(States.ReadyForClans, player => player.Write(player.OpenClans(), "createClanName", "Second Helpings"));

    public static GalleryCase Emblems => GalleryCase.Of<ClanAvatarDialog>(States.ReadyForClans, player => player.Answer(player.OpenClans(), "createClanAvatarButton"));

    public static GalleryCase Flags => GalleryCase.Of<ClanAvatarDialog>(States.ReadyForClans, player =>
    {
        player.Answer(player.OpenClans(), "createClanAvatarButton");
        // The frame button belongs to the dialog that the first press opens, so that dialog must
        // be there first.
        player.Answer(player.WaitFor<ClanAvatarDialog>(), "frameButton");
    });

    public static GalleryCase NoneFound => GalleryCase.Of<ClansDialog>(States.ReadyForClans, player => player.OpenClans("Search"));

    /// <summary>
    /// The empty state only lends its name, so that no other case is given the game whose server is
    /// stopped here.
    /// </summary>
    public static GalleryCase SearchFailed => GalleryCase.Of<ClansDialog>(States.ReadyForClans + new State("no line", static () => { }), player =>
    {
        // The server stops before the clans are asked for, so that the request fails. The message
        // about it may take a while, hence the long limit, and it must be answered before the
        // search is opened.
        player.Server!.Stop();
        player.Answer(Game.FieldView!.Gui, "_clansButton");
        player.Answer(player.WaitFor<MessageDialog>(atMost: 60), "yes");
        player.OpenClans("Search");
    }) with
    { IsStaged = true };

    public static GalleryCase Search => GalleryCase.Of<ClansDialog>(States.ClansToJoin, player => player.OpenClans("Search"));

    public static GalleryCase Chat => GalleryCase.Of<ClansDialog>(States.HostOfAClan, player => player.OpenClans());

    public static GalleryCase Scripts => GalleryCase.Of<ClansDialog>(States.GuestInAClan, player =>
    {
        var window = player.OpenClans();
        // One line tries umlauts, Cyrillic, a Chinese character and emoji, among them a hand with
        // a skin tone, which takes more than one code point. The colour tag is to appear as plain
        // text.
        player.Others["Wrenna"].Say("Grüße! Привет всем! <#ff0000>Not red</color> 茶 🦑 😀😃😄😁😂🙂😊😉😍😎😛🙁😢😭😮😠🤔😴❤️👍🏽👋⭐🎉☕🧱");
        player.Others["Barnaby"].Say("> It might hold.\nIt has not held.");
        // Waits for the later of the two messages, with its quote and line break, so that the chat
        // is filled before the player writes.
        player.WaitForChat("> It might hold.\nIt has not held.");
        player.Write(window, "chatInputText", "Чай готов ☕");
        // Opened last, so that the list lies over a finished chat.
        player.Tap(window.Object.GetInChildren<Dropdown>()!);
    }) with
    { Intended = ["_row"] };

    public static GalleryCase Members => GalleryCase.Of<ClansDialog>(States.HostOfAClan, player => player.OpenClans("Members"));

    /// <summary>
    /// HandOver goes the same way with another member and one press more.
    /// </summary>
    public static GalleryCase Member => GalleryCase.Of<ClanMemberInfoDialog>(States.HostOfAClan, player => player.OpenMember("Barnaby"));

    public static GalleryCase HandOver => GalleryCase.Of<ClanMessageDialog>(States.HostOfAClan, player => player.Answer(player.OpenMember("Wrenna"), "upButton"));

    public static GalleryCase About => GalleryCase.Of<ClanInfoDialog>(States.HostOfAClan, player => player.Answer(player.OpenClans(), "clanButton"));

    public static GalleryCase AtTheDoor => GalleryCase.Of<ClanRequestsDialog>(States.HostOfAClan, player => player.Answer(player.OpenClans("Members"), "clanRequests"));

    public static GalleryCase Request => GalleryCase.Of<ClanRequestDialog>(States.HostOfAClan, player => player.Answer(player.OpenClans(), "chatRequestButton"));

    public static GalleryCase Answers => GalleryCase.Of<ClanResponceDialog>(States.GuestInAClan, States.BeHelped) with { Seconds = 1.5 };

    public static GalleryCase Visit => GalleryCase.Of<VisitPanel>(States.GuestInAClan, player => player.VisitMember("Wrenna"));
}
