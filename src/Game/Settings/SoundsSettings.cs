/*
 * Maps moments of the interface and of play to sound events, in two groups. Gui holds
 * SoundSettings, which start a sound and offer no way to stop it; Game holds
 * SoundInstanceSettings, which stop a running instance of their event before Play starts it again,
 * and which a caller can stop as well. The asset plays nothing by itself: a caller such as
 * AnimalView.OnTapped reaches an entry through Game.Settings.Sounds and calls Play on it. The
 * setters are private, so other classes can only read the entries.
 */
namespace VazuZududuv;

/// <summary>Which sound belongs to which moment.</summary>
public class SoundsSettings : DataAsset
{
    /// <summary>
    /// Starts as an empty group instead of null, so callers can go straight to an entry even if
    /// nothing has been filled in.
    /// </summary>
    [Field] public GuiSounds Gui { get; private set; } = new();
    /// <summary>
    /// Within this class and its nested ones the plain name Game means this property, which hides
    /// the static Game class that the sound structs use. Code added here that needs Game.Sound or
    /// Game.CurrentWorld must qualify the class with its namespace.
    /// </summary>
    [Field] public GameSounds Game { get; private set; } = new();

    /// <summary>
    /// The entries are structs, so one that was not filled in is a default value and not null, and
    /// a null check on it tells nothing. Playing the same entry twice passes its event to
    /// Game.Sound twice, without a Stop in between.
    /// </summary>
    public class GuiSounds : IFieldGroup
    {
        [Field] public SoundSettings Button { get; private set; }
        [Field] public SoundSettings OpenWindow { get; private set; }
        [Field] public SoundSettings OpenQuest { get; private set; }
        [Field] public SoundSettings NewQuest { get; private set; }
        [Field] public SoundSettings OpenMerchant { get; private set; }
        [Field] public SoundSettings TearLeaf { get; private set; }
        [Field] public SoundSettings OpenRewardWindow { get; private set; }
        [Field] public SoundSettings ShowCharacter { get; private set; }
        [Field] public SoundSettings ChangeDialog { get; private set; }
        [Field] public SoundSettings NewDialog { get; private set; }
        [Field] public SoundSettings TurnCard { get; private set; }
        [Field] public SoundSettings TapCard { get; private set; }
    }

    /// <summary>
    /// An instance is stopped by its event, not by its entry: two entries that hold the same event
    /// cut each other off when played. Tapping a sheep twice in a row stops the first ClickSheep
    /// and starts it anew; PlayOneShot is the way to let sounds overlap. Reading an entry yields a
    /// copy, which does no harm, since the event reference is all that it carries. IconFalls begins
    /// with three default entries, at indices 0 to 2.
    /// </summary>
    public class GameSounds : IFieldGroup
    {
        [Field] public SoundInstanceSettings BackgroundMusic { get; private set; }
        [Field] public SoundInstanceSettings Deal { get; private set; }
        [Field] public SoundInstanceSettings CollectResources { get; private set; }
        [Field] public SoundInstanceSettings ActionWithHard { get; private set; }
        [Field] public SoundInstanceSettings Congratulation { get; private set; }
        [Field] public SoundInstanceSettings StartBuilding { get; private set; }
        [Field] public SoundInstanceSettings EndBuilding { get; private set; }
        [Field] public SoundInstanceSettings ChangeState { get; private set; }
        [Field] public SoundInstanceSettings Burning { get; private set; }
        [Field] public SoundInstanceSettings Water { get; private set; }
        [Field] public SoundInstanceSettings Portal { get; private set; }
        [Field] public SoundInstanceSettings HomeAmbient { get; private set; }
        [Field] public SoundInstanceSettings Waterfall { get; private set; }
        /// <summary>
        /// AnimalView.OnTapped picks among this and the next two by the animal's ConcreteType and
        /// plays the pick with a fade-in. A new kind of animal needs both an entry here and a case
        /// there, or its tap stays silent.
        /// </summary>
        [Field] public SoundInstanceSettings ClickSheep { get; private set; }
        [Field] public SoundInstanceSettings ClickCow { get; private set; }
        [Field] public SoundInstanceSettings ClickChicken { get; private set; }
        [Field] public SoundInstanceSettings PlaceBuilding { get; private set; }
        [Field] public SoundInstanceSettings ClickGhost { get; private set; }
        [Field] public SoundInstanceSettings ClickCyclop { get; private set; }
        [Field] public SoundInstanceSettings WrongAction { get; private set; }
        [Field] public SoundInstanceSettings GetEnergy { get; private set; }
        [Field] public SoundInstanceSettings GetExperience { get; private set; }
        [Field] public SoundInstanceSettings NewLevel { get; private set; }
        [Field] public SoundInstanceSettings CatchUp { get; private set; }
        [Field] public SoundInstanceSettings ChopTree { get; private set; }
        [Field] public SoundInstanceSettings CollectObject { get; private set; }
        [Field] public SoundInstanceSettings RemoveStone { get; private set; }
        [Field] public SoundInstanceSettings VanishObject { get; private set; }
        [Field] public SoundInstanceSettings Sow { get; private set; }
        [Field] public SoundInstanceSettings CollectHarvest { get; private set; }
        [Field] public SoundInstanceSettings Eat { get; private set; }
        [Field] public SoundInstanceSettings SelectPlant { get; private set; }
        [Field] public SoundInstanceSettings SelectStone { get; private set; }
        [Field] public SoundInstanceSettings SelectWood { get; private set; }
        [Field] public SoundInstanceSettings SelectAmphora { get; private set; }
        [Field] public SoundInstanceSettings SelectShell { get; private set; }
        [Field] public SoundInstanceSettings SelectConstruction { get; private set; }
        [Field] public SoundInstanceSettings FinishBuilding { get; private set; }
        [Field] public SoundInstanceSettings ApplyKeyToChest { get; private set; }
        [Field] public SoundInstanceSettings RemoveChestWithKey { get; private set; }
        [Field] public SoundInstanceSettings CleaningStatue { get; private set; }
        [Field] public SoundInstanceSettings PathNotFound { get; private set; }
        [Field] public SoundInstanceSettings Teleportation { get; private set; }
        [Field] public SoundInstanceSettings MovingHands { get; private set; }
        [Field] public SoundInstanceSettings ShipArriving { get; private set; }
        [Field] public SoundInstanceSettings ShipDeparting { get; private set; }
        [Field] public SoundInstanceSettings FlyItem { get; private set; }
        [Field] public SoundInstanceSettings AddItemToChest { get; private set; }
        [Field] public SoundInstanceSettings GrowFinished { get; private set; }
        [Field] public SoundInstanceSettings QuestPartFound { get; private set; }
        [Field] public SoundInstanceSettings QuestFinished { get; private set; }
        [Field] public SoundInstanceSettings FireworksFX { get; private set; }
        [Field] public SoundInstanceSettings PuzzlePieceAdd { get; private set; }
        [Field] public SoundInstanceSettings PuzzlePieceCollect { get; private set; }

        /// <summary>A dropped reward lands with one of these.</summary>
        [Field] public SoundInstanceSettings[] IconFalls { get; private set; } = new SoundInstanceSettings[3];
    }
}
