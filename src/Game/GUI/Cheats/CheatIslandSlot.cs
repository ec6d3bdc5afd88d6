/*
 * Ties one row of buttons to an island id. Init looks the island up, keeps what it finds and
 * enables only the buttons that make sense for it; the click handlers work on those kept fields,
 * so Init has to come before any click. The panel reads the name and the type back to filter its
 * rows.
 */
namespace VazuZududuv;

/// <summary>One island in the <see cref="CheatIslandsPanel"/>.</summary>
public class CheatIslandSlot : Behaviour, IGuiBehaviour
{
    [Field] Label _islandName = null!;
    [Field] Button _visitButton = null!, _restartButton = null!, _startButton = null!, _skipButton = null!;

    string _islandId = "";
    Island _island;
    IslandDescription? _description;

    static IslandsController Islands => Game.IslandsController;

    protected override void OnCreated()
    {
        _visitButton.Init(OnVisit, addDefaultSound: true);
        _restartButton.Init(OnRestart, addDefaultSound: true);
        _startButton.Init(() => Islands.CheatStart(_island), addDefaultSound: true);
        _skipButton.Init(OnSkip, addDefaultSound: true);
    }

    public void Init(string islandId)
    {
        _islandId = _islandName.Text = islandId;
        // The description stays null when the id isn't a known island, and the buttons below are
        // switched by that.
        _description = Islands.TryGetIsland(islandId, out _island) ? Islands.GetIslandBalance(_island.Name) : null;
        _startButton.Object.Active = GetIslandType() != IslandType.Story;

        // The table also holds the leagues' prizes, where nobody can go.
        _restartButton.Interactable = _skipButton.Interactable = _description != null;

        // A trip to where the player stands would end without a view: the one that he leaves is destroyed.
        _visitButton.Interactable = _description != null && Game.CurrentWorld.Name != islandId;
    }

    public string GetIslandName() => _islandId;

    /// <summary>
    /// An id without a description counts as a story island, so Init hides its start button and the
    /// panel lists it among the stories.
    /// </summary>
    public IslandType GetIslandType() => _description?.IslandType ?? IslandType.Story;

    void OnVisit()
    {
        Object.GetInParents<WindowBehaviour>()!.Close();
        Game.ToIslandView(_islandId);
    }

    void OnSkip()
    {
        Islands.CloseIsland(_island, straightFinish: true);
        IslandsController.KeepInSave(Islands.GetIslandEntity(_island));
        // The field may not be in view, hence the null checks; its event and competition buttons
        // have to be looked at again once the island is closed.
        Game.FieldView?.Gui?.CheckEventButton();
        Game.FieldView?.Gui?.CheckCompetitionButton();
    }

    void OnRestart()
    {
        // Event resources and finished quests lie in the home world, apart from the island, so
        // they are cleared here before the save and the reset. The lists are copies, because
        // removing changes the group that is being walked.
        foreach (var (_, resource, kind) in Game.HomeWorld.Group<EventResourceTag>().Enumerate<Resource, Settings>().ToList())
            Resource.RemoveWithoutAnalytics(kind.Value, resource.Value, ignoreLogging: true);
        foreach (var (entity, done) in Game.HomeWorld.Group().Enumerate<QuestDone>().ToList())
            if (Game.Quests.GetQuestWorldName(done.Guid) == _islandId)
                entity.SafeDestroy(immediately: true);
        Game.SaveForce();
        Game.UploadSave(false);
        Game.ResetIsland(_islandId, hard: true);
    }
}
