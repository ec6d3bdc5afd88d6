namespace VazuZududuv;

/// <summary>Says how much hard currency the player has.</summary>
public class HardTooltip : ResourceTooltip
{
    [Field] Label value = null!;

    public override void RefreshValues() => value.Text = Strings.Number(Resource.GetValue(Game.Settings.Resources.Hard));
}
