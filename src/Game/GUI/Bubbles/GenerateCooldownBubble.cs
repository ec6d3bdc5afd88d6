/*
 * Fills a bubble with an energy source's reward, remaining count and countdown, and closes it
 * after AutoCloseSeconds. Show writes the texts once, while OnUpdate moves the time and the bar.
 * Closing, by time or early, runs OnHide, which calls Release.
 */
namespace VazuZududuv;

/// <summary>Shows for a moment when a source of energy gives again, how much, and how many more times.</summary>
public class GenerateCooldownBubble : OwnedBubble<GenerateCooldownBubble>, IFieldGuiScaler
{
    [Field] Label _rewardAmount = null!;
    [Field] Label _generateAmount = null!;
    [Field] SceneObject _generateCountContainer = null!;
    [Field] Label _nameText = null!;
    [Field] Label _timerText = null!;
    [Field] Image _progress = null!;

    TimerHelper _remain;

    public void Show(Entity entity)
    {
        // Resets IsHiding, without which Hide would return at once for a bubble reused from the
        // pool.
        FadeIn(entity);
        HideAfter(AutoCloseSeconds);
        _remain = new TimerHelper(_timerText);
        if (entity.Match(out GenerateEnergyBalance generator, out Level level, out Index left))
        {
            if (GenerateResourceSystem.GetGeneration(generator, level) is not { } generation)
            {
                // Also drops the closing scheduled above, since Hide clears the disposables.
                Hide();
                return;
            }
            if (left != 0)
            {
                _rewardAmount.Text = $"+{generation.RevenueCount}";
                // With 2 left and a GenerateCount of 5 this reads "2/5".
                _generateAmount.Text = $"{left.Value}/{generation.GenerateCount}";
                _nameText.Text = Strings.Name(Game.Settings.Resources.Energy);
            }
            _generateCountContainer.Active = generation.GenerateCount > 0;
        }
        UpdatePosition();
        OnUpdate();
    }

    public void UpdateScale(float scale) { }

    protected override void OnUpdate()
    {
        // The bar is refilled only when the helper's Update returns true. Without a Timer, the
        // bubble closes only if a haste or timer bubble is present.
        if (!Entity.Match(out Timer timer))
        {
            if (Entity.Has<HasteBubble>() || Entity.Has<TimerBubble>())
                Hide();
        }
        else if (_remain.Update(timer.Remain))
            _progress.FillAmount = timer.Share;
    }

    protected override void OnHide() => Release();
}
