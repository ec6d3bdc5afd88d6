namespace VazuZududuv;

/// <summary>Sells one offer, and closes when that is over.</summary>
public class OffersDialog : WindowBehaviour
{
    [Field] OfferTerms _terms = null!;
    [Field] Label _remark = null!;
    [Field] Label _timerText = null!;
    [Field] Label _caption = null!;
    [Field] SceneObject _signature = null!;

    Entity _entity;
    TimeText _time;

    /// <summary>For what opens by itself after a wait, in which the offer may have been bought or looked at.</summary>
    public static void OpenUnasked(Entity offer)
    {
        if (offer.Has<ActiveTag>() && Game.Gui != null && !OffersSystem.IsOpenOrQueued<OffersDialog>())
            SingletonWindowBehaviour.GetInstance<OffersDialog>().Open(offer);
    }

    public void Open(Entity offer)
    {
        _entity = offer;
        _terms.Show(offer);
        var isDaily = offer.Has<DailyOfferTag>();
        _caption.Text = Strings.Get(isDaily ? "gui/stall/header" : "gui/lot/header");
        _signature.Active = !isDaily;
        _remark.Text = OffersSystem.DescriptionOf(offer) is not { } description ? "" : Strings.Get(isDaily ? "gui/stall/note" : $"offers/{description.Name}_descr");
        Enqueue(WindowPriority.Low);
    }

    /// <summary>Lets the island shine through again, ahead of the closing.</summary>
    public void HideAnimation() => Shade?.FadeTo(0, 0.1f).Ease(EaseKind.ExpoOut);

    /// <summary>A bought offer keeps its timer, but must not be sold again.</summary>
    protected override void OnFrame()
    {
        if (_entity.Match(out Timer timer) && _entity.Has<ActiveTag>())
            _time.Show(_timerText, timer.Remain);
        else
            Close();
    }
}
