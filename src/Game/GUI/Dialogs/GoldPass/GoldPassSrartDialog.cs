namespace VazuZududuv;

/// <summary>Tells that a season has begun, and shows its keepsake.</summary>
public class GoldPassSrartDialog : WindowBehaviour
{
    [Field] Label _caption = null!;
    [Field] EntityImage _keepsake = null!;
    [Field] Button goButton = null!;
    [Field] SoundSettings _sound;

    /// <summary>A season is called after its table of rewards.</summary>
    public static string SeasonName =>
        Strings.Get(Game.GoldPass.Period?.Reward is { } name ? "gui/goldpass/season/" + name.ToLowerInvariant() : "gui/goldpass/this_season");

    protected override void OnCreated() => goButton.Init(OnGoClick, addDefaultSound: true);

    public void Open()
    {
        _caption.Text = SeasonName;
        _keepsake.Init(Game.GoldPass.Period?.Decor?.Keys.FirstOrDefault() ?? "");
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen() => _sound.Play();

    void OnGoClick()
    {
        Close();
        GoldPassDialog.Open(showLastChance: true);
    }
}
