/*
 * Shows or hides the boost timer according to the home world's EnergyBoost, at once or by fading,
 * with canvas.Interactable as the mark of being shown.
 */
namespace VazuZududuv;

/// <summary>Shows for how long energy stays cheaper. It counts as hidden as soon as it begins to go.</summary>
public class EnergyBoostIcon : Behaviour, IGuiBehaviour
{
    [Field] TimeGui timeGui = null!;

    CanvasGroup canvas = null!;

    protected override void OnCreated()
    {
        canvas = Object.GetOrAdd<CanvasGroup>();
        Object.Get<Button>()!.Init(OnClick, addDefaultSound: true);
    }

    public void Show(bool fast)
    {
        // A boost that ends exactly now counts as over.
        if (!Game.HomeWorld.Singleton.Match(out EnergyBoost boost) || boost.EndTime <= Game.GetServerTime())
        {
            Hide(fast);
            return;
        }
        Object.Active = canvas.Interactable = true;
        timeGui.Init(boost.EndTime, true);
        // Stops a fade-out still on its way, which would work against this showing.
        Tween.StopAll(canvas);
        if (fast)
            canvas.Alpha = 1;
        else
            canvas.FadeTo(1);
    }

    public void Hide(bool fast)
    {
        // A repeated call ends here, so it doesn't restart a fade-out that is already running.
        if (!canvas.Interactable)
            return;
        canvas.Interactable = false;
        Tween.StopAll(canvas);
        if (fast)
            (canvas.Alpha, Object.Active) = (0, false);
        else
            canvas.FadeTo(0).WhenDone(() => Object.Active = false);
    }

    public void OnClick() => SingletonWindowBehaviour.GetInstance<EnergyBoostDialog>().Open();
}
