using System.Globalization;
using Engine;
using VazuZududuv;

Texts.SystemLanguage = CultureInfo.CurrentUICulture.Name;
Engine.Window.Run("Kovane Island", "gui/app_icon", Color.FromBytes(0x2f, 0xa7, 0xd3, 255), static () =>
{
    DataFolder.Open(DataFolder.DefaultPath("KovaneIsland"));
    LogFile.Open("log.txt");
    Audio.OpenDevice();
    Game.Launch();
});
Audio.CloseDevice();
