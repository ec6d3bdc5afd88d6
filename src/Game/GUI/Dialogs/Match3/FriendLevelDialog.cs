/*
 * Raises the friend as soon as Open is called, shows the new level with its reward, and on closing
 * runs the caller's next action and sends the reward flying. The reward is kept in _reward from
 * Open to OnClosing, so what is shown is what flies.
 */
namespace VazuZududuv;

/// <summary>Raises a friend's level, and celebrates it.</summary>
public class FriendLevelDialog : WindowBehaviour
{
    [Field] Label levelText = null!;
    [Field] Label _titleText = null!;
    [Field] Image characterImage = null!;
    [Field] SceneObject characterContainer = null!;
    [Field] SceneObject resourcesTracsform = null!;
    [Field] ResourceCountGui resourceTemplate = null!;
    [Field] Button _continueButton = null!;
    [Field] SoundInstanceSettings sound;

    Action? _nextAction;
    ItemsSet _reward = [];

    public void Open(Entity entity, Match3.Friend friend, Action? nextAction)
    {
        (_nextAction, _reward) = (nextAction, Porch.RaiseFriend(friend));
        // RaiseFriend has already run, so the texts read the new level: 1, counted from zero, is
        // written as 2.
        levelText.Text = $"{Strings.Get("common/level")} {Strings.Number(friend.Level + 1)}";
        _titleText.Text = $"{Porch.NameOf(friend)}: {Porch.TitleOf(friend.Level)}";
        PorchGui.ShowFriend(friend, isHappy: true, characterImage, characterContainer);
        PorchGui.ShowRewards(resourcesTracsform, resourceTemplate, _reward);
        Enqueue(WindowPriority.OnTop);
    }

    protected override void OnOpen() => sound.Play(fadeIn: false);

    protected override void OnClosing()
    {
        _nextAction?.Invoke();
        Game.Gui!.DropProfit.Fly(_continueButton.Object.Position, _reward);
    }
}
