/*
 * Fills a list with a slot for each island that isn't deprecated, and narrows it by kind. OnOpen
 * builds the slots and chooses the first filter; later filter clicks only show or hide those same
 * slots.
 */
namespace VazuZududuv;

/// <summary>Visits, ends and restarts any island of the design data.</summary>
public class CheatIslandsPanel : WindowBehaviour
{
    [Field] SceneObject container = null!;
    [Field] CheatIslandSlot cheatIslandSlot = null!;

    /// <summary>All, story, event, and the events that have "china" in their name.</summary>
    [Field] List<Button> islandTypeButtons = [];

    List<CheatIslandSlot> _islandSlots = [];

    public void Show() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        List<string> names = [.. from island in Game.BalanceManager.IslandsBalance where !island.Value.Deprecated select island.Key];
        // The arguments are swapped, which turns the order round: names with higher numbers come
        // first.
        names.Sort(static (first, second) => Utils.CompareWithNumbers(second, first));
        _islandSlots = container.Fill(cheatIslandSlot, names, static (slot, name) => slot.Init(name));
        OnIslandTypeButtonClick(0);
    }

    public void OnIslandTypeButtonClick(int index)
    {
        foreach (var slot in _islandSlots)
        {
            // An event named "China_2" gives (Event, true) and is listed under buttons 0 and 3
            // only.
            var kind = (slot.GetIslandType(), slot.GetIslandName().Contains("china", StringComparison.OrdinalIgnoreCase));
            slot.Object.Active = index switch
            {
                0 => true,
                1 => kind is (IslandType.Story, false),
                2 => kind is (IslandType.Event, false),
                3 => kind is (IslandType.Event, true),
                _ => slot.Object.Active,
            };
        }
        // The chosen filter's button goes dead to mark the choice, so the order of the buttons has
        // to match the indices above.
        foreach (var (i, button) in islandTypeButtons.Index())
            button.Interactable = i != index;
    }
}
