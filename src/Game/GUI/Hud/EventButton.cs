/*
 * Keeps the button of one event island up to date for as long as the island's entity carries an
 * EventIteration. FieldGUI.CheckEventButton hands the island to Initialize; OnFrame, HasNews and
 * OnClick then all work on what is stored there.
 */
namespace VazuZududuv;

/// <summary>On an event island: the event's remaining time, a mark when something waits, and the way to its window.</summary>
public sealed class EventButton : Behaviour, IGuiBehaviour
{
    [Field] Image _islandIcon = null!;
    [Field] SceneObject _timerTransform = null!;
    [Field] Label _timerText = null!;
    [Field] ObjectsCounter _newCounter = null!;

    Island _island;
    Entity _islandEntity;
    TimeText _time;

    protected override void OnCreated() => Object.Get<GameButton>()!.Init(OnClick, addDefaultSound: true);

    public void Initialize(Island island)
    {
        (_island, _islandEntity) = (island, Game.IslandsController.GetIslandEntity(island));
        Object.Active = _newCounter.Object.Active = true;
        _islandIcon.Sprite = Game.IslandsController.GetIslandIcon(island.Name);
        Utils.SetAlpha(_islandIcon, 1);
        // At most 1, since HasNews stops at the first find: three finished quests still count as
        // one.
        _newCounter.Init(() => HasNews() ? 1 : 0);
    }

    bool HasNews()
    {
        var world = Game.CurrentWorld;
        foreach (var (_, runtime) in world.Group<WithAny<With<EventSideQuest, New>, With<IsCompleted, Without<IsCollected>, EventSideQuest>>>().Enumerate<QuestRuntime>())
            if (runtime.Quest is SideQuestSettings quest && quest.WorldName == _island.Name)
                return true;
        // Unlike the quests above, gifts and the pass are not compared with the island's name.
        return world.Group<IsCompleted, Without<IsCollected>, EventQuestGift>().HasEntities() || world.Singleton.Match(out SweetPass pass) && pass.HasNewRewards;
    }

    protected override void OnFrame()
    {
        _timerTransform.Active = Object.Active = _islandEntity.Has<EventIteration>();
        // Without a balance the timer is not looked at, and the visibility set above stands.
        if (!_islandEntity.Has<IslandBalance>())
            return;
        if (_islandEntity.Match(out Timer timer))
            _time.Show(_timerText, timer.Remain);
        else
            Object.Active = false;
    }

    /// <summary>
    /// A tap after the island has left the Active state puts the button away instead of opening the
    /// window.
    /// </summary>
    public void OnClick()
    {
        if (_island.Meta is { State: IslandState.Active })
            EventWindow.Open(true);
        else
            Object.Active = false;
    }
}
