/*
 * Holds the pictures that code looks up at run time, as private fields behind read-only access.
 * Most pictures have a property of their own that returns the field unchanged, while the bank's
 * pictures are reached through GetBankImage, which turns a BankPackImage into one of the bank
 * fields. Nothing is loaded, checked or replaced on the way, so a picture that was not assigned
 * reaches the caller as null.
 */
namespace VazuZududuv;

/// <summary>Pictures that code puts into windows.</summary>
public class SpritesSettings : DataAsset
{
    [Field] Sprite? grayButton;
    /// <summary>
    /// The bank fields from here to _bankDaily have no properties. A new one stays out of reach
    /// until GetBankImage gets a case for it.
    /// </summary>
    [Field] Sprite? _bankPack1;
    [Field] Sprite? _bankPack2;
    [Field] Sprite? _bankPack3;
    [Field] Sprite? _bankPack4;
    [Field] Sprite? _bankPack5;
    [Field] Sprite? _bankHard1;
    [Field] Sprite? _bankHard2;
    [Field] Sprite? _bankHard3;
    [Field] Sprite? _bankHard4;
    [Field] Sprite? _bankHard5;
    [Field] Sprite? _bankHard6;
    /// <summary>
    /// Shown for BankPackImage.FreePack, the one bank picture whose field is not named after its
    /// enum member.
    /// </summary>
    [Field] Sprite? _bankDaily;
    [Field] Sprite? _holdArrow;
    [Field] Sprite? _homeButton;
    [Field] Sprite? _islandButton;
    [Field] Sprite? _magnifierIcon;
    [Field] Sprite? _revealObjectIcon;
    [Field] Sprite? _merchantIcon;
    [Field] Sprite? _merchantTiaIcon;
    [Field] Sprite? _exchangeIcon;
    [Field] Sprite? _dailyQuestAdsIcon;
    [Field] Sprite? _dailyQuestAltarIcon;
    [Field] Sprite? _dailyQuestAnimalsIcon;
    [Field] Sprite? _dailyQuestBaseIcon;
    [Field] Sprite? _dailyQuestIslandIcon;
    [Field] Sprite? _dailyQuestPlayDurationIcon;
    [Field] Sprite? _dailyQuestEnterGameIcon;
    [Field] Sprite? _dailyQuestRestoreIcon;
    [Field] Sprite? _pandoraIcon;
    [Field] Sprite? _match3Icon;
    [Field] Sprite? _greenButton;
    [Field] Sprite? _orangeButton;
    [Field] Sprite? _energyStoryGoal;
    [Field] Sprite? _energyEventGoal;
    [Field] Sprite? _energyAnyGoal;
    [Field] Sprite? _goldPass;
    [Field] Sprite? _sweetPass;
    [Field] Sprite? _rateUs;
    [Field] Sprite? _notifications;
    [Field] Sprite? _transparentPixel;

    /// <summary>
    /// A new picture outside the bank needs a field above and a property here; callers must be
    /// ready for null.
    /// </summary>
    public Sprite? GrayButton => grayButton;
    public Sprite? HoldArrow => _holdArrow;
    public Sprite? HomeButton => _homeButton;
    public Sprite? IslandButton => _islandButton;
    public Sprite? MagnifierIcon => _magnifierIcon;
    public Sprite? RevealObjectIcon => _revealObjectIcon;
    public Sprite? MerchantIcon => _merchantIcon;
    public Sprite? MerchantTiaIcon => _merchantTiaIcon;
    public Sprite? ExchangeIcon => _exchangeIcon;
    public Sprite? DailyQuestAdsIcon => _dailyQuestAdsIcon;
    public Sprite? DailyQuestAltarIcon => _dailyQuestAltarIcon;
    public Sprite? DailyQuestAnimalsIcon => _dailyQuestAnimalsIcon;
    public Sprite? DailyQuestBaseIcon => _dailyQuestBaseIcon;
    public Sprite? DailyQuestIslandIcon => _dailyQuestIslandIcon;
    public Sprite? DailyQuestPlayDurationIcon => _dailyQuestPlayDurationIcon;
    public Sprite? DailyQuestEnterGameIcon => _dailyQuestEnterGameIcon;
    public Sprite? DailyQuestRestoreIcon => _dailyQuestRestoreIcon;
    public Sprite? PandoraIcon => _pandoraIcon;
    public Sprite? Match3Icon => _match3Icon;
    public Sprite? GreenButton => _greenButton;
    public Sprite? OrangeButton => _orangeButton;
    public Sprite? EnergyStoryGoal => _energyStoryGoal;
    public Sprite? EnergyEventGoal => _energyEventGoal;
    public Sprite? EnergyAnyGoal => _energyAnyGoal;
    public Sprite? GoldPass => _goldPass;
    public Sprite? SweetPass => _sweetPass;
    public Sprite? RateUs => _rateUs;
    public Sprite? Notifications => _notifications;
    public Sprite? TransparentPixel => _transparentPixel;

    /// <summary>
    /// Null has two causes here: the matching field was left empty, or the value has no case and
    /// falls to the last arm. Pack3, for example, gives _bankPack3, or null if that was not
    /// assigned. A member added to BankPackImage without a case therefore raises no error and
    /// merely yields no picture.
    /// </summary>
    public Sprite? GetBankImage(BankPackImage image) => image switch
    {
        BankPackImage.Pack1 => _bankPack1,
        BankPackImage.Pack2 => _bankPack2,
        BankPackImage.Pack3 => _bankPack3,
        BankPackImage.Pack4 => _bankPack4,
        BankPackImage.Pack5 => _bankPack5,
        BankPackImage.Hard1 => _bankHard1,
        BankPackImage.Hard2 => _bankHard2,
        BankPackImage.Hard3 => _bankHard3,
        BankPackImage.Hard4 => _bankHard4,
        BankPackImage.Hard5 => _bankHard5,
        BankPackImage.Hard6 => _bankHard6,
        BankPackImage.FreePack => _bankDaily,
        _ => null,
    };
}
