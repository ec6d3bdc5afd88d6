using Engine;

namespace VazuZududuv;

/// <summary>The game's sounds.</summary>
public partial class SoundsSettings : DataAsset
{
    [Field] GameSounds _game = new();

    public GameSounds Game => _game;

    public class GameSounds : IFieldGroup
    {
        [Field] SoundInstanceSettings _placeBuilding;
        [Field] SoundInstanceSettings _removeChestWithKey;

        public SoundInstanceSettings PlaceBuilding => _placeBuilding;
        public SoundInstanceSettings RemoveChestWithKey => _removeChestWithKey;
    }
}
