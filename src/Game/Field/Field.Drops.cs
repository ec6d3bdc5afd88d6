using System.Numerics;

namespace VazuZududuv;

// Who and what comes onto the field by itself: resources that find no room elsewhere, the heroes, the pets.
public partial class Field
{
    /// <summary>Seconds for which "the storage is full" isn't said again.</summary>
    const float MessagePause = 30;

    static bool _alreadyShowedMessage;

    readonly Func<Cell, bool> _isFreeForDrop;

    /// <summary>Drops an amount of a resource in the middle of the screen, for the player to take.</summary>
    public void CreateFieldResource(Guid resource, int amount) => CreateFieldResource(resource, amount, GetScreenCenter());

    Cell GetScreenCenter() =>
        Game.Camera is { } camera ? WorldToFieldPosition(camera.ScreenToWorldPoint(new Vector2(Screen.Width, Screen.Height) / 2)) : default;

    public void CreateFieldResource(ResourceMeta meta, Cell cell) => CreateFieldResource(meta.Guid, meta.Count, cell);

    /// <summary>Where the object stands.</summary>
    public static void CreateFieldResource(Entity entity, Guid resource, int amount)
    {
        if (Game.FieldView is not { } field)
            return;
        if (entity.Match(out Position position))
            field.CreateFieldResource(resource, amount, position);
        else
            field.CreateFieldResource(resource, amount);
    }

    /// <summary>
    /// At the cell, or on the nearest free one. When the field is full it goes to what lies there already, and nothing is
    /// ever lost: at the worst the player has more than he could store. So he has on an island that has closed, as he couldn't
    /// come back for what lies there.
    /// </summary>
    public void CreateFieldResource(Guid resource, int amount, Cell cell)
    {
        if (_world == null || amount < 1)
            return;
        var isExperience = resource == Game.Settings.Resources.Experience;
        if (IslandLeftovers.AreHandedOver || !TryDrop(resource, amount, cell, isExperience) && !TryAddToDrop(resource, amount))
            Resource.SetValue(resource, (int)Math.Min((long)Resource.GetValue(resource) + amount, int.MaxValue));
        else if (!isExperience)
            SayStorageIsFull();
    }

    bool TryDrop(Guid resource, int amount, Cell cell, bool isExperience)
    {
        if (!Game.Settings.TryGet((Settings)Game.Settings.FieldEntities.GetFieldResource(resource), out Entity settings)
            || !_waveFinder.TryGetNearestFreePosition(settings, cell, new Cell(1, 1), _isFreeForDrop, out var place))
            return false;
        var drop = _world!.CreateEntity(settings);
        drop.Set(new Position(place));
        drop.Set(new GiftResource(ResourcesSettings.CreateResourceMeta(resource, amount, encrypted: true)));
        drop.Set(new Serializable(nameof(Collections.Types.Obstacles)));
        if (isExperience)
        {
            drop.Set(new ObjectTag("exp-field-resource"));
            Game.Tutorial?.StartOnce(Game.Tutorial.StarExpTutorial);
        }
        AddEntity(drop);
        return true;
    }

    bool TryAddToDrop(Guid resource, int amount)
    {
        foreach (var (entity, gift) in _world!.Group<Without<Destroy>>().Enumerate<GiftResource>())
            if (gift.Resource.Guid == resource && gift.Resource.Count <= int.MaxValue - amount)
            {
                entity.Set(new GiftResource(ResourcesSettings.CreateResourceMeta(resource, gift.Resource.Count + amount, encrypted: true)));
                return true;
            }
        return false;
    }

    /// <summary>Nothing is to be seen at the cell's middle but other drops.</summary>
    bool CreateFieldResourceFilter(Cell cell) =>
        Utils.Raycast2DWithOrder(FieldToWorldPosition(cell, 0.5f))?.Object.GetInParents<IColliderEntity>()?.GetEntity() is not { IsNull: false } entity
        || entity.Has<GiftResource>();

    void SayStorageIsFull()
    {
        if (_alreadyShowedMessage)
            return;
        _alreadyShowedMessage = true;
        Gui?.ShowPopupMessage(Strings.Get("common/storage_is_full"));
        Game.CallAfterSecondsOld(MessagePause, static () => _alreadyShowedMessage = false);
    }

    /// <summary>Puts a new object of a kind into the storage at home.</summary>
    public static Entity CreateAndDropObjectToStore(Entity settingsEntity)
    {
        var entity = Game.HomeWorld.CreateEntity(settingsEntity);
        entity.Remove<Position>();
        entity.Set(new InStorage());
        entity.Set(new DisableView());
        entity.Set(new Level(1));
        entity.Set(new Serializable(nameof(Collections.Types.Buildings)));
        return entity;
    }

    /// <summary>The same, and its icon flies there from a point of the world.</summary>
    public static Entity CreateAndDropObjectToStore(Entity settingsEntity, Vector3 dropPosition)
    {
        var entity = CreateAndDropObjectToStore(settingsEntity);
        Game.Gui!.DropProfit.DropBuilding(dropPosition, settingsEntity.Match(out GuiImageLazyLoad icon) ? icon.Sprite : null);
        return entity;
    }

    /// <summary>Both come anew with each visit, and with them nothing is saved.</summary>
    void CreateHeroes()
    {
        _world!.Group<Hero>().ForeachDeprecated(static entity =>
        {
            if (entity.Match(out HeroView view) && view.Exists())
                Pool.RecycleInstance(view);
            entity.Destroy(imidiatly: true);
        });
        CreateHero(HeroType.Jack, Game.Settings.Assets.HeroJackView);
        CreateHero(HeroType.Sophie, Game.Settings.Assets.HeroSophieView);
    }

    void CreateHero(HeroType type, HeroView? template)
    {
        if (template == null)
            return;
        var entity = _world!.CreateEntity();
        var view = Pool.GetInstance(template, GameBehaviour.ViewContainer);
        entity.Set(view);
        entity.Set(new Hero(type));
        view.Init(entity);
    }

    /// <summary>The pets that belong here, as copies: at home they live, elsewhere they visit.</summary>
    void CreatePet()
    {
        if (_world == null || _world.Group<PetDescription, Link>().HasEntities() || GetPetType() is not { } type)
            return;
        foreach (var (pet, state, description) in Game.HomeWorld.Group<PrefabLazyLoad>().Enumerate<Pet, PetDescription>())
        {
            if (description.Type != type)
                continue;
            var copy = _world.CreateEntity(pet);
            copy.Remove<Hidden>();
            copy.Remove<Serializable>();
            copy.Remove<Pet>();
            copy.Set(new Link(pet));
            if (state.IsNew)
                copy.Add(new GenerateSession(Game.Settings.Resources.Energy, state.Energy));
        }
    }

    static PetType? GetPetType()
    {
        var name = Game.GetCurrentWorldName();
        return Game.CurrentWorldType == WorldType.Home ? PetType.Home
            : Game.IslandsController.activeStoryIsland.Name == name ? PetType.Island
            : Game.IslandsController.activeEventIsland.Name == name ? PetType.Event
            : null;
    }
}
