namespace VazuZududuv;

/// <summary>The Teapot at the end of the track, in which spare points gather as energy.</summary>
public class GoldPassDialogBank : Behaviour, IGuiBehaviour
{
    [Field] GlareGui? glare;
    [Field] ProgressBar energyBar = null!;
    [Field] SceneObject lockTransform = null!;

    /// <summary>The points from which it fills.</summary>
    int maxValue;

    public void Init(int index, int currentValue, int maxValue)
    {
        this.maxValue = maxValue;
        glare?.Init(-index / 8f);
        Refresh(currentValue);
    }

    public void Refresh(int currentValue)
    {
        if (!Game.HomeWorld.Singleton.Match(out GoldPass pass))
            return;
        energyBar.SetValues(pass.GetBankEnergy(currentValue), Game.BalanceManager.GoldPass.BankMaxEnergy, softText: false, softBar: false);
        lockTransform.Active = !pass.IsGoldPass || currentValue < maxValue;
    }
}
