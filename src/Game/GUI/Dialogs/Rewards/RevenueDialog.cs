using System.Globalization;

namespace VazuZududuv;

// Not built yet.
/// <summary>Shows a reward and gives it to the player.</summary>
public class RevenueDialog : WindowBehaviour
{
    [Field] Label text = null!;
    [Field] SceneObject _container = null!;
    [Field] SceneObject _slotTemplate = null!;
    [Field] Button _getButton = null!;

    protected override void OnCreated() => _getButton.Init(Close, addDefaultSound: true);

    /// <param name="addReward">The player doesn't have it yet.</param>
    public void Open(ItemsSet reward, string text, Analytics.Source reason, IncomeSource incomeSource, bool addReward, WindowPriority priority)
    {
        if (addReward)
            Resource.Add(reward, reason, incomeSource);
        this.text.Text = text;
        foreach (var (_, resource) in reward)
        {
            var slot = SceneObject.Copy(_slotTemplate, _container);
            slot.GetInChildren<Label>(includeInactive: true)!.Text = resource.Count.ToString(CultureInfo.InvariantCulture);
            if (Game.Settings.TryGet(resource.Guid, out GuiImageLazyLoad picture))
                slot.FindChild("icon")!.Get<Image>()!.Sprite = picture.Sprite;
        }
        Enqueue(priority);
    }
}
