namespace VazuZududuv;

/// <summary>Sails the ship in and out. The clips call <see cref="OnArrive"/> and <see cref="OnHide"/> at their ends.</summary>
public class MerchantShipAnimator : Behaviour
{
    Animator _shipAnimator = null!;
    Action _onArrival = static () => { };
    Action _onHide = static () => { };

    public void Initialize(Action onArrival, Action onHide)
    {
        (_shipAnimator, _onArrival, _onHide) = (Object.Get<Animator>()!, onArrival, onHide);
        _shipAnimator.Play("default");
    }

    public void Arrive() => _shipAnimator.Trigger("arrival");

    public void Departure() => _shipAnimator.Trigger("departure");

    public void OnArrive() => _onArrival();

    public void OnHide() => _onHide();
}
