/*
 * Deals rewards out as face-down cards and calls back once they are all turned. Both Initialize
 * overloads end in Deal, which empties the container, copies a slot for each reward and lets them
 * appear one after another. A slot reports when its turn begins, which updates the advice, and
 * when it ends, which restarts the timer that opens the rest or finishes. The back button turns
 * the next ready card, or finishes at once when none is left.
 */
namespace VazuZududuv;

/// <summary>Rewards as cards that lie face down. Once the player has turned one, the others follow by themselves after a while.</summary>
public class RewardContainer : Behaviour, IGuiBehaviour
{
    const float FirstCardDelay = 0.8f;
    const float ReadyDelay = 2;

    [Field] SceneObject _container = null!;
    [Field] RewardSlot _prototype = null!;
    [Field] Button _backButton = null!;
    [Field] Label _advice = null!;
    [Field] float _delay = 0.2f;
    [Field] float _forceOpenTimer = 4;
    [Field] float _closeTimer = 1;
    [Field] float _forceOpenDelay = 0.4f;

    readonly List<RewardSlot> _slots = [];
    /// <summary>
    /// Holds the timer started by the latest opened card. Clearing it cancels that timer.
    /// </summary>
    readonly CompositeDisposable _disposable = new();
    Action _onDone = null!;

    /// <summary>
    /// Counts the cards whose turn has not begun, whereas AreAllTurned waits for turns to end. The
    /// advice therefore goes as the last card starts to move.
    /// </summary>
    int _faceDown;

    /// <summary>A tap beside the cards counts.</summary>
    bool _isReady;

    /// <summary>
    /// Also true for an empty list, so without rewards a tap finishes as soon as taps count.
    /// </summary>
    bool AreAllTurned => _slots.TrueForAll(static slot => slot.IsComplete());

    protected override void OnCreated() => _backButton.Init(OpenFirstAvailable, addDefaultSound: true);

    public void Initialize(ItemsSet resources, Action onDone) => Deal(resources.Values.Select(static amount => (Resource.GetEntity(amount.Guid), amount.Count)), onDone);

    /// <summary>Cards without amounts.</summary>
    public void Initialize(List<Entity> entities, Action onDone) => Deal(entities.Select(static entity => (entity, 0)), onDone);

    void Deal(IEnumerable<(Entity Entity, int Amount)> rewards, Action onDone)
    {
        (_isReady, _onDone) = (false, onDone);
        _slots.Clear();
        Utils.Clear(_container);
        foreach (var (entity, amount) in rewards)
            CreateSlot(entity, amount);
        _faceDown = _slots.Count;
        _advice.Object.Active = true;
        // With the defaults, the cards appear after 0.8, 1.0, 1.2 seconds and so on.
        foreach (var (index, slot) in _slots.Index())
            slot.Show(_delay * index + FirstCardDelay);
        Delay.After(ReadyDelay, () => _isReady = true, this);
    }

    public void CreateSlot(Entity entity, int amount)
    {
        var slot = SceneObject.Copy(_prototype, _container);
        slot.Initialize(this, entity, amount);
        _slots.Add(slot);
    }

    void OpenFirstAvailable()
    {
        if (!_isReady)
            return;
        if (_slots.Find(static slot => slot.IsReady()) is { } next)
            next.StartOpen();
        else if (AreAllTurned)
            Finish();
    }

    /// <summary>With the last card, there is nothing left to advise.</summary>
    public void OnSlotTurning() => _advice.Object.Active = --_faceDown > 0;

    public void OnSlotOpen()
    {
        _disposable.Clear();
        // Each card that opens starts the wait anew, so the others are forced open only after 4
        // seconds (by default) without another card opening.
        _disposable.Add(AreAllTurned ? Delay.After(_closeTimer, Finish, this) : Delay.After(_forceOpenTimer, ForceOpen, this));
    }

    /// <summary>
    /// It can address all slots, because StartOpen ignores those that are turning or turned.
    /// </summary>
    void ForceOpen() => Delay.After(_forceOpenDelay, () => _slots.ForEach(static slot => slot.StartOpen()), this);

    void Finish()
    {
        // Cancels the closing timer, which would otherwise call _onDone a second time after a tap
        // has finished early.
        _disposable.Clear();
        _onDone();
    }
}
