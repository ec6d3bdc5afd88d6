namespace VazuZududuv;

// Not built yet.
/// <summary>Shows what the support team has sent. Buildings are named, not shown, and nothing flies to the counters.</summary>
public class SupportDialog : SingletonWindowBehaviour
{
    [Field] Label _header = null!;
    [Field] Label _text = null!;
    [Field] ResourceRow _rewards = null!;
    [Field] Label _newObjects = null!;
    [Field] Button _getButton = null!;

    protected override void OnCreated() => _getButton.Init(Close, addDefaultSound: true);

    /// <param name="reward">The player has it already, but the counters don't show it yet.</param>
    /// <param name="newEntities">Buildings and decorations, with how many of each there are.</param>
    public static void Show(ItemsSet reward, IReadOnlyDictionary<Entity, int> newEntities, string? header, string? text)
    {
        Resource.Add(reward, "support_gift", IncomeSource.Reward, UpdateMode.View);
        if (Game.Gui != null)
            GetInstance<SupportDialog>().Open(reward, newEntities, header, text);
    }

    void Open(ItemsSet reward, IReadOnlyDictionary<Entity, int> newEntities, string? header, string? text)
    {
        _header.Text = Read(header, "gui/support/header");
        _text.Text = Read(text, "gui/support/compensation");
        _rewards.Show(reward);
        _newObjects.Text = string.Join(", ", newEntities.Select(static pair => $"{Strings.Number(pair.Value)} × {Strings.Name(pair.Key)}"));
        _newObjects.Object.Active = newEntities.Count > 0;
        Enqueue(WindowPriority.Low);
    }

    /// <summary>The support team sends a key, its own words or nothing.</summary>
    static string Read(string? sent, string usualKey) => string.IsNullOrEmpty(sent) ? Strings.Get(usualKey) : Strings.TryGet(sent, out var text) ? text : sent;

    protected override void OnOpen() => Motion.Pop(_rewards.Slots);
}
