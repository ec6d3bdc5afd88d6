using System.Numerics;

namespace VazuZududuv;

/// <summary>What a touch on the field is doing.</summary>
public enum FieldState
{
    /// <summary>It rests on one place and may still lift what stands there.</summary>
    Hold,
    Drag,
    Rest,
}

/// <summary>
/// The play field of one island: its cells with what stands on them, where one may walk, and what lies under cloud.
/// </summary>
public sealed partial class Field : ViewModule
{
    /// <summary>Half the visible height with which every visit begins.</summary>
    const float StartCameraSize = 6;

    /// <summary>A third of it, in whole cells, is the step of the overlay that shows where there is room.</summary>
    public static readonly Cell SellSize = new(4, 4);

    [Field] float cellWidth = 100;
    [Field] float cellHeight = 100;
    [Field] float angle;
    [Field] SceneObject? debugView;
    [Field] SceneObject? gridContainer;
    [Field] SceneObject? _islandObjectsContainer;
    [Field] SceneObject? _merchantContainer;
    [Field] SceneObject? _merchantTimerContainer;
    [Field] SceneObject? _merchantTiaTimerContainer;
    [Field] Vector3 _jackPosition;
    [Field] GridView? gridTemplate;
    [Field] SpriteRenderer? gridCellTemplate;

    readonly WaveAlgorithm _waveFinder;
    World? _world;
    readonly List<(Action Action, float Seconds)> _callTimer = [];
    bool _isSellMode;

    public Field()
    {
        _waveFinder = new WaveAlgorithm(this);
        _isReachable = IsReachable;
        _getPathCost = GetPathCost;
        _getPathCostThroughObstacles = GetPathCostThroughObstacles;
        _isFreeForDrop = CreateFieldResourceFilter;
    }

    public World? World => _world;

    /// <summary>The buttons and panels around the field.</summary>
    public FieldGUI? Gui { get; private set; }

    /// <summary>Shows where there is room while something is being placed.</summary>
    public OccupancyFieldView? OccupancyFieldView { get; private set; }

    public HeroesActions HeroesActions { get; private set; } = new();

    public PathFinder PathFinder { get; } = new();

    public FieldState State { get; private set; }

    /// <summary>The object that is being placed came out of the storage.</summary>
    public bool IsStorageMode { get; set; }

    /// <summary>Shows what is only there while the player sells or places things.</summary>
    public bool IsSellMode
    {
        get => _isSellMode;
        set
        {
            if (_isSellMode == value)
                return;
            _isSellMode = value;
            if (value)
                _world?.Group<SellView>().ForeachDeprecated(static entity => entity.Remove<DisableView>());
            else
                _world?.Group<SellView>().ForeachDeprecated(static entity => entity.Set(new DisableView()));
        }
    }

    public bool IsDebugViewVisible
    {
        get => debugView is { Active: true };
        set
        {
            if (debugView != null)
                debugView.Active = value;
        }
    }

    /// <summary>The longer edge of a cell in the world.</summary>
    public float CellWorldSize { get; private set; }

    public SceneObject? GridContainer => gridContainer;
    public SceneObject? IslandObjectsContainer => _islandObjectsContainer;
    public SceneObject? MerchantContainer => _merchantContainer;
    public SceneObject? MerchantTimerContainer => _merchantTimerContainer;
    public SceneObject? MerchantTiaTimerContainer => _merchantTiaTimerContainer;
    public GridView? GridTemplate => gridTemplate;
    public SpriteRenderer? GridCellTemplate => gridCellTemplate;
    public Vector3 JackPosition => _jackPosition;

    /// <summary>Binds the field to the island that it shows from now on.</summary>
    public void InjectWorld(World? world)
    {
        _world = world;
        LoadPassability();
        SetGeometry();
    }

    public override void OnInitialized()
    {
        LoadMap();
        OccupancyFieldView = Object.GetInChildren<OccupancyFieldView>(includeInactive: true);
        Gui = GameBehaviour.GetGuiModule<FieldGUI>();
        if (_world == null)
        {
            Analytics.Exception("World is not assigned");
            return;
        }
        if (!_world.Loaded)
        {
            Analytics.Exception("World is not loaded. Field::OnInitialized. Stacktrace: " + Environment.StackTrace);
            return;
        }
        if (!HasMap)
            return;

        var (laidOutObjects, laidOutFog) = FindLayout(_world);
        UpdateVersion(laidOutObjects);
        _world.Group().ForeachDeprecated(static entity => entity.Set(new FastView()));
        AddAllEntities(_world);
        IsSellMode = false;
        UpdateFogContainer(laidOutFog);
        UpdateObjectsContainer(laidOutObjects);
        SortStaticObjects(_world);
        HeroesActions = new HeroesActions();
        RemoveDuplicateObstacles();
        InitializeFog();
        InitializeRestoreObjects();
        UpdateReachable(true);
        State = FieldState.Rest;
        CreateHeroes();
        CreatePet();
        PlaceCamera(_world);
        _world.UpdateFog();
        Game.CallNextFrameOld(() => Game.CurrentWorld?.UpdateObjectsVisibility());
    }

    public override void OnActivated()
    {
        if (_world == null)
        {
            Analytics.Exception("World is not assigned");
            return;
        }
        if (Game.Camera is { } camera)
        {
            camera.Bounds = Rect.FromCorners(
                new Vector2(_cameraBoundsSettings.CameraLeft, _cameraBoundsSettings.CameraBottom),
                new Vector2(_cameraBoundsSettings.CameraRight, _cameraBoundsSettings.CameraTop));
            camera.SizeBounds = new Vector2(_cameraBoundsSettings.CameraMin, _cameraBoundsSettings.CameraMax);
        }
        _callTimer.Clear();
        // A start that leads on to an island is over home for this frame only.
        if (Game.CurrentWorldType == WorldType.Home)
            CallAfterSeconds(0, () => ShowRevenue(_world));
        CreatePet();
    }

    public override void OnDeactivated() => _callTimer.Clear();

    /// <summary>Whatever hangs over the field goes back to where it came from.</summary>
    public void OnWorldLeave()
    {
        MoveSystem.OnWorldLeave();
        WaypointSystem.RemoveTrails();
        ResetSelect();
        if (!_movingEntity.IsNull)
            CancelPlacing();

        // Effects that are cut short have nobody who puts them away.
        for (var i = Container.ChildCount - 1; i >= 0; i--)
            Pool.RecycleInstance(Container.GetChild(i).Get<ParticleEffect>());
    }

    /// <summary>Empties the field. It has to be initialised anew before it can be used again.</summary>
    public void Clear()
    {
        Clear(Container);
        if (Gui != null)
        {
            Clear(Gui.Container);
            Clear(Gui.ContainerTop);
        }
        _entities.Clear();
        _freePlaces = 0;
        _field = default;
        _fogGrid = default;
    }

    static void Clear(SceneObject container)
    {
        while (container.ChildCount > 0)
            container.GetChild(container.ChildCount - 1).Destroy();
    }

    /// <summary>A first visit begins at the island's main building. Later ones begin where the player left.</summary>
    void PlaceCamera(World world)
    {
        if (Game.Camera is not { } camera)
            return;
        if (!world.Singleton.Has<CameraPosition>())
            foreach (var (entity, position, size) in world.Group<MainBuilding>().Enumerate<Position, Size>())
                if (IsReachable(entity))
                    camera.MoveTo(new Vector3(this.MiddleOf(position.Value, size), 0), 0, null);
        camera.SizeTo(StartCameraSize, 0, null);
    }

    /// <summary>Things that belong to the map keep their own order among their parts.</summary>
    static void SortStaticObjects(World world)
    {
        foreach (var (entity, position, size, view) in world.Group<StaticMapObject>().Enumerate<Position, Size, PrefabView>())
        {
            view.ForeachRenderer(static renderer => renderer.SortingLayerId = SortingLayers.Buildings);
            view.SortAt(entity, position, size);
        }
    }

    /// <summary>Shows what came to the player while he was away, each kind once.</summary>
    static void ShowRevenue(World world)
    {
        var reward = new ItemsSet();
        world.Group<ShowRevenue>().ForeachDeprecated(entity =>
        {
            if (entity.Match(out Settings settings))
                reward[settings.Value.ToString()] = ResourcesSettings.CreateResourceMeta(settings.Value, 1);
            entity.Remove<ShowRevenue>();
        });
        if (reward.Count > 0)
            SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
                reward, Strings.Windows.Revenue.Description, "", IncomeSource.Reward, addReward: false, WindowPriority.OnTop);
    }

    public static void Forget() => (_reachabilityCount, _alreadyShowedMessage, FieldBounds) = (0, false, _defaultBounds);
}
