namespace VazuZududuv;

/// <summary>
/// Gives the lessons of the present island, one after another. A lesson runs while its entity exists, and only the number
/// of those that are behind the player is saved: one that was cut short begins again.
/// </summary>
public partial class TutorialService : Behaviour
{
    const string Folder = "Tutorials";
    const int LastBeginnersLevel = 5;

    /// <summary>The only field object that taps may reach, if one is set.</summary>
    public Entity FieldEntity;

    /// <summary>The object that a tap has reached last, whatever came of it.</summary>
    public Entity TappedEntity;

    public bool FieldIgnoreTap;
    public bool FieldIgnoreLongTap;
    public bool FieldIgnoreDrag;

    [Field, Key(KeyKind.Data)] string productionWindowTutorial = "";
    [Field, Key(KeyKind.Data)] string goldPassTutorial = "";
    [Field, Key(KeyKind.Data)] string sweetPassTutorial = "";
    [Field, Key(KeyKind.Data)] string miniGameSwipeTutorial = "";
    [Field, Key(KeyKind.Data)] string starExpTutorial = "";

    readonly List<ITutorialGui> tutorialGui = [];
    List<TutorialSettings> tutorials = [];

    /// <summary>The lessons of all islands and features; null until the first island is set up.</summary>
    List<TutorialSettings>? _all;

    // These stand outside the sequence. Their features give them with StartOnce.
    public TutorialSettings? GoldPass => Named(goldPassTutorial);
    public TutorialSettings? SweetPass => Named(sweetPassTutorial);
    public TutorialSettings? MiniGameSwipe => Named(miniGameSwipeTutorial);
    public TutorialSettings? StarExpTutorial => Named(starExpTutorial);

    public IReadOnlyList<TutorialSettings> Sequence => tutorials;

    /// <summary>The lesson that runs or comes next.</summary>
    public TutorialSettings? Current => Index is { } index && (uint)index < tutorials.Count ? tutorials[index] : null;

    static int? Index => Game.CurrentWorld is { } world && world.Singleton.Match(out TutorialIndex index) ? index.Value : null;

    static TutorialSettings? Named(string key) => key.Length == 0 ? null : AddressableResources.LoadAsset<TutorialSettings>(key);

    // ---- setting up an island

    public void Initialize()
    {
        _all ??= Load();
        // A step that a reload has cut short closes the new overlay.
        Game.Gui?.TutorialDialog.Initialize();
        DropLeftovers();
        var island = Game.CurrentWorldType == WorldType.Home ? Game.HomeIslandName : Game.CurrentWorld.Name;
        tutorials = _all.FindAll(lesson => lesson.IslandName == island && Game.CurrentWorldType != WorldType.Guest);
        foreach (var (index, lesson) in tutorials.Index())
            lesson.Number = index + 1;
        CheckForStartTutorial();
    }

    /// <summary>Reads all lessons. A faulty one is switched off but keeps its place, because saves count the lessons.</summary>
    public static List<TutorialSettings> Load()
    {
        var (faultyFiles, guids) = (new HashSet<string?>(), new HashSet<Guid>());
        ContentProblem.Found += Note;
        var lessons = AddressableResources.LoadAssets<TutorialSettings>(Folder);
        ContentProblem.Found -= Note;
        foreach (var lesson in lessons)
            if ((!guids.Add(lesson.Guid) || faultyFiles.Contains(Assets.PathOf(lesson.Key)) || !lesson.IsWhole) && lesson.Enabled)
            {
                lesson.Enabled = false;
                Log.Error($"The lesson {lesson.Key} is broken or stands twice, and is skipped.");
            }
        return lessons;

        void Note(ContentProblem problem) => faultyFiles.Add(problem.File);
    }

    /// <summary>What was running when an island was left or saved must neither hold the interface nor count as done.</summary>
    void DropLeftovers()
    {
        foreach (var lesson in _all!)
            EndSteps(lesson.Actions);
        foreach (var (entity, _) in Game.CurrentWorld.Group().Enumerate<TutorialComponent>().ToList())
            entity.SafeDestroy(immediately: true);
        FieldEntity = Entity.Null;
    }

    public void HideComponents()
    {
        foreach (var lesson in tutorials.Skip(Index ?? 0))
            lesson.HideComponent();
    }

    public void ShowComponents()
    {
        foreach (var lesson in tutorials.Skip(Index ?? 0))
            lesson.Skip();
    }

    // ---- questions

    public virtual bool IsTutorialActive() => Game.CurrentWorld?.Group<TutorialComponent>().HasEntities() == true;

    public bool IsTutorialActiveStarted()
    {
        foreach (var (_, lesson, stage) in Game.CurrentWorld.Group().Enumerate<TutorialComponent, QuestStageRuntime>())
            if (lesson.StepAt(stage) is { IsStarted: true })
                return true;
        return false;
    }

    public bool IsDefaultTutorialFinished() => Index >= tutorials.Count;

    /// <summary>The lessons go on for hours. The player knows his way about long before the last.</summary>
    public bool IsBeginner() => !IsDefaultTutorialFinished() && Game.PlayerProfile.GetPlayerLevel() <= LastBeginnersLevel;

    public bool IsProductionWindowTutorial() => Current is { } current && current == Named(productionWindowTutorial);

    public int TutorialsCount() => tutorials.Count;

    /// <summary>For the lessons outside the sequence, which are noted like quests.</summary>
    public bool IsTutorialFinished(TutorialSettings tutorial) => Game.Quests.IsQuestCompleted(tutorial.Guid);

    // ---- what the steps can point at

    public void RegistrationGui(ITutorialGui gui) => tutorialGui.Add(gui);

    public void RemoveGui(ITutorialGui gui) => tutorialGui.Remove(gui);

    public ITutorialGui? GetButtonByName(string buttonName) => tutorialGui.Find(gui => gui.Name == buttonName);
}
