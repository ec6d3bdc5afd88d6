namespace VazuZududuv.Hints;

/// <summary>Leads the player to where a resource comes from. Making one changes nothing, so it also serves to ask about sources.</summary>
public partial class Resource : Hint
{
    readonly bool _allowObstacles;

    /// <summary>Obstacles count even when they cost something rare, or are growing back.</summary>
    readonly bool _allowAllResources;

    /// <summary>Any of these will do.</summary>
    readonly List<Guid> _group;

    /// <summary>What takes the place of the pending request when the hint is shown. A group leaves that alone.</summary>
    readonly Request? _request;

    /// <summary>Empty for a group.</summary>
    Guid _resource;
    bool _isProductionWindowOpened;

    public Resource(Guid resource, bool allowObstacles, bool allowAllResources)
    {
        (_group, _allowObstacles, _allowAllResources, _request) = ([resource], allowObstacles, allowAllResources, default(Request));
        Init(resource);
    }

    /// <param name="entity">What needs that much of it.</param>
    public Resource(Guid resource, Entity entity, int count, bool allowObstacles, bool allowAllResources) : this(resource, allowObstacles, allowAllResources) =>
        _request = new Request(resource, count, entity);

    public Resource(List<Guid> group, bool allowObstacles) => (_group, _allowObstacles) = (group, allowObstacles);

    public void Init(Guid resource) => _group[0] = _resource = resource;

    /// <summary>The best source on this island, in reach or not.</summary>
    public static HintNavigation GetResourceHintNavigation(Guid resource, bool allowObstacle) =>
        new Resource(resource, allowObstacle, allowAllResources: false).FindSource();

    /// <summary>Something that stands on this island gives it.</summary>
    public static bool HasResourceOnMap(Guid resource)
    {
        var hint = new Resource(resource, allowObstacles: true, allowAllResources: true);
        foreach (var (entity, _, _) in Game.CurrentWorld.Group<Position>().Enumerate<Position, Size>())
            if (hint.ObjectFilter(entity))
                return true;
        return false;
    }

    public override void Show()
    {
        var gui = Game.Gui!;
        pending = _request ?? pending;
        _isProductionWindowOpened = gui.WindowManager.HasWindow(typeof(ProductionWindow));
        gui.PrepareForHint();

        var source = HintsHelper.GetClosestFieldObject<GiftResource>(GiftResourceFilter, reachable: true, _resource);
        if (!source.IsExists)
            source = FindSource();
        if (source.IsExists)
            AddNavigation(source);
        else
            PointElsewhere();
    }

    /// <summary>An obstacle that is still locked is the last resort: a building that the player can buy today helps more.</summary>
    HintNavigation FindSource()
    {
        if (FindSource(CanGiveNow) is { IsExists: true } ready)
            return ready;
        var isMakerOnSale = Game.CurrentWorldType == WorldType.Home && FindMaker(onSale: true) != Guid.Empty;
        return FindSource(entity => !isMakerOnSale || entity.Has<BuildingBalance>());
    }

    HintNavigation FindSource(Func<Entity, bool> isFit) => FindSource(isFit, reachable: true) is { IsExists: true } inReach ? inReach : FindSource(isFit, reachable: false);

    HintNavigation FindSource(Func<Entity, bool> isFit, bool reachable) =>
        HintsHelper.GetClosestFieldObject(entity => ObjectFilter(entity) && isFit(entity), reachable, _resource) is { IsExists: true } ordinary
            ? ordinary
            : HintsHelper.GetClosestFieldObject(entity => ObjectRareFilter(entity) && isFit(entity), reachable, _resource);

    public void AddNavigation(HintNavigation navigation)
    {
        if (Game.Gui!.Hints.PutsOff(navigation.CameraPos.XY()))
            return;
        var source = navigation.Entity;
        if (!source.Has<ObstacleBalance>() && !source.Has<GiftResource>())
            pending = default;

        var showArrow = true;
        if (source.Has<QueueSettings>())
        {
            // The player came from a recipe, and goes on to the recipe of its ingredient.
            if (_isProductionWindowOpened)
            {
                ProductionWindow.ShowResourceHint = _resource;
                Select(source);
            }
        }
        else if (source.Has<GardenFieldSettings>() && !GrowsSomethingElse(source) || source.Has<AnimalBalance>() && source.Has<Timer>())
            Select(source);
        else if (pending.Resource == _resource && Game.FieldView!.IsReachable(source) && AnswersWithBubble(source))
        {
            Select(source);
            showArrow = false;
        }
        AddHintNavigation(navigation, showArrow);
    }

    /// <summary>What holds out its fruit shows nothing when it is selected, and what shows its price already would be paid for.</summary>
    static bool AnswersWithBubble(Entity source) => !source.Has<Multi<GenerateSession>>() && (source.Has<Select>() || !source.Has<ObstacleBubble>());

    static void Select(Entity source)
    {
        if (source.Has<Select>())
            return;
        offered = source;
        SelectSystem.SelectEntity(source);
    }
}
