/*
 * Draws amount, bar and countdown from two entities, the resource and its capacity, whose ids the
 * subclass supplies. OnEnabled forgets what was last written and looks both up. Refresh then runs
 * on changes and at the end of each frame too, because the countdown moves with the clock even
 * while the amount stands still. The remembered values and seconds keep it from writing the same
 * texts again.
 */
using System.Globalization;

namespace VazuZududuv;

/// <summary>The counter of a resource that comes back by itself: the amount, the time until the next unit, and a button to buy more.</summary>
public abstract class RecoveryResourceGui : EntityListener<ResourceView>, IGuiBehaviour
{
    [Field] Image _progressBar = null!;
    [Field] Label _timerText = null!;
    [Field] Label _amountText = null!;
    [Field] SceneObject _timerContainer = null!;
    [Field] Button _buyButton = null!;

    // What a pass adds to the capacity.
    [Field] SceneObject? addProgressTransform;
    [Field] SceneObject? addTransform;
    [Field] Label? addText;

    Entity _entity;
    Entity _capacityEntity;

    // What the labels say. They are written only when that changes.
    (int Current, int Max, int Capacity) _currentValue;
    int _currentSeconds;

    public Button BuyButton => _buyButton;

    protected abstract Guid Resource { get; }

    protected abstract Guid CapacityResource { get; }

    protected abstract void OnBuy();

    protected abstract string TimeSpanToString(TimeSpan span);

    protected override void OnCreated() => _buyButton.Init(OnBuy, addDefaultSound: true);

    protected override void OnEnabled()
    {
        (_currentSeconds, _currentValue) = (-1, (-1, -1, -1));
        Game.HomeWorld.UniqueObjects.TryGet(Resource, out _entity);
        Game.HomeWorld.UniqueObjects.TryGet(CapacityResource, out _capacityEntity);
        Refresh();
    }

    protected override void OnFrameEnd() => Refresh();

    protected override void OnChanged(ResourceView view) => Refresh();

    void Refresh()
    {
        if (!_entity.Match(out ResourceView view, out Maximum maximum) || !_capacityEntity.Match(out ResourceView capacity))
            return;
        UpdateValues(view, maximum.Value, capacity);
        // The countdown needs a recorded start and an amount below the maximum, not the capacity:
        // with a capacity of 100 and a maximum of 120, an amount of 110 still counts down.
        _timerContainer.Active = view < maximum.Value && _entity.Has<RecoveryDateTime>();
        if (!_timerContainer.Active || !_entity.Match(out RecoveryTimeSpan span, out RecoveryDateTime since))
            return;
        // With a span of 5 minutes and a start 2 minutes ago, 3 minutes remain.
        var remaining = TimeSpan.FromMinutes(span.Value) - (Game.Now - since.Value);
        // Both 179.9 and 179.2 seconds are cut to 179, so the text is written about once a second
        // and not on each frame.
        if ((int)remaining.TotalSeconds == _currentSeconds)
            return;
        _currentSeconds = (int)remaining.TotalSeconds;
        _timerText.Text = TimeSpanToString(remaining);
    }

    /// <param name="max">Where recovery stops: the capacity, and what a pass adds to it.</param>
    public void UpdateValues(int current, int max, int capacity)
    {
        if (_currentValue == (current, max, capacity))
            return;
        _currentValue = (current, max, capacity);
        _amountText.Text = $"{Strings.Number(current)} / {Strings.Number(capacity)}";
        // The bar is measured against the maximum, though the label names the capacity: 60 of 120
        // fills half of it beside "60 / 100". A maximum of 0 counts as 1 and can't divide by zero.
        _progressBar.GlideTo((float)current / Math.Max(max, 1));
        addProgressTransform?.Active = capacity < max;
        addTransform?.Active = capacity < max;
        addText?.Text = Strings.Number(max - capacity);
        if (current < max)
            return;
        // The timer label now holds the amount. Forgetting the seconds makes the next countdown
        // write its time, even if it begins at the second where the last one stopped.
        _currentSeconds = -1;
        _timerText.Text = string.Create(CultureInfo.InvariantCulture, $"{current}/{max}");
    }
}
