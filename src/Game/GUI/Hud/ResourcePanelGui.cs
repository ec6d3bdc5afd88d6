namespace VazuZududuv;

// Not built yet.
/// <summary>The counters along the top of the screen.</summary>
public class ResourcePanelGui : Behaviour, IGuiBehaviour
{
    public SceneObject GetRectTransform(Guid resource) => Object;

    public void Show() { }

    public void Hide() { }

    public void ShowExperiencePanel(bool show) { }

    public void ShowOnlyEnergyPanel() { }

    public void ShowPanels() { }

    public void SetInteract(bool interact) { }
}
