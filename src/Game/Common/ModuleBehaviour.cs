namespace VazuZududuv;

/// <summary>A piece of the field scene that the game root starts: the camera, the interface, a view.</summary>
public class ModuleBehaviour : Behaviour
{
    /// <summary>Called once, when the module's view is made.</summary>
    public virtual void OnInitialized() { }

    /// <summary>Called each time the module's view is shown.</summary>
    public virtual void OnActivated() { }

    public virtual void OnDeactivated() { }
}

/// <summary>Everything in the world that one island shows.</summary>
public class ViewModule : ModuleBehaviour
{
    [Field] SceneObject? container;

    public SceneObject Container => container ?? Object;
}

/// <summary>The interface that belongs to one view.</summary>
public class GuiModule : ModuleBehaviour
{
    [Field] SceneObject? container;

    public SceneObject Container => container ?? Object;
}
