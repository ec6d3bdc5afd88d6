namespace VazuZududuv;

/// <summary>Lets a lesson find its object by name.</summary>
public class TutorialGui : Behaviour, IGuiBehaviour, ITutorialGui
{
    public string Name => Object.Name;
    public GuiRect RectTransform => Object.Gui!;

    protected override void OnEnabled() => Game.Tutorial?.RegistrationGui(this);

    protected override void OnDisabled() => Game.Tutorial?.RemoveGui(this);
}
