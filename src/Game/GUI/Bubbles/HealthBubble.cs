namespace VazuZududuv;

/// <summary>A bar over an obstacle that gives way to the wheel: how far the player has got with it.</summary>
public class HealthBubble : OwnedBubble<HealthBubble>, IFieldGuiScaler
{
    [Field] Image _greenBar = null!;
    [Field] ScalingGUI _scalingGui = null!;

    public void Show(Entity entity)
    {
        FadeIn(entity);
        UpdatePosition();
        _scalingGui.SetTarget(new TargetTransform(Object));
        UpdateBar();
    }

    public static void TakeOff(Entity entity)
    {
        if (!entity.Match(out HealthBubble bubble))
            return;
        bubble.Hide();
        entity.Remove<HealthBubble>();
    }

    public void UpdateBar()
    {
        if (Entity.Match(out RemoveByRoulette roulette, out Index progress)
            && Game.BalanceManager.RouletteBalance.GetDescription(roulette.BalanceName) is { } description)
            _greenBar.FillAmount = (float)progress.Value / description.RemoveCost;
    }

    public void UpdateScale(float scale) { }
}
