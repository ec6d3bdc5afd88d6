using System.Numerics;

namespace VazuZududuv;

/// <summary>A pack's card. It can be turned over: its back says what the things in the pack are good for.</summary>
public class BankDialogItem : Behaviour, IGuiBehaviour
{
    const float EdgeOnAngle = 2;

    [Field] SceneObject front = null!;
    [Field] SceneObject back = null!;
    [Field] Button? infoButton;
    [Field] Button? buyButton;
    [Field] SceneObject? customBadge;
    [Field] Label _name = null!;
    [Field] Label _price = null!;
    [Field] SceneObject _goods = null!;
    [Field] BankDialogGood _goodTemplate = null!;

    string inApp = "";

    public SceneObject? CustomBadge => customBadge;

    protected override void OnCreated()
    {
        infoButton?.Init(OnInfoClick, addDefaultSound: true);
        buyButton?.Init(OnBuyClick, addDefaultSound: true);
    }

    public void Init(BankItemDescription pack)
    {
        (inApp, _name.Text) = (pack.InAppId, Strings.Bank.PackName(pack.Name));
        _price.Text = Game.IAP.GetPriceText(pack.InAppId, pack.Price);
        _goods.Fill(_goodTemplate, pack.Reward.Values, static (slot, good) => slot.Init(good.Guid));
    }

    /// <summary>A card that turns is seen getting narrow, and changes sides when it stands edge on.</summary>
    public void OnInfoClick()
    {
        infoButton?.Interactable = false;
        Turn(width: 0, EdgeOnAngle).WhenDone(() =>
        {
            (front.Active, back.Active) = (!front.Active, front.Active);
            Turn(width: 1, angle: 0).WhenDone(() => infoButton?.Interactable = true);
        });
    }

    Tween Turn(float width, float angle)
    {
        Object.TurnTo(angle, Animation.DefaultDuration);
        return Object.ScaleTo(new Vector3(width, 1, 1), Animation.DefaultDuration);
    }

    public void OnBuyClick()
    {
        Bank.ReportClick(inApp);
        Game.IAP.Purchase(inApp, default);
    }
}
