/*
 * Shows the state of one asset handle: Init hands it in, Refresh reads it again on each frame, and
 * Release puts the default handle in its place. While the handle is unfinished and reports a
 * download size, ShowDownload fills the bar and texts; otherwise the general loading text is set.
 * Fading is left to whoever sets alpha.
 */
namespace VazuZududuv;

/// <summary>Covers the screen while another island is loading.</summary>
public sealed class GUILoading : Behaviour, IGuiBehaviour
{
    const long Mebibyte = 1 << 20;

    [Field] ProgressBar progressBar = null!;
    [Field] Label loadingText = null!;
    [Field] Label downloadingText = null!;
    [Field] Label versionText = null!;
    [Field] Label idText = null!;

    CanvasGroup canvas = null!;

    public AssetHandle<Living> Handle { get; private set; }

    public float alpha { get => canvas.Alpha; set => canvas.Alpha = value; }

    protected override void OnCreated() => canvas = Object.GetOrAdd<CanvasGroup>();

    protected override void OnEnabled()
    {
        (versionText.Text, idText.Text) = (Game.Settings.Build.GetVersionString(), Game.Server.SupportID);
        // Hidden on each enabling; only ShowDownload brings the bar up, once it has numbers for
        // it.
        progressBar.Object.Active = false;
        Refresh();
    }

    protected override void OnFrame() => Refresh();

    public void Init(AssetHandle<Living> handle)
    {
        Handle = handle;
        Refresh();
    }

    public void Release() => Handle = default;

    void Refresh()
    {
        // A total of 0 fails the pattern, so ShowDownload is not made to divide by it from here.
        if (Handle is { IsValid: true, IsDone: false, Download: (var downloaded, > 0 and var total) })
            ShowDownload(downloaded, total);
        else
            downloadingText.Text = Strings.Get("common/loading");
    }

    public void ShowDownload(long downloaded, long total)
    {
        var share = (float)downloaded / total;
        progressBar.Object.Active = true;
        progressBar.SetValues(share, 1, softText: false, softBar: false);
        loadingText.Text = $"{Strings.Windows.Loading.Progress} {AmountText.Percent(share)}";
        // Whole mebibytes, rounded down: 5,767,168 of 20,971,520 bytes gives 5 and 20, while the
        // share is 0.275.
        downloadingText.Text = Strings.Windows.Loading.DownloadProgress(Strings.Number((int)(downloaded / Mebibyte)), Strings.Number((int)(total / Mebibyte)));
    }
}
