using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells that the library has new entries.</summary>
public class LibraryBubble : OwnedBubble<LibraryBubble>, IFieldGuiScaler
{
    const float Height = 1.75f;

    [Field] Button _button = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _button.Init(() => SelectSystem.SelectEntity(Entity), addDefaultSound: false);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);

        // The building's own offset holds the height of its roof already.
        SetPosition(entity.Has<FieldIconOffset>() ? default : new Vector3(0, Height, 0));
    }

    public void UpdateScale(float scale) => Object.LocalScale = new Vector3(scale);

    protected override void OnHide() => Release();
}
