using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The buttons over an object that is being placed.</summary>
public class ConfirmGui : Behaviour, IViewComponent
{
    /// <summary>A building, a decoration or a bomb is being placed.</summary>
    public static bool IsMovingEntityWindow;

    public void Show(Entity entity) => Object.Active = true;

    public void Close() => Object.Active = false;
}
