/*
 * Lists the requirements of the player's present level, with experience as a line of its own.
 * Suggest and Open both end in OpenInternal, which only queues the window, and OnOpen does the
 * reading and filling. The order there matters: the requirement rows are made first, because the
 * experience line, the note for an empty list and the hint all depend on them. Opening hides the
 * field's GUI and closing brings it back.
 */
namespace VazuZududuv;

/// <summary>Shows what the player's level still asks for, as it is at the opening, and leads to each thing.</summary>
public class OlimpProgressionDialog : SingletonWindowBehaviour
{
    [Field] Image darkBackgroundImage = null!;
    [Field] Label _goalText = null!;
    [Field] Label _bonusText = null!;
    [Field] SceneObject _nothingLeft = null!;
    [Field] LevelHeader _header = null!;
    [Field] SceneObject objectContainer = null!;
    [Field] OlimpProgressionDialogItem olimpProgressionDialogItemPrefab = null!;
    [Field] StateLook experienceItem = null!;
    [Field] Label experienceItemDescriptionText = null!;
    [Field] Label experienceItemAmountText = null!;
    [Field] Image experienceItemDoneImage = null!;

    List<OlimpProgressionDialogItem> _olimpProgressionDialogItems = [];
    bool _withHint;

    /// <summary>
    /// Opening the dialog sets IsWayKnown once the experience is there, which turns this false and
    /// stops further suggestions.
    /// </summary>
    static bool IsNews => Game.Olimp is { IsExperienceCollected: true, IsWayKnown: false };

    /// <summary>Opens it as soon as the player rests, but only once a level.</summary>
    public static void Suggest()
    {
        if (IsNews)
            Game.Gui!.Hints.AddUnasked(static () =>
            {
                // Asked again because the player may have opened the dialog between the request
                // and this call.
                if (IsNews)
                    Open(withRandomHint: true);
            });
    }

    /// <param name="withRandomHint">An arrow points at the first thing that is missing.</param>
    public static void Open(bool withRandomHint) => GetInstance<OlimpProgressionDialog>().OpenInternal(withRandomHint);

    void OpenInternal(bool withHint)
    {
        // Kept in a field because the window opens later from the queue, and OnOpen has no
        // parameters.
        _withHint = withHint;
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        // Runs before the level and experience are read below, so the page shows the state that
        // this call leaves.
        Game.Olimp.CheckLevelUp();
        // An opening before the experience is complete leaves the flag as it was, so Suggest can
        // still bring the dialog up later.
        Game.Olimp.IsWayKnown |= Game.Olimp.IsExperienceCollected;
        Game.FieldView?.Gui?.Hide(includeResource: true);
        Utils.SetAlpha(darkBackgroundImage, 0);
        darkBackgroundImage.FadeTo(0.35f, 0.5f).Delay(0.1f).Ease(EaseKind.ExpoOut);

        var (profile, level) = (Game.BalanceManager.Profile, Game.PlayerProfile.GetPlayerLevel());
        var (experience, threshold) = (Resource.GetValue(Game.Settings.Resources.Experience), profile.GetXpForLevelUp(level));
        var isAtTop = level >= profile.GetMaxLevel();
        _goalText.Text = isAtTop ? Strings.Get("gui/progression/top") : Strings.Get("gui/progression/goal", ("level", Strings.Number(level + 1)));
        _bonusText.Text = Strings.Get(isAtTop ? "gui/progression/last_star" : "gui/progression/bonus");
        // The bar is capped at the threshold: 120 of 100 fills it as 100 of 100. FillExperience
        // gets the uncapped number.
        _header.Fill(level, Math.Min(experience, threshold), threshold).WhenDone(_header.Shake);
        FillRequirements();
        FillExperience(experience, threshold);
        experienceItem.Object.Active = !isAtTop;
        // Reads the container's state, which FillExperience has just set from the number of rows.
        _nothingLeft.Active = isAtTop && !objectContainer.Active;
        if (_withHint)
            ShowHint();
    }

    /// <summary>What is still to do comes first.</summary>
    void FillRequirements() => _olimpProgressionDialogItems = objectContainer.Fill(
        olimpProgressionDialogItemPrefab, Game.Olimp.GetOlimpProgressionItemInfos().OrderBy(static info => info.IsComplete), static (row, info) => row.Init(info));

    void FillExperience(int experience, int threshold)
    {
        var isCollected = experience >= threshold;
        experienceItemDescriptionText.Text = LevelTexts.GetExperience + " ";
        experienceItemAmountText.Text = AmountText.Held(experience, threshold);
        experienceItemDoneImage.Object.Active = isCollected;
        experienceItem.State = isCollected ? LookState.Done : LookState.Open;
        if (isCollected)
            objectContainer.MoveToBack();
        objectContainer.Active = _olimpProgressionDialogItems.Count > 0;
    }

    void ShowHint()
    {
        Game.Gui!.Hints.Clear();
        // Incomplete rows are sorted to the front, so this is the top row if anything is missing.
        // When every building is complete there is no arrow, even if experience is still short.
        if (_olimpProgressionDialogItems.Find(static row => !row.OlimpProgressionItemInfo.IsComplete) is { } missing)
            Game.Gui.Hints.Add(new Hint(missing.GetTargetForHint(), 90));
    }

    protected override void OnClosing() => Game.FieldView?.Gui?.Show();
}
