using System.Numerics;

namespace VazuZududuv;

// The event islands have no place on the pages: they are cards at the chart's edge.
public partial class MapWindow
{
    const float CrowdedScale = 0.66f;

    /// <summary>From this level on a competition shows its islands.</summary>
    const int CompetitionLevel = 7;

    /// <summary>Stands for the competition's next island, which isn't known yet.</summary>
    const string UnknownIsland = "none";

    [Field] SceneObject _eventButtonsContainer = null!;
    [Field] EventMapButton eventMapButtonTamplate = null!;

    readonly List<EventMapButton> eventButtons = [];

    void ShowEventButtons()
    {
        if (Islands.IsEventIslandActive() || LeaguesSystem.IsCompetitionActive() && Game.PlayerProfile.GetPlayerLevel() >= CompetitionLevel)
            ListEventIslands().ForEach(AddCompetitionButton);
        else
            AnnounceEventIslands();

        // Two cards fit below the islands; a contest has three.
        _eventButtonsContainer.LocalScale = new Vector3(eventButtons.Count > 2 ? CrowdedScale : 1);
    }

    /// <summary>Those that are behind the player but still open, the active one, and the one to come.</summary>
    static List<string> ListEventIslands()
    {
        var active = Islands.activeEventIsland.Name;
        var names = new List<string>();
        foreach (var (_, balance) in Game.HomeWorld.Group<With<IsOpen, EventIteration, Timer>>().Enumerate<IslandBalance>())
            if (balance.Description.FirstLocalStart && balance.Name != active)
                names.Add(balance.Name);

        var data = LeaguesSystem.TryGetCurrentCompetition(out var competition) ? competition.Data : null;
        if (data != null)
            names.AddRange([.. (data.ComplatedLocations ?? []).Skip(names.Count).Append(data.Location).OfType<string>().Where(name => name != active)]);
        if (active != null)
            names.Add(active);
        if (data != null && data.GetIslandIndex() < data.IslandsCount)
            names.Add(UnknownIsland);
        return names;
    }

    void AddCompetitionButton(string name)
    {
        if (Islands.TryGetIslandEntity(name, out var island) ? GameBehaviour.IsViewDownloaded(name) : name == UnknownIsland)
            AddEventButton().Initialize(island);
    }

    /// <summary>While no event runs, the cards show the event islands that wait for a higher level. Of those that come at one level, the first stands for all.</summary>
    void AnnounceEventIslands()
    {
        var (level, announced) = (Game.PlayerProfile.GetPlayerLevel(), new HashSet<int>());
        foreach (var (name, design) in Game.BalanceManager.IslandsBalance)
            if (design is { IslandType: IslandType.Event, Deprecated: false } && level < design.PlayerLevel && Islands.TryGetIsland(name, out _) && announced.Add(design.PlayerLevel))
                AddEventButton().Initialize(new IslandNotification(name, level, design.PlayerLevel));
    }

    EventMapButton AddEventButton()
    {
        eventButtons.Add(Pool.GetInstance(eventMapButtonTamplate, _eventButtonsContainer));
        return eventButtons[^1];
    }
}
