using System.Numerics;

namespace VazuZududuv;

/// <summary>Lies at the port while its merchant has an offer. Its bubble tells whether the player has what a card asks for.</summary>
public class MerchantShip : PrefabView, IClickableFieldObject
{
    [Field] SceneObject _bubbleTransform = null!;
    [Field] SceneObject _readyState = null!;
    [Field] SceneObject _notReadyState = null!;
    [Field] MerchantShipAnimator _shipAnimator = null!;

    /// <summary>From its coming until it casts off.</summary>
    bool _isActive;
    bool _isMoored;
    Entity _merchantEntity;

    public void Show(Entity entity)
    {
        (_merchantEntity, _isActive, _isMoored) = (entity, true, false);
        Object.LocalPosition = Vector3.Zero;
        _bubbleTransform.Active = false;
        _shipAnimator.Initialize(OnArrive, OnHide);
        if (Object.IsActive)
            SailIn();
    }

    /// <summary>The story may keep the berth hidden; the ship comes when that is over.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (_isActive)
            SailIn();
    }

    void SailIn()
    {
        _shipAnimator.Arrive();
        Game.Settings.Sounds.Game.ShipArriving.Play(fadeIn: true);
    }

    void OnArrive()
    {
        _isMoored = true;
        Game.CurrentWorld.Group<Without<BuildStage>>().ForeachDeprecated<PortView>(static port => port.StartWork());
    }

    /// <summary>The offer is read anew, because a new level replaces it while the ship lies here.</summary>
    protected override void OnFrame()
    {
        if (!_isActive || !_merchantEntity.Match(out Merchant merchant))
            return;
        _bubbleTransform.Active = _isMoored && !Game.FieldView!.Gui!.AreBubblesPutAway;
        _readyState.Active = merchant.CanDeliver;
        _notReadyState.Active = !_readyState.Active;
    }

    public void OnClick(Vector2 worldPoint)
    {
        if (_isActive && !Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(MerchantDialog)))
            SingletonWindowBehaviour.GetInstance<MerchantDialog>().Show(_merchantEntity);
    }

    public void Hide()
    {
        _isActive = _bubbleTransform.Active = false;
        Game.CurrentWorld.Group().ForeachDeprecated<PortView>(static port => port.StopWork());
        if (!Object.IsActive)
        {
            OnHide();
            return;
        }
        _shipAnimator.Departure();
        Game.Settings.Sounds.Game.ShipDeparting.Play(fadeIn: true);
    }

    /// <summary>The next ship is hours away, so the pool needn't keep this one.</summary>
    void OnHide() => Object.Destroy();
}
