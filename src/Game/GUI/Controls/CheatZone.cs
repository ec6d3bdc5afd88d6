namespace VazuZududuv;

/// <summary>Six quick taps here bring up the buttons for testing, in builds made for testing.</summary>
public sealed class CheatZone : Behaviour, IPointerClickHandler
{
    const int Taps = 6;
    const float LongestPause = 0.5f;

    int clicksCount;
    float lastClickTime = float.NegativeInfinity;

    public void OnPointerClick(PointerEvent pointer)
    {
        clicksCount = Time.Now - lastClickTime < LongestPause ? clicksCount + 1 : 1;
        lastClickTime = Time.Now;
        if (clicksCount < Taps)
            return;
        clicksCount = 0;
        if (Game.Gui is { } gui && Game.Build.IsDebug)
            gui.IsCheatsVisible = true;
    }
}
