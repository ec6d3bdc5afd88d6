namespace VazuZududuv;

/// <summary>
/// Crystals for nothing, taken with the button or a tap anywhere. The player has them from the moment the dialog is asked
/// to open; the counter gets them when it closes, in whatever way.
/// </summary>
public abstract class CrystalGiftDialog : WindowBehaviour
{
    const float RaysDelay = 1;

    [Field] RewardRaysAnimation _rays = null!;
    [Field] Image _resourceImage = null!;
    [Field] Button _background = null!;
    [Field] Button _takeButton = null!;
    [Field] ResourceCountGui _resourceCount = null!;

    ResourceMeta _resource = null!;

    protected override void OnCreated()
    {
        _background.Init(OnBackgroundClick, addDefaultSound: true);
        _takeButton.Init(OnBackgroundClick, addDefaultSound: true);
    }

    protected void Give(int count, string reason, WindowPriority priority)
    {
        _resource = ResourcesSettings.CreateResourceMeta(Game.Settings.Resources.Hard, count);
        Resource.Add(_resource, reason, IncomeSource.Reward, UpdateMode.Model);
        Game.Save();
        Enqueue(priority);
    }

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        Game.Settings.Sounds.Gui.OpenRewardWindow.Play();
        _resourceCount.Initialize(_resource, needX: false);
        _rays.Show(RaysDelay);
    }

    public void OnBackgroundClick() => Close();

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        Game.Gui?.DropProfit.Fly(_resourceImage.Object.Position, _resource);
        Game.FieldView?.Gui?.UpdateBombButton();
    }
}
