using VazuZududuv.Tutorial;

namespace VazuZududuv;

/// <summary>A button that the tutorial can find by its name. While a step is under way, only the button that it asks for answers.</summary>
public class GameButton : Button, ITutorialGui
{
    public string Name => Object.Name;
    public GuiRect RectTransform => Object.Gui!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Game.Tutorial?.RegistrationGui(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Game.Tutorial?.RemoveGui(this);
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        if (IsAllowed())
            base.OnPointerClick(pointer);
    }

    bool IsAllowed()
    {
        var tutorials = Game.CurrentWorld.Group<TutorialComponent>();
        foreach (var (_, tutorial, stage) in tutorials.Enumerate<TutorialComponent, QuestStageRuntime>())
            if (tutorial.StepAt(stage) is not { IsStarted: true } step || step is UIClickAction click && click.UIName == Name)
                return true;
        return !tutorials.HasEntities();
    }
}
