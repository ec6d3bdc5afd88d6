using System.Numerics;

namespace VazuZududuv;

/// <summary>The panel over an animal or a pet: what it eats, or how long it still rests and what it costs not to wait.</summary>
public class AnimalGui : AnchoredBubble, IFieldGui, IFieldGuiScaler
{
    const float ScaleMultiplier = 0.5f;
    const float AdWaitSeconds = 1.5f;

    [Field] Button _buttonDeal = null!;
    [Field] Button _buttonHaste = null!;
    [Field] Button _buttonAd = null!;
    [Field] EntityImage _icon = null!;
    [Field] SceneObject _scaleTransform = null!;
    [Field] Label _dealText = null!;
    [Field] Label _costText = null!;
    [Field] Image _costIcon = null!;
    [Field] Label _freeText = null!;

    /// <summary>For so many seconds the panel stays as it is.</summary>
    float updateWait;
    ResourceMeta? _requiredResource;

    // The deal button says either the time left or the food held.
    TimerHelper _shownTime;
    int? _shownFood;

    public static AnimalGui ShowOver(Entity entity)
    {
        var panel = Pool.GetInstance(Game.Gui!.AnimalGui, GameBehaviour.GuiContainer);
        if (entity.Has<Select>())
            panel.BringToFront();
        panel.Show(entity);
        return panel;
    }

    /// <summary>The one that was asked for. The panels of a herd overlap, and the price of work under way could take its click.</summary>
    public void BringToFront()
    {
        Object.Parent = Game.FieldView!.Gui!.ContainerTop;
        Object.MoveToFront();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _buttonDeal.Init(OnDealClick, addDefaultSound: true);
        _buttonHaste.Init(OnHasteClick, addDefaultSound: true);
        _buttonAd.Init(OnAdClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);

        // An animal gets hungry by itself, and the player may be placing something.
        if (Game.FieldView!.IsPlacing)
            StandAside(true);

        (updateWait, _shownTime, _shownFood) = (0, new TimerHelper(_dealText), null);
        _requiredResource = Feeding.GetFood(entity);
        _icon.Init(_requiredResource?.Guid ?? Guid.Empty);
        if ((entity.Match(out AnimalView animal) ? animal : entity.Match(out PetView pet) ? pet : null) is { } view)
            _target.SetTarget(new TargetTransform(view.GuiPosition));
        Refresh();
    }

    public void UpdateScale(float scale) => _scaleTransform.LocalScale = new Vector3(scale * ScaleMultiplier);

    protected override void OnFrame()
    {
        // A lesson puts the bubbles away, but one that shows an animal is about this panel.
        _canvas.IgnoreParentGroups = Game.Tutorial is { } lessons && lessons.FieldEntity == Entity;
        if (updateWait > 0)
            updateWait -= Time.Delta;
        else if (!IsHiding)
            Refresh();
    }

    void Refresh()
    {
        if (Entity.Match(out Timer timer))
            ShowRest(timer);
        else if (_requiredResource != null)
            ShowFood(_requiredResource);
    }

    void ShowRest(Timer timer)
    {
        if (!_shownTime.Update(timer.Remain))
            return;
        _shownFood = null;
        var price = TimerHaste.GetPrice(timer);
        HastePrice.Show(price, _buttonHaste, _costText, _costIcon, _freeText);
        _buttonAd.Object.Active = TimerHaste.IsAdOffered(price);
        _buttonHaste.Object.Active = !_buttonAd.Object.Active;
    }

    void ShowFood(ResourceMeta food)
    {
        var held = Resource.GetValue(food.Guid);
        if (held == _shownFood)
            return;
        (_shownFood, _shownTime) = (held, new TimerHelper(_dealText));
        _buttonAd.Object.Active = _buttonHaste.Object.Active = false;
        _dealText.Text = AmountText.Held(held, food.Count);
    }

    void OnDealClick() => Feeding.Feed(Entity, _icon.Object.Position);

    void OnHasteClick() => Feeding.Haste(Entity);

    void OnAdClick()
    {
        // When the ad is over, this panel may hang over another animal.
        var creature = Entity;
        if (!creature.Match(out Timer timer))
            return;
        updateWait += AdWaitSeconds;
        Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.X2, () =>
        {
            updateWait = 0;
            if (TimerHaste.IsRunning(creature, timer))
                Feeding.EndRest(creature);
        });
    }
}
