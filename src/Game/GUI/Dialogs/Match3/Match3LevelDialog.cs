/*
 * Raises the porch's popularity, shows the new level with the rewards that came with it, and then
 * runs the caller's action. Open does the raising before anything is shown; if that yields null,
 * the action runs at once. Otherwise the action is kept until OnClosing, which first sends the
 * reward rows flying.
 */
namespace VazuZududuv;

/// <summary>Raises the popularity level, and celebrates it.</summary>
public class Match3LevelDialog : WindowBehaviour
{
    [Field] Label captionText = null!;
    [Field] Label levelText = null!;
    [Field] Label _titleText = null!;
    [Field] SceneObject resourcesTracsform = null!;
    [Field] ResourceCountGui resourceTemplate = null!;
    [Field] SoundInstanceSettings sound;

    Action? nextAction;
    List<ResourceCountGui> reward = [];

    /// <summary>When the level can't be paid for there is nothing to show, and it goes straight on.</summary>
    public void Open(Entity entity, Action? nextAction)
    {
        if (Porch.RaisePopularity(entity) is not { } paid)
        {
            Object.Destroy();
            nextAction?.Invoke();
            return;
        }
        this.nextAction = nextAction;
        // Read after the raise, so this is the new level. It counts from zero: 4 is shown as 5,
        // while TitleOf takes the 4.
        var level = Porch.PopularityLevel(entity);
        levelText.Text = Strings.Number(level + 1);
        captionText.Text = Strings.Get("gui/match3/friends/new level", ("value", levelText.Text));
        _titleText.Text = PopularityGui.TitleOf(level);
        reward = PorchGui.ShowRewards(resourcesTracsform, resourceTemplate, paid);
        Enqueue(WindowPriority.OnTop);
    }

    protected override void OnOpen() => sound.Play(fadeIn: false);

    protected override void OnClosing()
    {
        reward.ForEach(static row => Game.Gui!.DropProfit.Fly(row.GetImagePosition(), row.GetResource()!));
        nextAction?.Invoke();
    }
}
