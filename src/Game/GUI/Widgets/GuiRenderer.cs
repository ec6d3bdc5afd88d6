namespace VazuZududuv;

/// <summary>Lets sprites of the world that stand inside the interface fade with the groups above them.</summary>
public sealed class GuiRenderer : Behaviour
{
    List<SpriteRenderer> spriteRenderers = [];

    protected override void OnStarted() => spriteRenderers = Object.GetAllInChildren<SpriteRenderer>(includeInactive: true);

    protected override void OnFrame()
    {
        var alpha = Object.GetInParents<CanvasGroup>()?.WholeAlpha ?? 1;
        foreach (var renderer in spriteRenderers)
            Utils.SetAlpha(renderer, alpha);
    }
}
