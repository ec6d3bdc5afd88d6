using System.Numerics;

namespace VazuZududuv;

/// <summary>Shows how long an object's work still takes, and offers to finish it at once.</summary>
public class HasteBubble : OwnedBubble<HasteBubble>, IFieldGuiScaler
{
    const float GardenSeconds = 5;

    [Field] Button _actionButton = null!;
    [Field] Button _adButton = null!;
    [Field] Image _iconImage = null!;
    [Field] Image _progress = null!;
    [Field] Label _priceText = null!;
    [Field] Label _freeText = null!;
    [Field] Label _nameText = null!;
    [Field] Label _timerText = null!;

    TimerHelper timerHelper;
    string currentLang = "";
    int _price = -1;

    public static HasteBubble ShowOver(Entity entity)
    {
        var bubble = Pool.GetInstance(Game.Gui!.HasteBubble, Game.FieldView!.Gui!.ContainerTop);
        bubble.Show(entity);

        // Only that of a bed was asked for. The others leave in front what the player has opened, or its click would pay their price.
        if (!entity.Has<GardenFieldSession>())
            bubble.Object.MoveToBack();
        entity.Set(bubble);
        return bubble;
    }

    /// <summary>What else hangs over the object has to stand that much higher, or this bubble would hide it.</summary>
    public static float HeightOver(Entity entity) =>
        entity.Match(out HasteBubble bubble) && !bubble.IsHiding ? bubble.Object.Gui!.Size.Y * bubble.Object.LocalScale.Y : 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        _actionButton.Init(OnActionClick, addDefaultSound: true);
        _adButton.Init(OnAdClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);
        (timerHelper, currentLang) = (new TimerHelper(_timerText), "");
        OnUpdate();
        if (entity.Has<GardenFieldSession>())
            HideAfter(GardenSeconds);
        UpdatePosition();
    }

    public void SetName(string name) => _nameText.Text = name;

    public void UpdateScale(float scale) { }

    public void PlaySelectAnimation(SceneObject view)
    {
        if (!Tween.IsPlaying(view))
            TweenSequence.Start(view)
                .Append(view.ScaleTo(new Vector3(1.2f), Animation.DefaultDuration / 2).Ease(EaseKind.CubicInOut))
                .Append(view.ScaleTo(Vector3.One, Animation.DefaultDuration).Ease(EaseKind.BounceOut));
    }

    protected override void OnUpdate()
    {
        if (IsHiding)
            return;
        if (Entity.Match(out Timer timer) && timerHelper.Update(timer.Remain))
            Refresh(timer);
        if (currentLang == Texts.Language)
            return;
        currentLang = Texts.Language;
        SetName(Strings.Name(Entity));
    }

    void Refresh(Timer timer)
    {
        var price = TimerHaste.GetPrice(timer);
        if (price != _price)
            HastePrice.Show(price, _actionButton, _priceText, _iconImage, _freeText);
        _price = price;
        _progress.FillAmount = timer.Share;
        _adButton.Object.Active = TimerHaste.IsAdOffered(price);
    }

    // The answer to a question or an ad may come when this bubble hangs over another object, so both remember theirs.

    void OnActionClick()
    {
        var (entity, wasFree) = (Entity, _price == 0);
        Haste(entity, () => GoOnInGarden(entity, wasFree));
    }

    void OnAdClick()
    {
        var entity = Entity;
        if (entity.Match(out Timer timer))
            Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.X2, () =>
            {
                if (!TimerHaste.IsRunning(entity, timer))
                    return;
                TimerHaste.Finish(entity);
                TakeOff(entity);
                GoOnInGarden(entity, wasFree: false);
            });
    }

    static void Haste(Entity entity, Action? onComplete) => TimerHaste.Buy(entity, (seconds, price) =>
    {
        Analytics.SendOnHasteAnalyticsEvent("haste", entity.GetId() ?? "", seconds, price);
        TakeOff(entity);
        onComplete?.Invoke();
    });

    static void TakeOff(Entity entity)
    {
        if (entity.Match(out HasteBubble bubble))
            bubble.Hide();
        entity.Remove<HasteBubble>();
    }

    /// <summary>What is free is done for all beds at once. Who has paid for one is shown the next with the same crop.</summary>
    static void GoOnInGarden(Entity bed, bool wasFree)
    {
        if (!bed.Match(out GardenFieldSession hastened))
            return;
        foreach (var (other, crop, timer) in Game.CurrentWorld.Group().Enumerate<GardenFieldSession, Timer>())
        {
            var isFree = TimerHaste.GetPrice(timer) == 0;
            if (wasFree && isFree)
                Haste(other, null);
            else if (!wasFree && !isFree && crop.Resource == hastened.Resource)
            {
                Hint.BringIntoView(other, 1);
                // A second selection would put its bubble away.
                if (other.Match(out HasteBubble bubble) && !bubble.IsHiding)
                    return;
                SelectSystem.SelectEntity(other);
                return;
            }
        }
    }

    /// <summary>A panel that was opened in the meantime keeps its selection.</summary>
    protected override void OnReleased()
    {
        if (!Entity.Has<BaseFieldGui>())
            Entity.Remove<Select>();
    }
}
