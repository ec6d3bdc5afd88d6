/*
 * Fills the upper half of the upgrade window for the object in _ownerEntity. InitializeDescription
 * sets picture and headings, then picks one helper by the object's kind; the helper shows its
 * figures and returns the line above them. A null line means no gain to tell, and the object's
 * story is shown instead. OnOpen calls it for each object shown, after checking that a next step
 * exists.
 */
using System.Numerics;
using Words = VazuZududuv.Strings.Windows.Upgrade;

namespace VazuZududuv;

// The upper half: what the object will look like, and what it will do better.
public partial class UpgradeWindow
{
    const float RestoredScale = 1.2f;

    [Field] EntityImage _entityImage = null!;
    [Field] Vector2 _upgradeEntityIconOffset = new(-77.73901f, 9);
    [Field] Vector2 _restoreEntityIconOffset = new(-65, -75);
    [Field] Label _entityName = null!;
    [Field] Label _headerName = null!;
    [Field] Label _entityUpgradeDescription = null!;

    /// <summary>What is told of an object that gains nothing but its looks.</summary>
    [Field] Label _story = null!;

    [Field] ValueChange _storageTransformDescription = null!;
    [Field] ValueChange _productionTransformDescription = null!;
    [Field] ValueChange _oracleDescription = null!;

    void InitializeDescription()
    {
        // The result needn't be tested: OnOpen gets here only if TryGetStep has found a Level.
        _ownerEntity.Match(out Level level);
        var name = Strings.Name(_ownerEntity);
        var isBuilding = _ownerEntity.Match(out BuildingBalance building);
        var isGenerator = _ownerEntity.Has<GenerateEnergyBalance>();
        var isRuin = _ownerEntity.Has<RestorableObjectBalance>();
        // A generator that is no building counts only if it is a decor as well; anything else
        // without BuildingBalance gets its story.
        var hasGain = isBuilding || isGenerator && _ownerEntity.Has<DecorBalance>();

        _entityImage.Init(_ownerEntity, level + 1);
        _entityImage.Object.Gui!.AnchoredPosition = hasGain ? _upgradeEntityIconOffset : _restoreEntityIconOffset;
        _entityImage.Object.LocalScale = new Vector3(hasGain ? 1 : RestoredScale);
        _entityName.Text = _ownerEntity.Has<BuildStage>() ? $"{name} {Words.FoundationHeader()}"
            : isRuin && level == 1 ? name
            : Words.BuildingLevel(name, Strings.Number(level));
        // Has to be set before the helpers run, because SetConstructionDescription replaces it.
        _headerName.Text = isRuin ? Strings.Get("gui/upgrade_window_restore") : Words.Header(Strings.Number(level + 1));
        // The arrows reuse the window, so figures of the object shown before must be hidden first.
        _storageTransformDescription.Object.Active = _productionTransformDescription.Object.Active = _oracleDescription.Object.Active = false;

        // The order decides where an object fits several cases. Construction comes before the look
        // into Levels, because until the building stands its Level counts stages. After that,
        // Levels[level] is the next level, as the list starts at 0 and levels at 1.
        var gain = !hasGain ? null
            : !isBuilding ? SetDecorGenerationDescription(level)
            : _ownerEntity.Has<BuildStage>() ? SetConstructionDescription(level, building)
            : building.Levels[level].CapacityContribution.Count > 0 ? SetStorageDescription(level, building)
            : _ownerEntity.Has<Match3Building>() ? SetMatch3Description(level)
            : _ownerEntity.Has<TiaHouse>() ? SetTiaDescription()
            : _ownerEntity.Has<Port>() ? SetPort3Description()
            : _ownerEntity.Has<PandoraBoxBalance>() ? Strings.Get("buildings/pandora_upgrade/descr")
            : isGenerator ? SetOracleDescription(level)
            : SetProductionDescription(level, building);
        (_entityUpgradeDescription.Object.Active, _story.Object.Active) = (gain != null, gain == null);
        (_entityUpgradeDescription.Text, _story.Text) = (gain ?? "", gain == null ? Strings.Description(_ownerEntity) : "");
    }

    // Each of these shows its figures and gives the line above them.

    string SetConstructionDescription(Level stage, BuildingBalance building)
    {
        // The last stage leads to the finished building, so the heading names level 1.
        _headerName.Text = stage == building.BuildLevelsCount ? Words.Header("1") : Words.ConstructionHeader();
        // Counts the stages already finished: in the second of three it reads 1/3.
        return $"{Words.ConstructionDescription()} {stage.LevelIndex}/{building.BuildLevelsCount}";
    }

    string SetStorageDescription(Level level, BuildingBalance building)
    {
        // Can't fail on an empty list, since the caller has checked that the next level
        // contributes something.
        var next = building.Levels[level].CapacityContribution.Values.First();
        var present = building.Levels[level.LevelIndex].CapacityContribution.Values.FirstOrDefault()?.Count ?? 0;
        var held = Resource.GetValue(next.Guid);
        // Shows the player's whole capacity, not the building's share. With 500 held and a share
        // growing from 100 to 150, it reads 500 and 550.
        _storageTransformDescription.Show(held, held + next.Count - present);
        _storageTransformDescription.Icon.Init(next.Guid);
        var known = Game.Settings.Resources;
        return next.Guid == known.EnergyCapacity ? Words.ManaDescription() : next.Guid == known.DishesCapacity ? Words.DishesDescription() : Words.StorageDescription();
    }

    string SetMatch3Description(Level level)
    {
        var levels = Game.BalanceManager.Match3.BuildingLevels;
        // The next level must be in the table: with five entries, level 4 compares entries 3 and
        // 4, while level 5 gets the text alone.
        if (level < levels.Count)
        {
            _storageTransformDescription.Show(levels[level.LevelIndex].FriendsCount, levels[level].FriendsCount);
            _storageTransformDescription.Icon.Init(Sprites.Find("gui/friends"));
        }
        return Strings.Get("buildings/friends_descr");
    }

    static string SetTiaDescription() => Strings.Get("buildings/tia_upgrade/descr");

    static string SetPort3Description() => Strings.Get("buildings/port_upgrade/descr");

    string SetDecorGenerationDescription(Level level) => SetOracleDescription(level);

    string SetOracleDescription(Level level)
    {
        if (_ownerEntity.Match(out GenerateEnergyBalance generator)
            && Game.BalanceManager.EnergyGeneratorsBalance.GetDescription(generator.BalanceId) is { Levels: var levels } && level < levels.Count)
            _oracleDescription.Show(levels[level.LevelIndex].RevenueCount, levels[level].RevenueCount);
        return Words.IncreaseEnergyBonus();
    }

    string? SetProductionDescription(Level level, BuildingBalance building)
    {
        // Compares the finished texts, so a boost that would read the same before and after counts
        // as no gain, and the story is shown.
        if (Boost(level) == Boost(level + 1))
            return null;
        _productionTransformDescription.Show(Boost(level), Boost(level + 1));
        return Words.ProductionDescription();

        string Boost(int at) => "x" + Strings.Number(Resource.GetProductionBoost(building, at));
    }
}
