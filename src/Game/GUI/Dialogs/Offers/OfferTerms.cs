using System.Numerics;

namespace VazuZududuv;

/// <summary>What every offer shows, in a window of its own or on a card: its name, its goods, how much more they are, and its price.</summary>
public sealed class OfferTerms : Behaviour, IGuiBehaviour
{
    [Field] Label _name = null!;

    /// <summary>The first few goods look out of the offer's picture.</summary>
    [Field] EntityImage[] _heap = [];
    [Field] SceneObject _rewards = null!;
    [Field] ResourceCountGui _rewardTemplate = null!;
    [Field] Label _badgeText = null!;
    [Field] Button _buyButton = null!;
    [Field] Label _priceText = null!;

    /// <summary>Where there is one, energy and crystals share a place.</summary>
    [Field] OfferComboSlot? _combo;
    [Field] bool _needX;

    /// <summary>More places than these shrink together.</summary>
    [Field] float _room = 4;

    Entity _entity;

    protected override void OnCreated() => _buyButton.Init(() => OffersSystem.Buy(_entity), addDefaultSound: true);

    public void Show(Entity entity)
    {
        _entity = entity;
        var offer = OffersSystem.DescriptionOf(entity);
        _name.Text = offer == null ? "" : Strings.Get("offers/" + offer.Name);
        _priceText.Text = offer == null ? "" : Game.IAP.GetPriceText(offer.InAppId, offer.Price);
        _badgeText.Text = Strings.Get("gui/offer_bonus", ("count", Strings.Number(offer?.Bonus ?? 0)));
        _badgeText.Object.Parent!.Active = offer?.Bonus > 0 && !entity.Has<Purchased>();
        ShowGoods([.. (offer?.Reward ?? []).Values]);
    }

    void ShowGoods(List<ResourceMeta> goods)
    {
        for (var i = 0; i < _heap.Length; i++)
            if (_heap[i].Object.Active = goods.Count > 0)
                _heap[i].Init(goods[Math.Min(i, goods.Count - 1)].Guid);
        _rewards.Parent!.LocalScale = new Vector3(Math.Min(_room / goods.Count, 1));

        var known = Game.Settings.Resources;
        var (energy, hard) = (goods.Find(good => good.Guid == known.Energy), goods.Find(good => good.Guid == known.Hard));
        _combo?.Object.Active = energy != null && hard != null;
        if (_combo != null && energy != null && hard != null)
        {
            _combo.AddEnergy(energy.Count);
            _combo.AddCrystals(hard.Count);
            goods.RemoveAll(good => good == energy || good == hard);
        }
        _rewards.Active = goods.Count > 0;
        _rewards.Fill(_rewardTemplate, goods, (slot, good) => slot.Initialize(good, _needX));
    }
}
