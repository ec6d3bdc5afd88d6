namespace VazuZududuv;

/// <summary>Lets its element pulse for a few seconds.</summary>
public class HighlightGui : Behaviour, IGuiBehaviour
{
    public void Highlight() => Object.GetOrAdd<CanvasGroup>().DOAlpha(0.5f).Time(0.5f).Ease(Flow.Ease.SineInOut).Loop(Animation.LoopType.PingPong, 8);
}
