namespace VazuZududuv;

// Not built yet.
/// <summary>Leads a new player by the hand. There is no tutorial yet, so none is running and all are done.</summary>
public class TutorialService : Behaviour
{
    /// <summary>The only field object that taps may reach, if one is set.</summary>
    public Entity FieldEntity;
    public bool FieldIgnoreTap;

    /// <summary>Explains experience that lies on the field.</summary>
    [Field] public TutorialSettings? starExpTutorial;

    /// <summary>The overlay with the arrow and the hand.</summary>
    public TutorialDialog? Dialog => null;

    public int TutorialsCount => 0;

    readonly List<ITutorialGui> _elements = [];

    // Quitting, minimising and travelling save in the middle of a tutorial, so a loaded TutorialComponent may have no actions.
    public void Initialize() { }

    /// <summary>Makes an element of the interface known, so that a step can point at it by its name.</summary>
    public void RegistrationGui(ITutorialGui element) => _elements.Add(element);

    public void RemoveGui(ITutorialGui element) => _elements.Remove(element);

    public void HideComponents() { }

    public virtual bool IsTutorialActive() => false;

    public bool IsTutorialActiveStarted() => false;

    public bool IsDefaultTutorialFinished() => true;

    public bool IsProductionWindowTutorial() => false;

    public void FinishTutorial() { }
}
