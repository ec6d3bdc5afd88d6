namespace VazuZududuv;

/// <summary>The Teapot is poured. The player has its energy already; the counter gets it when the window closes.</summary>
public class GoldPassBankRewardDialog : WindowBehaviour
{
    [Field] Label energyText = null!;
    [Field] Button _takeButton = null!;
    [Field] SoundSettings _sound;

    int energy;

    protected override void OnCreated() => _takeButton.Init(Close, addDefaultSound: true);

    public void Open(int energy)
    {
        this.energy = energy;
        energyText.Text = Strings.Number(energy);
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        _sound.Play();
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        Game.Gui?.DropProfit.Fly(energyText.Object.Position, Game.Settings.Resources.Energy, energy);
    }
}
