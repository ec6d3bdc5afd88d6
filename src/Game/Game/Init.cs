using System.Globalization;
using System.Text;

namespace VazuZududuv;

/// <summary>The first scene: throws away what was downloaded for another build, starts the outside services, then goes on to the loading scene.</summary>
public class Init : Behaviour
{
    const string VersionFile = "version.txt";

    /// <summary>Holds the objects of outside services until those are started.</summary>
    [Field] SceneObject sdkTransform = null!;

    bool startLoading;

    protected override void OnEnabled()
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en");
        CheckVersion();
        Sound.SetSoundVolume(1);
        Sound.SetMusicVolume(1);
        StartServices();
        OnFrame();
    }

    protected override void OnFrame()
    {
        // A fault while loading has to be reported, too.
        if (startLoading || !CrashReports.IsInitialized)
            return;
        startLoading = true;
        Engine.Stage.Post(static () => Game.ShowScene(Game.LoadingScene));
    }

    void StartServices()
    {
        AttributionManager.Start();

        // Only objects without a parent outlive the scene.
        while (sdkTransform.Children is [.., var last])
            last.SetParent(null, keepWorldPlacement: true);
    }

    static void CheckVersion()
    {
        var version = Game.Build.GetVersionString();
        var known = DataFolder.Read(VersionFile) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
        if (known == version)
            return;
        DataFolder.DeleteFolder(Game.DownloadFolder);
        DataFolder.DeleteFolder("Server");
        DataFolder.Write(VersionFile, Encoding.UTF8.GetBytes(version));
    }
}
