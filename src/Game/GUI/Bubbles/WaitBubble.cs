/*
 * Takes a bubble from the pool, attaches it to the entity and fills it from the entity's Timer and
 * ObstacleBalance. ShowOver is the way in; Show draws the first countdown, and later OnUpdate
 * calls keep the label and the bar in step with the timer. Hiding releases the bubble, and the
 * release takes Select off the entity.
 */
namespace VazuZududuv;

/// <summary>Shows for a moment when a picked obstacle bears again, and offers to skip the wait.</summary>
public class WaitBubble : OwnedBubble<WaitBubble>, IFieldGuiScaler
{
    [Field] Button _actionButton = null!;
    [Field] Image _resource = null!;
    [Field] Image _iconImage = null!;
    [Field] Image _progress = null!;
    [Field] Label _priceText = null!;
    [Field] Label _freeText = null!;
    [Field] Label _timerText = null!;

    TimerHelper _remain;

    protected override void OnCreated()
    {
        base.OnCreated();
        _actionButton.Init(OnActionClick, addDefaultSound: true);
    }

    /// <summary>What lies under clouds gets none.</summary>
    public static void ShowOver(Entity entity)
    {
        var field = Game.FieldView!;
        if (field.IsUnderFog(entity))
            return;
        var bubble = Pool.GetInstance(Game.Gui!.WaitBubble, field.Gui!.ContainerTop);
        entity.Add(bubble);
        bubble.Show(entity);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);
        UpdatePosition();
        HideAfter(AutoCloseSeconds);
        // Made anew before the first OnUpdate, so that a pooled bubble doesn't go on from its
        // previous object's countdown.
        _remain = new TimerHelper(_timerText);
        OnUpdate();
        if (!entity.Match(out Timer timer, out ObstacleBalance obstacle))
            return;
        HastePrice.Show(TimerHaste.GetPrice(timer), _actionButton, _priceText, _iconImage, _freeText);
        if (obstacle.RevenueResources?.Values.FirstOrDefault() is { } fruit && Game.Settings.TryGet(fruit.Guid, out GuiImageLazyLoad picture))
            _resource.Sprite = picture.Sprite;
    }

    public void UpdateScale(float scale) { }

    protected override void OnUpdate()
    {
        // The bar moves only when the helper's Update returns true; otherwise it keeps its last
        // fill.
        if (Entity.Match(out Timer timer) && _remain.Update(timer.Remain))
            _progress.FillAmount = timer.Share;
    }

    void OnActionClick()
    {
        // Kept in a local, because by the time the purchase answers this bubble may serve another
        // object. The callback hides whichever WaitBubble the entity holds then, if any.
        var entity = Entity;
        TimerHaste.Buy(entity, (_, _) =>
        {
            if (entity.Match(out WaitBubble bubble))
                bubble.Hide();
        });
    }

    protected override void OnHide() => Release();

    protected override void OnReleased() => Entity.Remove<Select>();
}
