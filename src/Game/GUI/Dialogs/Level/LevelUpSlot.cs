using System.Numerics;

namespace VazuZududuv;

/// <summary>Something that a celebration shows. It is unseen until its turn, and then springs up.</summary>
public abstract class LevelUpSlot : Behaviour, IGuiBehaviour
{
    [Field] CanvasGroup _canvas = null!;

    public void Show(float delay)
    {
        Object.LocalScale = new Vector3(0.5f, 0.5f, 1);
        _canvas.FadeTo(1, 0.5f).Ease(EaseKind.SineOut).Delay(delay);
        Object.ScaleTo(1, 0.8f).Ease(Engine.Ease.Elastic(3, 0.8f)).Delay(delay);
    }

    /// <summary>A slot from the pool may still be springing for its last dialog.</summary>
    protected void Hide()
    {
        Tween.StopAll(_canvas);
        Tween.StopAll(Object);
        _canvas.Alpha = 0;
    }
}

/// <summary>A resource that can be made or found from now on.</summary>
public class LevelUpResourceSlot : LevelUpSlot
{
    [Field] EntityImage _icon = null!;
    [Field] Label _nameText = null!;

    public void Initialize(Entity entity)
    {
        Hide();
        _icon.Init(entity);
        _nameText.Text = Strings.Name(entity);
    }
}

/// <summary>One part of a level's reward.</summary>
public class LevelUpRewardResource : LevelUpSlot
{
    [Field] ResourceCountGui _resourceCountGui = null!;

    public void Initialize(ResourceMeta resourceMeta)
    {
        Hide();
        _resourceCountGui.Initialize(resourceMeta, needX: true);
    }
}
