using System.Numerics;

namespace VazuZududuv;

/// <summary>One goal in a quest's tooltip: its picture and its words, how far it is, and a tick or a magnifier.</summary>
public class QuestGoalSlot : Behaviour, IGuiBehaviour
{
    const float HighlightDelay = 0.2f;
    const float HighlightTime = 0.33f;

    static readonly Color _highlightColor = new(1, 0.92156863f, 0.015686275f);

    [Field] EntityImage _image = null!;
    [Field] SceneObject _doneIcon = null!;
    [Field] SceneObject _magnifierIcon = null!;
    [Field] Label _conutText = null!;
    [Field] Label _words = null!;
    [Field] Button _magnifierButton = null!;

    Goals.Goal _goal = null!;
    QuestTooltip? _tooltip;

    public bool IsDone { get; private set; }

    protected override void OnCreated() => _magnifierButton.Init(OnTap, addDefaultSound: true);

    public void Initialize(QuestTooltip? tooltip, Goals.Goal goal, bool isQuestDone, bool highlightProgress)
    {
        (_tooltip, _goal) = (tooltip, goal);
        goal.SetIcon(_image);
        _image.Object.LocalScale = new Vector3(goal.GetScale());
        _words.Text = GoalWords.Of(goal, _image.entity);
        _words.Object.Active = _words.Text.Length > 0;
        _conutText.Text = $"{Strings.Number(Math.Max(Math.Min(goal.CurrentValue, goal.NeedValue), 0))}/{Strings.Number(goal.NeedValue)}";
        IsDone = goal.CurrentValue >= goal.NeedValue;
        _doneIcon.Active = IsDone && !isQuestDone;
        _magnifierIcon.Active = !IsDone && !isQuestDone;
        if (highlightProgress)
            HighlightProgress();
    }

    public void HighlightProgress()
    {
        Tween.StopAll(_conutText);
        Tween.StopAll(_conutText.Object);
        (_conutText.Object.LocalScale, _conutText.Color) = (Vector3.One, Color.White);
        ThereAndBack(_conutText.Object.ScaleTo(1.3f, HighlightTime));
        ThereAndBack(_conutText.ColorTo(_highlightColor, HighlightTime));
    }

    static void ThereAndBack(Tween tween) => tween.Delay(HighlightDelay).Ease(EaseKind.SineInOut).Loops(2, LoopMode.BackAndForth);

    public void CancelAutoHide() => _tooltip?.CancelAutoHide();

    public void SetHideByClick(bool value) => _tooltip?.SetHideByClick(value);

    /// <summary>The tutorial presses the magnifier.</summary>
    public void DoClick() => OnButtonClick();

    void OnTap()
    {
        if (_tooltip is { IsUnnoticed: true })
            _tooltip.Hide();
        else
            OnButtonClick();
    }

    void OnButtonClick()
    {
        // A quest that waits for a new level to be celebrated still shows its goals as they were.
        if (IsDone || _goal.IsCompleted)
            return;
        // Who asks for another way has given up the one before.
        Hints.Resource.Forget();
        _goal.ShowHints();
        _tooltip?.Hide();
    }
}
