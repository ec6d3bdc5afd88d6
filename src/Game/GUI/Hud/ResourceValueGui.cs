using System.Globalization;

namespace VazuZududuv;

/// <summary>Writes how much of a resource the player has into the label on its object, and counts along when that changes.</summary>
public class ResourceValueGui : EntityListener<ResourceView>
{
    [Lasting] static readonly RunningNumber<ResourceValueGui> textAnimation = new(static gui => gui.value, static (gui, value) => gui.Write(value));

    /// <summary>Left out where code calls <see cref="Initialize"/>.</summary>
    [Field] Settings resource;

    int value;
    Label text = null!;
    Entity _entity;
    string _formatString = "{0}";

    protected override void OnCreated() => text = Object.Get<Label>()!;

    protected override void OnEnabled()
    {
        if (resource.Value != Guid.Empty)
            Initialize(Resource.GetEntity(resource.Value), _formatString);
    }

    public void Initialize(Entity entity, string format = "{0}")
    {
        (_entity, _formatString, ListenEntity) = (entity, format, entity);
        UpdateValue();
    }

    public void UpdateValue()
    {
        if (!_entity.Match(out ResourceView view))
            return;
        ListenEntity = _entity;
        Animation.StopAnimations(Object);
        Write(view);
    }

    protected override void OnChanged(ResourceView view) => textAnimation.RunTo(this, view);

    void Write(int amount) => text.Text = string.Format(CultureInfo.CurrentCulture, _formatString, Strings.Number(value = amount));
}
