namespace VazuZududuv;

// Not built yet.
/// <summary>Shows the player where to go next.</summary>
public class Hint
{
    public Hint() { }

    /// <summary>With one arrow at an element of the interface, turned by so many degrees.</summary>
    public Hint(SceneObject obj, float rotation) { }

    public virtual bool IsActive => false;

    public virtual void Update() { }

    public virtual void Hide() { }
}
