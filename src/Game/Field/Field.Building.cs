using System.Numerics;

namespace VazuZududuv;

// A new object hangs over the field unpaid and unsaved. It is paid for, placed and made part of the save in one frame, so
// a game that ends at any moment has either the object or its price.
public partial class Field
{
    const float RefundShare = 0.25f;

    /// <summary>Lets a new object of a kind hang over the middle of the view. One from the storage comes as it is, and costs nothing.</summary>
    public void PrepareBuild(Entity baseEntity)
    {
        if (IsPlacing)
            CancelPlacing();
        if (baseEntity.Has<InStorage>())
        {
            TakeFromStorage(baseEntity);
            return;
        }

        var entity = baseEntity.Has<InConstructor>() ? baseEntity : _world!.CreateEntity(baseEntity);
        entity.Remove<NewShopBuilding>();
        if (!entity.Has<Level>())
        {
            entity.Set(new Level(1));
            if (entity.Match(out BuildingBalance building) && building.BuildLevelsCount > 0)
                entity.Set(new BuildStage());
        }
        HangUp(entity);
        if (entity.Match(out BuildingLevelView view))
            view.UpdateView(entity);
    }

    /// <summary>Lets the player aim one of his bombs.</summary>
    public void PlaceBomb()
    {
        if (!BombBehaviour.TryGetUserBomb(out var kind))
            return;
        if (IsPlacing)
            CancelPlacing();
        var entity = _world!.CreateEntity(kind);
        HangUp(entity);
        if (entity.Match(out BombWithCost bomb))
            bomb.OnPlaceOnMap(entity);
    }

    void HangUp(Entity entity)
    {
        // An open panel would hide what is being placed.
        ResetSelect();
        IsSellMode = true;
        _movingEntity = entity;
        entity.Set(new Move(ShowFreePlace(entity), false));
    }

    /// <summary>It gets a place at once, so that it stands there if the game ends before the player has chosen another.</summary>
    void TakeFromStorage(Entity entity)
    {
        entity.Set(new Position(ShowFreePlace(entity)));
        entity.Remove<InStorage>();
        entity.Remove<DisableView>();
        IsStorageMode = true;
        BeginMove(entity);
    }

    /// <summary>Finds room for the object near the middle of the view, in the open if there is any, and sends the camera there.</summary>
    Cell ShowFreePlace(Entity entity)
    {
        var cell = WorldToFieldPosition(ToWorld(new Vector2(Screen.Width, Screen.Height) * 0.5f));
        if (entity.Match(out Size size))
        {
            // A path goes on beside its last piece, wherever it leads.
            cell = !entity.Has<Road>() && _waveFinder.TryGetNearestFreePosition(entity, cell, size, IsInTheOpen, out var open) ? open : TryGetFreePosition(entity, cell);
            Game.Camera!.MoveTo(new Vector3(this.MiddleOf(cell, size), 0), Animation.DefaultDuration, null);
        }
        Game.Settings.Sounds.Game.CatchUp.Play(fadeIn: false);
        return cell;

        // Tall pictures reach far over the free cells behind them.
        bool IsInTheOpen(Cell place) => !IsBehindCloud(place) && GetOpenShare(entity, place, size) == 1;
    }

    /// <summary>Pays for the new object and places it where it hangs. A building is paid for later, stage by stage.</summary>
    public void StartBuild()
    {
        var entity = _movingEntity;
        if (!CanAddMovingEntity())
            return;
        if (entity.Has<BombWithCost>())
            BuyBomb(entity);
        else if (entity.Has<BuildingBalance>())
            StartBuild(entity);
        else if (entity.Match(out DecorBalance decor, out Settings kind))
            BuyDecor(entity, decor, kind);
    }

    void BuyBomb(Entity bomb)
    {
        var bombs = Game.Settings.Resources.Bombs;
        Resource.Remove("", bombs, 1, onFailed: () => GiveUp(bomb), onSuccess: () =>
        {
            if (CanStillPlace(bomb))
            {
                bomb.Set(new Removing());
                bomb.Set(new Serializable(nameof(Collections.Types.Obstacles)));
                EndMove();
            }
            else
            {
                GiveUp(bomb);
                Resource.Add(bombs, 1, "bomb", IncomeSource.Refund);
            }
            Gui?.UpdateBombButton();
        });
    }

    void BuyDecor(Entity entity, DecorBalance decor, Settings kind)
    {
        var id = entity.GetId() ?? "";
        Resource.Remove(id, decor.NeedResources, onFailed: () => GiveUp(entity), onSuccess: () =>
        {
            if (CanStillPlace(entity))
                StartBuild(entity);
            else
            {
                GiveUp(entity);
                if (Game.Settings.TryGet(kind, out Entity settings))
                    CreateAndDropObjectToStore(settings);
                Game.Save();
            }
            Analytics.LogResourceExchange("decor", id, 1, decor.NeedResources);
        });
    }

    /// <summary>A payment may wait for a dialog. By then the object may be gone, or its place taken.</summary>
    bool CanStillPlace(Entity entity) => _movingEntity == entity && CanAddMovingEntity();

    void GiveUp(Entity entity)
    {
        if (_movingEntity == entity)
            CancelBuild();
    }

    /// <summary>Places a new building or decoration and makes it the player's.</summary>
    public void StartBuild(Entity entity)
    {
        if (!EndMove())
            return;
        entity.Remove<RoadBuildView>();
        entity.Remove<InConstructor>();
        entity.Set(new Serializable(nameof(Collections.Types.Buildings)));
        if (entity.Match(out BuildingBalance building))
        {
            if (building.BuildLevelsCount > 0)
                entity.Set(new UpgradeCompletedGoal([]));
            Analytics.SendBuildingLevelUpAnalyticsEvent(entity.GetId() ?? "", "building_upgrade", 0);
        }
        Game.Settings.Sounds.Game.StartBuilding.Play(fadeIn: false);
    }

    /// <summary>Throws away the new object that hangs over the field. One that the player owns already goes back to where it came from.</summary>
    public void CancelBuild()
    {
        if (_movingEntity.Has<Position>())
            CancelMove();
        if (!_movingEntity.IsNull)
        {
            if (_movingEntity.Match(out BombWithCost bomb))
                bomb.ResetHighlight();
            _movingEntity.Remove<Move>();
            ConfirmGui.TakeOff(_movingEntity);
            if (IsStorageMode || _movingEntity.Has<InStorage>() || !Destroy(_movingEntity))
                PutInStorage();
            Gui?.Show();
        }
        _movingEntity = default;
        IsSellMode = false;
        IsStorageMode = false;
        ResetSelect();
    }

    /// <summary>What pulling a building down gives back: a share of its first level's price.</summary>
    public void GetDestroyResources(Entity entity, Dictionary<Guid, int> resources)
    {
        resources.Clear();
        if (entity.Match(out BuildingBalance building) && building.Levels is [var first, ..])
            foreach (var (_, need) in first.NeedResources)
                if ((int)MathF.Ceiling(RefundShare * need.Count) is > 0 and var amount)
                    resources[need.Guid] = resources.GetValueOrDefault(need.Guid) + amount;
    }
}
