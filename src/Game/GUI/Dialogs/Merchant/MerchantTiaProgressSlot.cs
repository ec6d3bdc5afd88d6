namespace VazuZududuv;

/// <summary>One of Tia's stars. It spins and turns golden when its deal is done.</summary>
public class MerchantTiaProgressSlot : Behaviour, IGuiBehaviour
{
    [Field] SceneObject _starTransform = null!;
    [Field] CanvasGroup _doneTransform = null!;
    [Field] Image? _doneLine;
    [Field] MerchantGiftGui _gift = null!;

    public DealSlotState State { get; private set; } = DealSlotState.Open;

    /// <param name="reward">Null for a star that brings none.</param>
    public void ShowGift(MerchantRewardGui? reward)
    {
        _gift.Object.Active = reward != null;
        if (reward != null)
            _gift.ShowGift(reward.Value);
    }

    /// <summary>A star that is done already is left to its spin, so that the next deal doesn't cut it short.</summary>
    public virtual void SetState(DealSlotState state)
    {
        if (state != DealSlotState.Done)
        {
            _doneTransform.Object.Active = false;
            _doneLine?.Object.Active = false;
        }
        else if (State != DealSlotState.Done)
            Delay.After(0.2, ShowAnim, this);
        State = state;
    }

    public virtual void ShowAnim()
    {
        (_doneTransform.Object.Active, _doneTransform.Alpha) = (true, 0);
        _doneTransform.FadeTo(1, 1.5f).Delay(1.2f).Ease(EaseKind.ExpoOut);
        Tween.Start(this, 2, t => _starTransform.LocalAngle = -360 * t).Delay(0.2f).Ease(new Engine.Ease(EaseKind.BackInOut, Amplitude: 1)).WhenDone(() =>
        {
            ShowLine(alpha: 0);
            _doneLine?.FadeTo(1, 0.8f).Ease(EaseKind.ExpoOut);
        });
    }

    public virtual void InstantShowDone()
    {
        (_doneTransform.Object.Active, State) = (true, DealSlotState.Done);
        ShowLine(alpha: 1);
    }

    void ShowLine(float alpha)
    {
        if (_doneLine != null)
            (_doneLine.Object.Active, _doneLine.Color) = (true, _doneLine.Color.WithAlpha(alpha));
    }
}
