namespace VazuZududuv;

/// <summary>Covers the screen while something has to be waited for. It stays until every <see cref="Show"/> has had its <see cref="Hide"/>.</summary>
public sealed class WaitPanel : Behaviour, IGuiBehaviour
{
    static readonly string[] _dots = ["", ".", ". .", ". . ."];

    [Field] Label waitText = null!;

    CanvasGroup canvas = null!;
    int show;

    public bool IsVisible => show > 0;

    protected override void OnCreated()
    {
        canvas = Object.GetOrAdd<CanvasGroup>();
        canvas.Alpha = 0;
    }

    public void Show()
    {
        show++;
        Object.Active = true;
    }

    public void Hide() => show = Math.Max(show - 1, 0);

    protected override void OnFrame()
    {
        waitText.Text = _dots[(int)(Time.Now * 2) % _dots.Length];
        if (canvas.StepFade(IsVisible))
            Object.Active = false;
    }
}
