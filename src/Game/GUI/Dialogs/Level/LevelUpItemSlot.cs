/*
 * Fills one celebration slot with an entity's picture, name and amount. Initialize hides the slot
 * first through the base class, so it stays unseen until Show is called, and then sets the backing
 * and the texts. The picture comes last, because a building with an upgrade to announce also
 * rewrites the name set before it.
 */
namespace VazuZududuv;

/// <summary>A new building, upgrade, decoration, island, avatar or frame.</summary>
public class LevelUpItemSlot : LevelUpSlot
{
    [Field] EntityImage _icon = null!;
    [Field] Label _nameText = null!;
    [Field] Image _background = null!;
    [Field] SceneObject _turf = null!;
    [Field] Sprite _islandBack = null!;
    [Field] Sprite _buildingBack = null!;
    [Field] Label _amountText = null!;

    /// <param name="amount">Shown from 1 on.</param>
    /// <param name="playerLevel">Whose upgrade a building shows, if not the present level's.</param>
    public void Initialize(Entity entity, bool isIsland, int amount, int? playerLevel = null)
    {
        Hide();
        _background.Sprite = isIsland ? _islandBack : _buildingBack;
        _turf.Active = entity.Has<BuildingBalance>() || entity.Has<DecorBalance>();
        _amountText.Text = amount >= 1 ? Strings.Number(amount) : "";
        // The label's parent is switched, so whatever else it holds goes along with the number.
        _amountText.Object.Parent!.Active = amount >= 1;
        _nameText.Text = NameOf(entity);

        // Without both a balance and a level, the plain icon does. Otherwise the upgrade found for
        // the player level wins, and failing that the next level is shown, capped at the last:
        // level 3 of 3 gives min(4, 3) = 3.
        if (!entity.Match(out BuildingBalance building, out Level level))
            _icon.Init(entity);
        else if (LevelUnlocks.Upgrade(building, playerLevel ?? Game.PlayerProfile.GetPlayerLevel()) is { } upgrade)
        {
            _icon.Init(entity, upgrade, buildStage: false);
            var number = Strings.Number(upgrade);

            // The number must not stand alone on the second line.
            _nameText.Text = Strings.Windows.Upgrade.BuildingLevel(_nameText.Text, number).Replace(" " + number, "\u00A0" + number);
        }
        else
            _icon.Init(entity, Math.Min(level + 1, entity.Has<BuildStage>() ? building.BuildLevelsCount : building.Levels.Count));
    }

    static string NameOf(Entity entity) =>
        entity.Match(out Island island) ? Strings.Islands.IslandName(island.Name)
        : entity.Has<AvatarDescription>() ? Strings.Get("gui/new_avatar")
        : entity.Has<AvatarFrameDescription>() ? Strings.Get("gui/new_frame")
        : Strings.Name(entity);
}
