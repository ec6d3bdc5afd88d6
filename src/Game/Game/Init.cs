using System.Globalization;
using System.Text;

namespace VazuZududuv;

/// <summary>The first scene: throws away what was downloaded for another build, then goes on to the loading scene.</summary>
public class Init : Behaviour
{
    const string VersionFile = "version.txt";

    protected override void OnEnabled()
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en");
        CheckVersion();
        Sound.SetSoundVolume(1);
        Sound.SetMusicVolume(1);
        Engine.Stage.Post(static () => Game.ShowScene(Game.LoadingScene));
    }

    static void CheckVersion()
    {
        var version = Game.Build.GetVersionString();
        var known = DataFolder.Read(VersionFile) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
        if (known == version)
            return;
        DataFolder.DeleteFolder("Resources");
        DataFolder.DeleteFolder("Server");
        DataFolder.Write(VersionFile, Encoding.UTF8.GetBytes(version));
    }
}
