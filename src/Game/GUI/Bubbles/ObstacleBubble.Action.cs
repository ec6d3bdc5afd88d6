namespace VazuZududuv;

// What a tap on the bubble leads to. Whatever happens later holds on to the obstacle: the bubble may by then be another's.
public partial class ObstacleBubble
{
    /// <summary>The order in which the cells round a gift are searched for the next one.</summary>
    [Lasting] static readonly Cell[] Neighbours = [new(1, -1), new(1, 0), new(0, -1), new(1, 1), new(-1, -1), new(0, 1), new(-1, 0), new(-1, 1)];

    static bool _firstCollectExperienceAttemptWithFullXp;

    public static void Forget() => _firstCollectExperienceAttemptWithFullXp = false;

    /// <summary>It can be had for nothing.</summary>
    public static bool IsGiftEntity(Entity entity) =>
        entity.Has<GiftResource>() || entity.Match(out ObstacleBalance balance) && balance.NeedResources is not { Count: > 0 };

    /// <summary>The same as a second tap on the obstacle. A bubble that has just come up unasked may stand in the way of a double click.</summary>
    public void OnActionClick()
    {
        if (!_entity.Has<Select>() && IsTooNew)
            return;
        _entity.Remove<Select>();
        SelectSystem.SelectEntity(_entity);
    }

    public void RemoveObstacle()
    {
        var entity = _entity;
        if (!entity.IsValid())
        {
            Hide();
            return;
        }
        if (State == BubbleState.Disabled)
        {
            Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
            FlyMessageView.ShowOver(entity, Strings.Common.NotEnoughLevel);
            entity.Remove<Select>();
            return;
        }

        Game.Settings.Sounds.Gui.Button.Play();
        if (RemoveObstacleSystem.IsExperienceGift(entity))
        {
            if (Game.Olimp is { IsExperienceCollected: true, AreAllBuildingsCompleted: false })
                SayExperienceIsFull();
        }
        else if (entity.Match(out GiftResource gift) && !Resource.CanAdd(gift.Resource.Guid, 1))
        {
            if (!entity.Has<FlyMessageView>())
            {
                Game.FieldView!.Gui!.OnStorageClick(true);
                Game.Gui!.ShowPopupMessageWithKey("common/storage_is_full_short");
            }
            entity.Remove<Select>();
            return;
        }

        if (State == BubbleState.Ad)
        {
            MarkToRemove(entity);
            entity.Remove<Select>();
        }
        else
            Game.CurrentWorld.CallNextFrame(() => MarkIfPayable(entity));
    }

    /// <summary>A word each time, and every second time the way to the next level. That waits until the player rests, and comes only once a level.</summary>
    static void SayExperienceIsFull()
    {
        Game.Gui!.ShowPopupMessageWithKey("common/xp_olympus_is_full_short");
        if (_firstCollectExperienceAttemptWithFullXp)
            OlimpProgressionDialog.Suggest();
        _firstCollectExperienceAttemptWithFullXp ^= true;
    }

    static void MarkIfPayable(Entity entity)
    {
        entity.Remove<Select>();
        if (entity.Has<GiftResource>())
        {
            MarkToRemove(entity);
            return;
        }
        if (!entity.Has<Obstacle>() || entity.Has<ToRemove>() || !entity.Match(out ObstacleBalance balance))
            return;
        var cost = balance.NeedResources ?? [];
        if (!Resource.Has(cost))
            LeadToWhatIsMissing(entity, cost);
        else if (Game.Options.ConfirmHard && cost.GetValueOrDefault("hard") is { Count: >= 1 } hard)
            SingletonWindowBehaviour.GetInstance<ConfirmHardDialog>().Open(hard.Count, () => MarkToRemove(entity), null);
        else
            MarkToRemove(entity);
    }

    /// <summary>Of a price in several things, the one that the player lacks decides where he is led.</summary>
    public static void LeadToWhatIsMissing(Entity entity, ItemsSet cost)
    {
        if (cost.GetValueOrDefault("hard") is { } hard && !Resource.Has(hard))
        {
            Game.Gui!.WindowManager.CloseAll();
            Bank.Open("hard");
        }
        else if (cost.GetValueOrDefault("energy") is { } energy && !Resource.Has(energy))
            SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        else if (!Game.IsMegaCheat
            && Game.BalanceManager.ResourcesBalance.GetDescription(cost.First(static entry => !Resource.Has(entry.Value)).Key) is { CanBuy: false } missing)
            HintsHelper.FindResource(missing.AssetGuid);
        else
            SingletonWindowBehaviour.GetInstance<NoResourcesDialog>().Open("obstacle", cost, () => MarkToRemove(entity), null, removeOnBuy: false);
    }

    public static void MarkToRemove(Entity entity)
    {
        if (!entity.IsValid() || entity.Has<ToRemove>() || entity.Has<Removing>())
            return;
        entity.Add(new ToRemove());

        // One that the player was led to has the tag already, and only a new one starts the glow.
        entity.Remove<Highlight>();
        entity.Add(new Highlight());
        if (entity.Match(out PrefabView view))
            view.PlaySelectAnimation();
        if (IsGiftEntity(entity) && !entity.Has<AdReward>())
            ShowAdditionalObstacleBubbleForGift(entity);
    }

    /// <summary>Opens the bubble of a gift beside this one, so that gifts that lie together take one tap each.</summary>
    static void ShowAdditionalObstacleBubbleForGift(Entity gift)
    {
        if (!gift.Match(out Position position))
            return;
        var field = Game.FieldView!;
        foreach (var step in Neighbours)
        {
            var next = field.GetEntity(new Cell(position.x + step.X, position.y + step.Y));
            if (!IsGiftEntity(next) || !field.IsReachable(next) || next.Has<ToRemove>())
                continue;
            SelectSystem.SelectEntity(next);
            return;
        }
    }

    /// <summary>Opens the bubble of an obstacle beside this one, without the punch that answers a tap.</summary>
    public void SelectNextObstacle()
    {
        // What gives way to the wheel has no bubble, and its window must not open unasked.
        if (Game.FieldView!.GetClosestObstacle(_entity) is not { IsNull: false } next || next.Has<RemoveByRoulette>())
            return;
        SelectSystem.SelectEntity(next);
        next.Set(new IgnorePopup());
    }
}
