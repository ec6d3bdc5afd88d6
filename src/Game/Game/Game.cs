namespace VazuZududuv;

/// <summary>
/// The root of the field scene, and the one place where everybody finds the game's worlds and services. A reload makes
/// all of them anew, so nobody keeps one.
/// </summary>
public sealed partial class Game : GameBehaviour
{
    /// <summary>The home world's name, and its save's.</summary>
    public const string HomeIslandName = "save";

    const string ProjectServerName = "kovisland";

    /// <summary>Seconds that the player may be away without a reload.</summary>
    const int MaxInactiveTime = 180;

    /// <summary>The last changes of the worlds in play, for crash reports.</summary>
    static Flow.Log? _log;

    public static Options Options { get; private set; } = new();
    public static AdvertisingManager AdvertisingManager { get; private set; } = new();

    // ---- worlds and design data, there from Init on

    public static World HomeWorld { get; set; } = null!;
    public static World? IslandWorld { get; set; }

    /// <summary>The world that is shown and stepped.</summary>
    public static World CurrentWorld { get; set; } = null!;
    public static WorldType CurrentWorldType { get; set; }
    public static SettingsWorld Settings { get; set; } = null!;
    public static BalanceManager BalanceManager { get; set; } = null!;
    public static Server Server { get; set; } = null!;
    public static Sound Sound { get; set; } = null!;

    // ---- services, there from the field scene's first start on

    public static IAP IAP { get; set; } = null!;
    public static GoldPassService GoldPass { get; set; } = null!;
    public static SweetPassService SweetPass { get; set; } = null!;
    public static Olimp Olimp { get; set; } = null!;
    public static PuzzleEvent PuzzleEvent { get; set; } = null!;
    public static TutorialService? Tutorial { get; set; }
    public static IslandsController IslandsController { get; set; } = null!;
    public static Quests Quests { get; set; } = null!;
    public static SideQuests SideQuests { get; set; } = null!;
    public static SideQuests EventQuests { get; set; } = null!;
    public static MerchantSystem MerchantSystem { get; set; } = null!;
    public static PlayerProfile PlayerProfile { get; set; } = null!;
    public static DailyQuests DailyQuests { get; set; } = null!;
    public static CalendarGiftSystem CalendarSystem { get; set; } = null!;

    // ---- modules of the field scene, null outside it

    public static GUI? Gui { get; set; }
    public static CameraView? Camera { get; set; }
    public static Field? FieldView { get; set; }

    // ---- state

    /// <summary>The game's time, the same throughout a frame. The device's own clock moves no timer.</summary>
    public static DateTime Now { get; set; }

    /// <summary>What push messages have brought and no dialog has handed out yet.</summary>
    public static HashSet<string> DeepLinks { get; } = [];

    public static bool LowMemoryWarning { get; set; }

    /// <summary>The player got a name in this run.</summary>
    public static bool IsNewPlayer { get; set; }

    /// <summary>The game runs without asking the server for newer saves.</summary>
    public static bool NoSync { get; set; }

    /// <summary>Lifts the limits that levels set, for testing.</summary>
    public static bool IsMegaCheat { get; set; }
    public static bool SkipDialogsCheat { get; set; }
    public static bool UltimateObstacleRemoverCheat { get; set; }

    public static bool IsTutorialIsland => CurrentWorld?.Name == "Island1";
}
