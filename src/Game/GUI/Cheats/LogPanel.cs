/*
 * Shows the tail of a text that is handed over whole, replacing whatever stood there.
 */
namespace VazuZududuv;

/// <summary>The end of the log, on the screen.</summary>
public sealed class LogPanel : PanelBehaviour
{
    const int MostLines = 16, LongestLine = 120;

    [Field] Button closeButton = null!;
    [Field] Label _text = null!;

    protected override void OnCreated() => closeButton.Init(OnCloseClick, addDefaultSound: true);

    /// <summary>
    /// Empty lines go first, so they take none of the 16 places.
    /// </summary>
    public void Log(string text) =>
        _text.Text = string.Join('\n', text.Split('\n', StringSplitOptions.RemoveEmptyEntries).TakeLast(MostLines).Select(static line => line[..Math.Min(line.Length, LongestLine)]));

    void OnCloseClick() => Hide();
}
