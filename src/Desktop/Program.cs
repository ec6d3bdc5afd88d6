using System.Globalization;
using Engine;
using VazuZududuv;

const string Title = "Kovane Island";

Texts.SystemLanguage = CultureInfo.CurrentUICulture.Name;
if (ContentFolder.IsMissing)
{
    // The texts are part of what is missing.
    Engine.Window.ShowMessage(Title, CultureInfo.CurrentUICulture.TwoLetterISOLanguageName == "de"
        ? "Neben dem Programm fehlt der Ordner „content“. Bitte entpacke das Spiel noch einmal vollständig."
        : "The folder “content” is missing beside the program. Please unpack the whole game again.");
    return 1;
}
if (!DataFolder.TryClaim(DataFolder.DefaultPath("KovaneIsland")))
{
    Texts.Open();
    Engine.Window.ShowMessage(Title, Texts.Get("errors/already_running"));
    return 1;
}

LaunchLink.Read(args);
Precompiler.FollowLastStart(DataFolder.Path);

LocalServer.OwnServer? server = null;
Engine.Window.Run(Title, "gui/app_icon", Color.FromBytes(0x2f, 0xa7, 0xd3, 255), () =>
{
    DataFolder.Open(DataFolder.Path);
    LogFile.Open("log.txt");
    Audio.OpenDevice();
    Reminders.UseDesktop();
    Game.Launch();
#if DEVELOPMENT
    BuildSettings.IsDevelopmentProgram = true;
#endif
    server = ServerChoice.Connect(args);
});
ServiceLog.Stop();
server?.Dispose();
Audio.CloseDevice();
return 0;
