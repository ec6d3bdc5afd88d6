namespace VazuZududuv;

/// <summary>Tells that the island has a new map. Its button lets the island begin anew, and pays the amends for that.</summary>
public class IslandVersionDialog : WindowBehaviour
{
    [Field] Button _getButton = null!;
    [Field] ResourceGui _rewardPrototype = null!;
    [Field] SceneObject _rewardContainer = null!;
    [Field] ScrollView _scrollRect = null!;

    ItemsSet _reward = [];
    Island _island;

    protected override void OnCreated() => _getButton.Init(OnGetClick, addDefaultSound: true);

    public void Show(ItemsSet reward, Island island)
    {
        (_reward, _island) = (reward, island);
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        _rewardContainer.Fill(_rewardPrototype, _reward.Values, static (slot, amount) => slot.Init(amount, ResourceGui.Style.None));
        _scrollRect.Object.Active = _reward.Count > 0;

        // A look at the list's end shows that there is more than fits.
        TweenSequence.Start(this).Append(ScrollTo(0, 0.1f)).Pause(0.5f).Append(ScrollTo(1, 0.5f));
    }

    Tween ScrollTo(float share, float seconds) => this.To(() => _scrollRect.VerticalFraction, value => _scrollRect.VerticalFraction = value, share, seconds);

    /// <summary>The amends go into the save that the restart writes, so they are paid once, whenever the game ends.</summary>
    void OnGetClick()
    {
        if (!IsOpen)
            return;
        Close();
        Resource.Add(_reward, "support", IncomeSource.Reward);
        Game.IslandsController.RestartNewVersionIsland(_island);
    }
}
