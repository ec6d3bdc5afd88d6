/*
 * Floats over an entity and selects it when pressed; Show fades the bubble in for the entity
 * before placing it, and hiding releases the bubble.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells that a friend waits on the porch to play.</summary>
public class Match3Bubble : OwnedBubble<Match3Bubble>, IFieldGuiScaler
{
    [Field] Button _button = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _button.Init(() => SelectSystem.SelectEntity(Entity), addDefaultSound: false);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);
        UpdatePosition();
    }

    public void UpdateScale(float scale) => Object.LocalScale = new Vector3(scale);

    protected override void OnHide() => Release();
}
