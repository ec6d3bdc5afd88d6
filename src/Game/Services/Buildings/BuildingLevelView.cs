using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The picture of a building at its level, and of its work.</summary>
public class BuildingLevelView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<BuildingLevelView>;

    public bool IsWorkAnimationPlay { get; private set; }

    public void UpdateView(Entity entity) { }

    /// <summary>Swaps in the new level with a bounce.</summary>
    public void RefreshWithAnimation(Entity entity) => UpdateView(entity);

    public void StartSession() => IsWorkAnimationPlay = true;

    public void StopSession() => IsWorkAnimationPlay = false;

    public void ResetDropSpriteRenderers() { }

    public void DropSprite(Sprite sprite) { }
}
