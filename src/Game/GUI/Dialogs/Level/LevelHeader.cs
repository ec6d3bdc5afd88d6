namespace VazuZududuv;

/// <summary>The large star with a level on it, and the bar of that level's experience.</summary>
public class LevelHeader : Behaviour, IGuiBehaviour
{
    const float Seconds = 0.35f;

    [Field] SceneObject startImageTransform = null!;
    [Field] Label levelNumberText = null!;
    [Field] Image expProgressBar = null!;
    [Field] Label expAmountText = null!;

    /// <summary>The experience that the player had at a level: what is held now, and what the levels since have taken.</summary>
    public static int ExperienceAt(int level)
    {
        var experience = Resource.GetValue(Game.Settings.Resources.Experience);
        for (; level < Game.PlayerProfile.GetPlayerLevel(); level++)
            experience += Game.BalanceManager.Profile.GetXpForLevelUp(level);
        return experience;
    }

    public void Show(int level, int experience, int threshold)
    {
        levelNumberText.Text = Strings.Number(level);
        expAmountText.Text = $"{experience}/{threshold}";
        expProgressBar.FillAmount = Math.Min((float)experience / threshold, 1);

        // At the last level there is nothing to fill it for.
        expProgressBar.Object.Parent!.Active = level < Game.BalanceManager.Profile.GetMaxLevel();
    }

    /// <summary>The bar fills from nothing.</summary>
    public Tween Fill(int level, int experience, int threshold)
    {
        Show(level, experience, threshold);
        var share = expProgressBar.FillAmount;
        expProgressBar.FillAmount = 0;
        return expProgressBar.FillTo(share, Seconds).Ease(EaseKind.QuadIn);
    }

    /// <summary>The old level's bar runs out, and the star takes the new number.</summary>
    public void Rise(int level, int experience) => expProgressBar.FillTo(0, Seconds).Ease(EaseKind.QuadIn).WhenDone(() =>
    {
        Fill(level, experience, Game.BalanceManager.Profile.GetXpForLevelUp(level));
        Shake();
    });

    public void Shake() => startImageTransform.Shake(swing => startImageTransform.LocalAngle = swing.X, strength: 25, shakes: 4, Seconds);
}
