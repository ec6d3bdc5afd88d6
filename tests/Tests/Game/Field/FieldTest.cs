using System.Text;
using FlowWorld = Flow.World;

namespace Tests;

/// <summary>A field over a small island that the test draws, without templates and design data.</summary>
public abstract class FieldTest : StageTest
{
    protected const string Name = "Testland";

    protected static World World => Game.CurrentWorld;

    protected Field Field { get; private set; } = null!;

    /// <summary>The island's map texts beside those that are drawn.</summary>
    protected List<(string Name, string Text)> Texts { get; } = [];

    /// <summary>
    /// Builds the island and its world. The first row is the far edge. "." is passable, "#" not, a digit is a passable
    /// cell of that zone.
    /// </summary>
    protected World Draw(WorldType type, params string[] rows)
    {
        var (width, height) = (rows[0].Length, rows.Length);
        char At(int x, int y) => rows[height - 1 - y][x];
        var name = type == WorldType.Home ? Game.HomeIslandName : Name;
        Texts.Add(($"passability/{name.ToLowerInvariant()}_passability.json", GridText(width, height, (x, y) => At(x, y) == '#' ? "false" : "true")));
        Texts.Add(($"maps/{name.ToLowerInvariant()}_zones.json", GridText(width, height, (x, y) => char.IsDigit(At(x, y)) ? At(x, y).ToString() : "0")));
        Texts.Add(($"maps/{name.ToLowerInvariant()}_camera_settings.json", """{"CameraLeft":-9,"CameraTop":9,"CameraRight":9,"CameraBottom":-9,"CameraMin":4,"CameraMax":8}"""));
        return Begin(type, name);
    }

    /// <summary>The world alone, over the texts at hand.</summary>
    protected World Begin(WorldType type, string name)
    {
        GiveContent([.. Texts]);
        return BeginGame(type, name);
    }

    /// <summary>Empty worlds over whatever content is open.</summary>
    protected static World BeginGame(WorldType type, string name)
    {
        FlowWorld.Register(ComponentRegistry.Table);
        FlowWorld.DisposeAllWorlds();
        Game.HomeWorld = new World(Game.HomeIslandName);
        Game.CurrentWorld = type == WorldType.Home ? Game.HomeWorld : new World(name);
        Game.CurrentWorldType = type;
        Game.BalanceManager = new BalanceManager(false, false, AbGroupType.A, withGlobalContainer: true);
        ResourcesSettings.InitResourceNames(Game.BalanceManager.ResourcesBalance);
        Game.Settings = new SettingsWorld(Game.BalanceManager);
        Game.Sound = new Sound();
        Game.Quests = new Quests();
        Game.PlayerProfile = new PlayerProfile();
        Game.IslandsController = new IslandsController();
        foreach (var world in new[] { Game.HomeWorld, Game.CurrentWorld }.Distinct())
        {
            FlowWorld.Deserialize("""{"version":1032001,"objects":{}}"""u8.ToArray(), world, Collections.Names);
            world.CreateEntity().Add(new GlobalSingleton());
        }
        return World;
    }

    /// <summary>Shows the field as a visit does.</summary>
    protected Field Open()
    {
        Field = Game.FieldView = new SceneObject("Field").Add<Field>();
        Field.InjectWorld(World);
        Field.OnInitialized();
        Field.OnActivated();
        return Field;
    }

    /// <summary>An object in the world; the field doesn't know of it yet.</summary>
    protected static Entity Put(int x, int y, int width = 1, int height = 1)
    {
        var entity = World.CreateEntity();
        entity.Add(new Position(x, y));
        entity.Add(new Size(width, height));
        return entity;
    }

    protected static Entity PutObstacle(int x, int y, int width = 1, int height = 1)
    {
        var entity = Put(x, y, width, height);
        entity.Add(new Obstacle());
        return entity;
    }

    /// <summary>Where the walkable area begins.</summary>
    protected static Entity PutRoot(int x, int y, int width = 1, int height = 1)
    {
        var entity = Put(x, y, width, height);
        entity.Add(new PassabilityRoot());
        entity.Add(new Walkable());
        return entity;
    }

    /// <summary>The reachable cells, in the form in which islands are drawn.</summary>
    protected string Reach()
    {
        var bounds = Field.GetBounds();
        var text = new StringBuilder();
        for (var y = bounds.MaxY - 1; y >= bounds.Y; y--)
            text.AppendJoin("", Enumerable.Range(bounds.X, bounds.Width).Select(x => Field.IsReachable(new Cell(x, y)) ? '+' : '.')).Append('\n');
        return text.ToString().TrimEnd();
    }

    static string GridText(int width, int height, Func<int, int, string> cell)
    {
        var columns = Enumerable.Range(0, width).Select(x => $"[{string.Join(',', Enumerable.Range(0, height).Select(y => cell(x, y)))}]");
        return $$"""{"MinX":0,"MinY":0,"MaxX":{{width}},"MaxY":{{height}},"model":[{{string.Join(',', columns)}}]}""";
    }
}
