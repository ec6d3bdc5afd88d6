using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Shows a reward on its way to the player: icons hop out, rest and fly to their counter. The caller adds the reward to the
/// model; the counter climbs as the icons land. Whatever becomes of them, the counters are right again once all is calm.
/// </summary>
public partial class DropProfit : Behaviour, IGuiBehaviour
{
    public const int MaxItemsToSpawn = 15;

    const float _dropSpeed = 3.6f;
    const float _flySpeed = 2.6f;
    const float _flyDelay = 0.6f;

    /// <summary>A reward that is given now and dropped a moment later gets that long before its counter runs ahead of it.</summary>
    const float CalmSeconds = 0.5f;

    [Field] DropItemBehavior _itemTemplate = null!;
    [Field] DropItemBehavior _itemTextTemplate = null!;
    [Field] SceneObject _rareContainer = null!;
    [Field] SceneObject _ordinaryContainer = null!;
    [Field] SceneObject _energyContainer = null!;
    [Field] SceneObject _experienceContainer = null!;
    [Field] float _initialDelay;
    [Field] float _itemsDelay = 0.08f;

    // The shape of the two hops, in the world's units.
    [Field] float _curveAmplitude = 1;
    [Field] float _curveRandomRange = 0.3f;
    [Field] float _xRandomMultiplier = 2;
    [Field] float _yRandomMultiplier = 0.5f;

    readonly CompositeDisposable _disposable = new();

    /// <summary>The icons that have come out and not landed.</summary>
    readonly List<DropItemBehavior> _items = [];

    int _waitingCalls;
    float _calmTime;

    /// <summary>An icon is on its way, or about to come out.</summary>
    public bool IsFlying => _waitingCalls > 0 || _items.Count > 0;

    static ResourcesSettings Known => Game.Settings.Resources;

    // ---- what callers ask for; all places are places in the world

    public void Drop(Vector3 startPosition, ResourceMeta resource, bool doubleDrop = false) =>
        Drop(resource.Guid, resource.Count, GetDefaultAnimationParameters(startPosition) with { DoubleDrop = doubleDrop });

    public void Drop(Vector3 startPosition, Guid resource, int count) => Drop(resource, count, GetDefaultAnimationParameters(startPosition));

    public void Drop(Guid resource, int count, DropAnimationParameters parameters) => StartAnimation(resource, count, StartDropAnimation, parameters);

    public void DropPiggyBank(Vector3 startPosition, Guid resource, int count) => Drop(resource, count, GetPiggyAnimationParameters(startPosition));

    public void DropPet(Vector3 startPosition, PetView view, Guid resource, int count) => Drop(resource, count, GetPetAnimationParameters(startPosition, view));

    public void DropGoldPass(Vector3 startPosition, Guid resource, int count) => Drop(resource, count, GetGoldPassAnimationParameters(startPosition));

    /// <summary>The icons fly off at once, without hopping.</summary>
    public void Fly(Vector3 startPosition, ResourceMeta resource, SceneObject? endTransform = null) =>
        StartAnimation(resource.Guid, resource.Count, StartFlyAnimation, GetDefaultAnimationParameters(startPosition, endTransform));

    public void Fly(Vector3 startPosition, Guid resource, int count) =>
        StartAnimation(resource, count, StartFlyAnimation, GetDefaultAnimationParameters(startPosition));

    public void Fly(Vector3 startPosition, ItemsSet resources)
    {
        foreach (var (_, resource) in resources)
            Fly(startPosition, resource);
    }

    /// <summary>One kind after another, the rare ones first.</summary>
    public void DropItemsSet(Vector3 startPosition, ItemsSet resources, bool isDoubleDrop = false)
    {
        var delay = 0f;
        foreach (var amount in resources.Values.OrderByDescending(static amount => GetDropLayer(amount.Guid)))
        {
            // The set may be changed or emptied before this kind's turn comes.
            var (resource, count) = (amount.Guid, amount.Count);
            After(delay, () => Drop(resource, count, GetDefaultAnimationParameters(startPosition) with { DoubleDrop = isDoubleDrop }));
            delay += _itemsDelay * Math.Min(count, MaxItemsToSpawn);
        }
    }

    /// <summary>An object that was put away flies to the button behind which it is found again.</summary>
    public void DropBuilding(Vector3 startPosition, Sprite? buildingSprite) => After(_initialDelay, () =>
    {
        var target = Game.CurrentWorldType == WorldType.Home ? Hud?.ShopButtonCenter : Hud?.MapButtonCenter;
        var parameters = GetDefaultAnimationParameters(startPosition, target) with { AdditionalScale = 1.7f };
        var item = TakeItem(_itemTemplate, Object);
        item.Init(new FlyingItem(Guid.Empty, 1, parameters), parameters, Dice.Float(), 1, DropLayer.Rare);
        item.ShowPicture(buildingSprite);
        StartDropAnimation(item, startDelay: 0.3f, flyDelay: 1.2f);
    });

    /// <summary>What has come out finishes its way: a closing dialog takes no reward with it.</summary>
    public void DestroyAllElements() { }

    /// <summary>Ends all flights, as when their world is left. The counters get their rewards all the same.</summary>
    public void Cancel()
    {
        _disposable.Clear();
        _waitingCalls = 0;
        _items.ForEach(Pool.RecycleInstance);
        _items.Clear();
        Resource.SettleViews();
    }

    // ---- the way of an icon

    void StartAnimation(Guid resource, int count, Action<DropItemBehavior> itemAction, DropAnimationParameters parameters)
    {
        var items = Math.Min(count, parameters.OneDrop ? 1 : parameters.DoubleDrop ? 2 * MaxItemsToSpawn : MaxItemsToSpawn);
        var step = parameters.DoubleDrop ? _itemsDelay / 2 : _itemsDelay;
        var drift = Dice.Float();
        for (var i = 0; i < items; i++)
        {
            var amount = count / items + (i < count % items ? 1 : 0);
            var flip = parameters.DoubleDrop && i % 2 == 1 ? -1 : 1;
            After(step * i + _initialDelay, () => Spawn(amount, flip));
        }

        void Spawn(int amount, float flip)
        {
            var layer = GetDropLayer(resource);
            if (layer is DropLayer.Experience or DropLayer.Energy)
                Dice.Pick(Sounds.IconFalls).Play(fadeIn: true);
            parameters.TargetTransform ??= GetTargetTransform(resource);
            var item = TakeItem(parameters.ShowCount ? _itemTextTemplate : _itemTemplate, GetContainer(layer));
            item.Init(new FlyingItem(resource, amount, parameters), parameters, drift, flip, layer);
            itemAction(item);
        }
    }

    DropItemBehavior TakeItem(DropItemBehavior template, SceneObject container)
    {
        var item = Pool.GetInstance(template, container);
        _items.Add(item);
        return item;
    }

    void StartDropAnimation(DropItemBehavior item) => StartDropAnimation(item, 0, _flyDelay);

    void StartDropAnimation(DropItemBehavior item, float startDelay, float flyDelay)
    {
        List<Vector2> curve = [item.Item.StartPoint];
        AddCurvePoint(AddCurvePoint(item.Item.StartPoint, 1), 1.7f);
        After(startDelay, () => item.StartAnim(curve, _dropSpeed, flyDelay, StartFlyAnimation));

        Vector2 AddCurvePoint(Vector2 from, float damping)
        {
            var (amplitude, range) = (_curveAmplitude / damping, _curveRandomRange / damping);
            var end = from + new Vector2(
                (amplitude + Dice.Float(-_curveRandomRange, range) + _xRandomMultiplier * item.RandomFactor) * item.FlipFactor,
                Dice.Float(-range, range) - _yRandomMultiplier * item.RandomFactor);
            curve.Add(new Vector2((from.X + end.X) / 2, from.Y + 2 * amplitude + Dice.Float(-range, range)));
            curve.Add(end);
            return end;
        }
    }

    void StartFlyAnimation(DropItemBehavior item)
    {
        if (item.Item.EndPoint is not { } end)
        {
            RecycleItem(item);
            return;
        }
        var start = item.Object.Position.XY();
        var bend = (end - start) / Dice.Float(2.5f, 4.5f);
        Sounds.FlyItem.Play(fadeIn: true);
        item.StartAnim([start, new Vector2(start.X + bend.X, end.Y - bend.Y), end], _flySpeed, 0, RecycleItem);
        item.FollowTarget();
    }

    void RecycleItem(DropItemBehavior item)
    {
        _items.Remove(item);
        var resource = item.Item.Resource;
        if (item.Item.UpdateView && resource != Guid.Empty)
            RaiseCounter(resource, item.Item.Count);
        item.Recycle();
        (resource == Known.Experience ? Sounds.GetExperience : resource == Known.Energy ? Sounds.GetEnergy : Sounds.AddItemToChest).PlayOneShot(fadeIn: false);
    }

    static void RaiseCounter(Guid resource, int count)
    {
        // A part of the reward may have found no room, or be spent already: no counter climbs beyond what the player has.
        if (resource != Known.InternalFriendPoint)
            Resource.Add(resource, Math.Min(count, Resource.GetValue(resource) - Resource.GetValueView(resource)), "", IncomeSource.Exchange, UpdateMode.View);
        else if (Game.Gui!.WindowManager.TryGet(out FriendDialog? dialog))
            dialog.Refresh(dialog.FriendPoints + count);
    }

    /// <summary>An open or waiting window may hold a reward back, to send it off when it closes.</summary>
    protected override void OnFrame()
    {
        _items.RemoveAll(static item => !item.IsRunning);
        var isBusy = IsFlying || Game.Gui is not { WindowManager: var windows } || windows.HasAnyWindow() || windows.HasAnyWindowInQueue();
        _calmTime = isBusy ? 0 : _calmTime + Time.Delta;
        if (_calmTime < CalmSeconds)
            return;
        _calmTime = 0;
        Resource.SettleViews();
    }

    protected override void OnDestroyed() => _disposable.Clear();

    /// <summary>The counters wait for what is put off this way.</summary>
    public void After(float seconds, Action action)
    {
        _waitingCalls++;
        _disposable.Add(Game.CallAfterSecondsOld(seconds, () =>
        {
            if (--_waitingCalls == 0)
                _disposable.Clear();
            action();
        }));
    }

    // ---- where things go

    static FieldGUI? Hud => Game.FieldView?.Gui;

    static SoundsSettings.GameSounds Sounds => Game.Settings.Sounds.Game;

    static SceneObject? GetTargetTransform(Guid resource)
    {
        if (Hud?.topPanel.GetRectTransform(resource) is not { } counter)
            return null;
        foreach (var child in counter.Children)
            if (child.Name == "icon")
                return child;
        return counter;
    }

    static DropLayer GetDropLayer(Guid resource) =>
        Resource.GetEntity(resource).Has<RareResourceTag>() ? DropLayer.Rare
        : resource == Known.Energy ? DropLayer.Energy
        : resource == Known.Experience ? DropLayer.Experience
        : DropLayer.Ordinary;

    SceneObject GetContainer(DropLayer layer) => layer switch
    {
        DropLayer.Experience => _experienceContainer,
        DropLayer.Energy => _energyContainer,
        DropLayer.Ordinary => _ordinaryContainer,
        _ => _rareContainer,
    };
}
