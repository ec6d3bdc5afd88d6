namespace VazuZududuv;

/// <summary>
/// Raises the player's level once its experience is collected and its buildings stand. It saves nothing: what it knows is
/// read from the home world at every check.
/// </summary>
public class Olimp
{
    int _playerLevel;
    List<OlimpProgressionItemInfo> _olimpProgressionItemInfos = [];

    public bool IsExperienceCollected { get; private set; }

    public bool AreAllBuildingsCompleted { get; private set; }

    /// <summary>The player has seen what his level asks for besides the experience.</summary>
    public bool IsWayKnown { get; set; }

    static ProfileDescription Profile => Game.BalanceManager.Profile;

    static Guid Experience => Game.Settings.Resources.Experience;

    /// <summary>What the present level asks for, as of the last check.</summary>
    public IReadOnlyList<OlimpProgressionItemInfo> GetOlimpProgressionItemInfos() => _olimpProgressionItemInfos;

    public void Initialize()
    {
        _playerLevel = Game.PlayerProfile.GetPlayerLevel();
        _olimpProgressionItemInfos = [];
        IsWayKnown = false;
        CheckLevelUp();
    }

    /// <summary>Goes up by one level at most. Experience that is left over waits for the next occasion.</summary>
    public void LevelUp()
    {
        if (!CheckLevelUp() || !Game.HomeWorld.Singleton.Match(out PlayerLevel level) || level >= Profile.GetMaxLevel())
            return;
        var experience = Resource.GetEntity(Experience);
        if (!experience.Match(out Resource amount, out ResourceView view))
            return;

        // The level comes first, because the counter reads it when its amount changes.
        Game.HomeWorld.Singleton.Set(new PlayerLevel(level + 1));
        var threshold = Profile.GetXpForLevelUp(_playerLevel);
        experience.Set(new Resource(amount.Value - threshold, Experience));
        experience.Set(new ResourceView(view.Value - threshold));
        Game.HomeWorld.OnLevelUp(showLevelUpDialog: true);
        Initialize();
    }

    /// <returns>The level can be left.</returns>
    public bool CheckLevelUp()
    {
        IsExperienceCollected = CheckExperience();
        Game.FieldView?.Gui?.ShowOlimpObjectCounter(IsExperienceCollected);
        _olimpProgressionItemInfos = GetRequirementsListByLevel(_playerLevel) ?? _olimpProgressionItemInfos;
        AreAllBuildingsCompleted = CheckBuildings();
        return IsExperienceCollected && AreAllBuildingsCompleted;
    }

    public bool CheckExperience() => _playerLevel < Profile.GetMaxLevel() && Resource.GetValue(Experience) >= Profile.GetXpForLevelUp(_playerLevel);

    public bool CheckBuildings() => _olimpProgressionItemInfos.TrueForAll(static info => info.IsComplete);

    // ---- requirements

    /// <summary>What must be built before a level is left; null for the first, which asks for experience alone.</summary>
    public List<OlimpProgressionItemInfo>? GetRequirementsListByLevel(int levelRequirement)
    {
        if (levelRequirement < 2)
            return null;
        var requirements = new List<OlimpProgressionItemInfo>();

        // A mark that the shop gives or takes moves a kind within its group.
        foreach (var (entity, building) in Game.Settings.Group().Enumerate<BuildingBalance>().OrderBy(static found => found.Entity.Index))
        {
            if (building.CreationRequirementForLevelUp == levelRequirement)
                requirements.Add(CreateOlimpProgressionItemInfo(entity, OlimpProgressionGoal.Create, 0));
            AddSteps(entity, OlimpProgressionGoal.BuildLevel, building.BuildLevels);
            AddSteps(entity, OlimpProgressionGoal.UpgradeLevel, building.Levels);
        }
        foreach (var (entity, restorable) in Game.Settings.Group().Enumerate<RestorableObjectBalance>())
            AddSteps(entity, OlimpProgressionGoal.UpgradeLevel, restorable.Levels);
        return requirements;

        void AddSteps(Entity entity, OlimpProgressionGoal goal, IReadOnlyList<FieldObjectLevel>? steps)
        {
            for (var i = 0; i < steps?.Count; i++)
                if (steps[i].RequirementForLevelUp == levelRequirement)
                    requirements.Add(CreateOlimpProgressionItemInfo(entity, goal, i));
        }
    }

    /// <summary>A requirement that is listed already stays the same object, so that a dialog which shows it keeps in step.</summary>
    public OlimpProgressionItemInfo CreateOlimpProgressionItemInfo(Entity entity, OlimpProgressionGoal goal, int indexInList)
    {
        var info = _olimpProgressionItemInfos.Find(known => known.Entity == entity && known.OlimpProgressionGoal == goal && known.IndexInList == indexInList);
        if (info == null)
        {
            info = new OlimpProgressionItemInfo(entity, goal, indexInList);
            info.SetMaxAmount(GetMaxAmount(info));
        }
        info.SetCurrentAmount(GetCurrentAmount(info));
        return info;
    }

    /// <summary>One copy is enough, however many are allowed. A building that an earlier level allowed is not asked for.</summary>
    public int GetMaxAmount(OlimpProgressionItemInfo info) =>
        info.OlimpProgressionGoal != OlimpProgressionGoal.Create || info.Entity.Has<RestorableObjectBalance>()
        || info.Entity.Match(out CountOnPlayerLevel allowed) && allowed.IsFirstAllowedAt(_playerLevel) ? 1 : 0;

    public int GetCurrentAmount(OlimpProgressionItemInfo info) => IsMet(info, GetHomeWorldEntity(info.Entity)) ? 1 : 0;

    /// <summary>The level of an object under construction is the number of its stage, and no upgrade.</summary>
    bool IsMet(OlimpProgressionItemInfo info, Entity built)
    {
        if (info.OlimpProgressionGoal == OlimpProgressionGoal.Create)
            return built.Has<BuildingBalance>();
        if (!built.Match(out Level level))
            return false;
        var isPassed = FieldObjectLevel.GetLevelsFromEntity(built)?.ElementAtOrDefault(info.IndexInList)?.RequirementForLevelUp == _playerLevel
            && info.IndexInList < level.LevelIndex;
        return info.OlimpProgressionGoal == OlimpProgressionGoal.BuildLevel ? !built.Has<BuildStage>() || isPassed : !built.Has<BuildStage>() && isPassed;
    }

    /// <summary>
    /// What the player has made of these settings at home: of several the last, and the null entity without any. What still
    /// hangs in his hand isn't saved, and isn't his.
    /// </summary>
    public Entity GetHomeWorldEntity(Entity settingsEntity)
    {
        var last = Entity.Null;
        if (settingsEntity.Match(out Settings settings))
            foreach (var entity in Game.HomeWorld.MultipleObjects[settings])
                if (entity.Has<Serializable>())
                    last = entity;
        return last;
    }
}
