/*
 * Plays the list of met requirements as one animation and then waits for a click to go on.
 * Initialize fills the lines, then builds a single sequence: the flags, the headings, each line in
 * turn, and the text that invites to continue. Close does nothing until that sequence has ended,
 * and then hands control to the caller's callback while the page fades.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The first page of a celebration. It ticks off, one after another, what the level that was left had asked for.</summary>
public class RequirementsForLevelUpDialog : Behaviour, IGuiBehaviour
{
    const float FadeSeconds = 0.25f;
    /// <summary>
    /// How far above its resting place a flag starts.
    /// </summary>
    const float FlagsDrop = 1000;

    [Field] CanvasGroup contentCanvasGroup = null!;
    [Field] SceneObject flagsLeftRectTransform = null!;
    [Field] SceneObject flagsRightRectTransform = null!;
    [Field] Label levelUpText = null!;
    [Field] Label requirementsText = null!;
    [Field] Image separatorUpImage = null!;
    [Field] Image separatorDownImage = null!;
    [Field] CanvasGroup contentAreaCanvasGroup = null!;
    [Field] RequirementsForLevelUpDialogItem experienceItem = null!;
    [Field] Label experienceItemLevelText = null!;
    [Field] SceneObject contentAreaTransform = null!;
    [Field] RequirementsForLevelUpDialogItem requirementsForLevelUpDialogItemPrefab = null!;
    [Field] Label continueText = null!;
    [Field] Button closeButton = null!;

    List<RequirementsForLevelUpDialogItem> _requirementsForLevelUpDialogItems = [];
    /// <summary>
    /// Set at the end of the sequence; until then Close ignores clicks.
    /// </summary>
    bool _animationCompleted;
    Action _onComplete = null!;

    protected override void OnCreated() => closeButton.Init(Close, addDefaultSound: true);

    /// <param name="level">The level that was left.</param>
    /// <param name="experience">What the player had before the new level took its share.</param>
    public void Initialize(int level, int experience, Action onComplete)
    {
        (_onComplete, Object.Active, closeButton.Interactable) = (onComplete, true, true);
        experienceItemLevelText.Text = Strings.Number(level);
        experienceItem.Initialize(1, $"{LevelTexts.GetExperience} {AmountText.Held(experience, Game.BalanceManager.Profile.GetXpForLevelUp(level))}");

        // The experience line has number 1, and the counter goes up before each use, so the
        // requirements start at 2.
        var number = 1;
        _requirementsForLevelUpDialogItems = contentAreaTransform.Fill(
            requirementsForLevelUpDialogItemPrefab, Game.Olimp.GetRequirementsListByLevel(level) ?? [], (item, info) => item.Initialize(++number, info));

        var sequence = Enter();
        // Each line appends to the same sequence, so a line starts only after the one before it.
        // Experience goes first to match its number.
        foreach (var item in _requirementsForLevelUpDialogItems.Prepend(experienceItem))
            item.PlayAnimation(sequence);
        sequence.Append(FadeIn(continueText)).WhenDone(() => _animationCompleted = true);
    }

    /// <summary>The flags fall, and the words appear between them.</summary>
    TweenSequence Enter()
    {
        // Hidden at once, because its fade comes only after the flags have fallen.
        contentAreaCanvasGroup.Alpha = 0;
        return TweenSequence.Start(this)
            .Append(Drop(flagsLeftRectTransform)).Join(Drop(flagsRightRectTransform))
            .Append(FadeIn(levelUpText)).Join(FadeIn(requirementsText)).Join(FadeIn(separatorUpImage)).Join(FadeIn(separatorDownImage))
            .Join(contentAreaCanvasGroup.FadeTo(1, FadeSeconds))
            .Pause(0.2f);
    }

    static Tween Drop(SceneObject flag)
    {
        // The resting place must be read before the flag is moved. A flag resting at height 200 is
        // put at 1200 and falls back to 200.
        var rest = flag.Gui!.AnchoredPosition;
        flag.Gui.AnchoredPosition = rest + new Vector2(0, FlagsDrop);
        return flag.MoveAnchoredTo(rest, 0.8f).Ease(EaseKind.BounceOut);
    }

    static Tween FadeIn(Renderer part)
    {
        // Takes effect while the sequence is being built, so a part whose fade comes late, such as
        // the continue text, is unseen from the start.
        Utils.SetAlpha(part, 0);
        return part.FadeTo(1, FadeSeconds);
    }

    public void Close()
    {
        // The second test stops further clicks during the fade, so the callback runs once for each
        // time the page is shown.
        if (!_animationCompleted || !closeButton.Interactable)
            return;
        closeButton.Interactable = false;
        contentCanvasGroup.FadeTo(0, FadeSeconds).WhenDone(() => Object.Active = false);
        // Called without waiting for the fade, so what follows starts while this page is still
        // disappearing.
        _onComplete();
    }
}
