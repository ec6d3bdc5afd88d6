namespace VazuZududuv;

/// <summary>Shows what a merchant has paid, as cards to turn over. It gives nothing itself, so it may be closed at any moment.</summary>
public class MerchantRewardDialog : WindowBehaviour
{
    [Field] RewardContainer _rewardContainer = null!;
    [Field] Label _farewell = null!;

    Entity _merchant;
    ItemsSet _resources = [];

    public void Show(Entity merchantEntity, ItemsSet resources)
    {
        (_merchant, _resources) = (merchantEntity, resources);
        _farewell.Key = merchantEntity.Has<MerchantTiaTag>() ? "gui/merchant/tia_pays" : "gui/merchant/ship_pays";
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        Game.FieldView!.Gui!.Hide(includeResource: true);
        _rewardContainer.Initialize(_resources, Close);
        Game.Settings.Sounds.Gui.OpenRewardWindow.Play();
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        _merchant.Set(new Hide());
    }
}
