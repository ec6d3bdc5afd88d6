using System.Globalization;
using Engine;

Texts.SystemLanguage = CultureInfo.CurrentUICulture.Name;
Window.Run("Kovane Island", Color.FromBytes(0x2f, 0xa7, 0xd3, 255), DemoScene.Start);
