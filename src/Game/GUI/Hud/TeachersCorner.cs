namespace VazuZududuv;

/// <summary>The buttons of a lower corner fade while a lesson's speaker stands there: their scraps would look out from behind him.</summary>
public sealed class TeachersCorner : Behaviour, IGuiBehaviour
{
    [Field] Orientation _side;

    CanvasGroup _canvas = null!;

    protected override void OnCreated() => _canvas = Object.GetOrAdd<CanvasGroup>();

    protected override void OnFrame() => _canvas.StepFade(isShown: Game.Gui?.Teacher.StandsAt(_side) != true);
}
