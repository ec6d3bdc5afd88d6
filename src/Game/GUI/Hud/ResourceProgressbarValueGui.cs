/*
 * Shows one resource as a bar and, where there is a label, as a number. The entity comes from the
 * field on enabling or from Initialize; UpdateValue then writes the present amount at once and
 * starts listening. Later changes arrive in OnChanged, which lets number and bar run to the new
 * amount.
 */
using System.Globalization;

namespace VazuZududuv;

/// <summary>A bar that fills as the player gathers a resource.</summary>
public class ResourceProgressbarValueGui : EntityListener<ResourceView>, IGuiBehaviour
{
    [Lasting] static readonly RunningNumber<ResourceProgressbarValueGui> textAnimation = new(static gui => gui.value, static (gui, value) => gui.Write(value));

    /// <summary>Left out where code calls <see cref="Initialize"/>.</summary>
    [Field] Settings resource;
    [Field] EntityImage? _image;
    [Field] Label? _text;
    [Field] Image _progressbar = null!;
    [Field] int _capacity;

    int value;
    Entity _entity;
    string _formatString = "{0}";
    Action? _onChanged;

    protected override void OnEnabled()
    {
        // An entity that Initialize has already set is kept.
        if (resource.Value != Guid.Empty && _entity.IsNull)
            _entity = Resource.GetEntity(resource.Value);
        UpdateValue();
    }

    /// <param name="capacity">The amount that fills the bar.</param>
    /// <param name="format">How the amount is written once it has changed.</param>
    public void Initialize(Entity entity, int capacity, Action? onChanged = null, string format = "{0}")
    {
        (_entity, _capacity, _formatString, ListenEntity) = (entity, capacity, format, entity);
        // A call without a callback keeps the earlier one.
        _onChanged = onChanged ?? _onChanged;
        _image?.Init(entity);
        // A glide still under way would pull the bar away from the share set next.
        Tween.StopAll(_progressbar);
        if (entity.Match(out ResourceView view))
            _progressbar.FillAmount = ShareOf(view);
        UpdateValue();
    }

    public void UpdateValue()
    {
        if (!_entity.Match(out ResourceView view))
            return;
        (ListenEntity, value) = (_entity, view);
        // A number still counting would write over the text below.
        Animation.StopAnimations(Object);
        _text?.Text = string.Create(CultureInfo.InvariantCulture, $"{value}/{_capacity}");
    }

    protected override void OnChanged(ResourceView view)
    {
        // Number and bar only start to move here, so the callback may run while the label still
        // shows an earlier amount.
        textAnimation.RunTo(this, view);
        _progressbar.GlideTo(ShareOf(view));
        _onChanged?.Invoke();
    }

    /// <summary>
    /// 30 of 120 gives 0.25, and a capacity of 0 is taken as 1.
    /// </summary>
    float ShareOf(int amount) => (float)amount / Math.Max(_capacity, 1);

    void Write(int amount)
    {
        // Kept at each step, so that a change in mid-count goes on from the number on the label.
        value = amount;
        _text?.Text = string.Format(CultureInfo.CurrentCulture, _formatString, Strings.Number(amount));
    }
}
