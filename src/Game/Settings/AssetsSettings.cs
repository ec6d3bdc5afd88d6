/*
 * Keeps the references that content data fills in through the Field members, and hands them out
 * through getters without setters, so code reaches a template by property instead of by asset key.
 * A single reference that the data leaves out comes back as null, and nothing here reports it, so
 * callers must allow for that.
 */
namespace VazuZududuv;

/// <summary>Templates that code uses directly, and the buildings without which no game can go on.</summary>
public class AssetsSettings : DataAsset
{
    [Field] MoveView? moveView;
    [Field] CanUpgradeView? canUpgradeView;
    [Field] BuildingDust? buildingDust;
    [Field] ParticleEffect? _obstacleDust;
    [Field] ParticleEffect? _upgradeEffect;
    [Field] ParticleEffect? _collectHarvestEffect;
    [Field] ParticleEffect? _collectResource;
    [Field] HeroView? heroSophieView;
    [Field] HeroView? heroJackView;
    [Field] ObstacleObjectSettings? _bombWithCost;
    /// <summary>
    /// Both lists start empty rather than null, so a caller can loop over them even when the data
    /// names no entries.
    /// </summary>
    [Field] List<DecorSettings> _testRewardDecor = [];
    [Field] List<BuildingSettings> _necessaryBuildings = [];

    public MoveView? MoveView => moveView;
    public CanUpgradeView? CanUpgradeView => canUpgradeView;
    public BuildingDust? BuildingDust => buildingDust;
    public ParticleEffect? ObstacleDust => _obstacleDust;
    public ParticleEffect? UpgradeEffect => _upgradeEffect;
    public ParticleEffect? CollectHarvestEffect => _collectHarvestEffect;
    public ParticleEffect? CollectResource => _collectResource;
    public HeroView? HeroSophieView => heroSophieView;
    public HeroView? HeroJackView => heroJackView;
    public ObstacleObjectSettings? BombWithCost => _bombWithCost;
    public IReadOnlyList<DecorSettings> TestRewardDecor => _testRewardDecor;
    public IReadOnlyList<BuildingSettings> NecessaryBuildings => _necessaryBuildings;
}
