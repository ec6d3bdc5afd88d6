/*
 * Puts single parts of the map into a started home game and checks what they show: territories,
 * camera anchors, ships, ports and upgrade marks. The parts are built in code, from template text
 * or from the game's own assets, then driven by their methods and by Frames, which lets time pass.
 * The constructor opens the assets before it begins the game, and it runs anew for each test case.
 */
using System.Numerics;
using Parent = Flow.Parent;

namespace Tests;

/// <summary>Parts of maps and of the sea, as scenes and templates set them up.</summary>
public class MapPartTests : FieldTest
{
    public MapPartTests()
    {
        Assets.Open();
        BeginGame(WorldType.Home, Game.HomeIslandName);
    }

    [Theory]
    [InlineData(false, false, "#ffffffff")]
    [InlineData(true, false, "#d6180499")]
    [InlineData(true, true, "#44b400bf")]
    public void A_territory_shows_whose_it_is(bool belongs, bool isOccupied, string color)
    {
        var view = new SceneObject("territory") { Position = new Vector3(3, 4, 0) }.Add<TerritoryView>();
        var mesh = view.Object.Add<MeshRenderer>();
        mesh.Mesh = new Mesh { Bounds = new Rect(-1, -1, 2, 2) };
        var entity = World.CreateEntity();
        // A territory belongs to the player when its Parent is the id of an entity in the home
        // world; a random guid matches none, and the mesh then keeps its white.
        entity.Add(new Parent(belongs ? Game.HomeWorld.CreateEntity().GetID() : Guid.NewGuid()));
        if (isOccupied)
            entity.Add(new IsOccupied());

        view.Init(entity);
        Assert.Same(view, entity.Match(out TerritoryView own) ? own : null);
        // The bounds are the mesh's own rectangle moved by the object's position: -1 + 3 = 2 and
        // -1 + 4 = 3.
        Assert.Equal(new Rect(2, 3, 2, 2), view.Bounds);
        view.Refresh(init: true);
        Assert.Equal(color, mesh.OwnMaterial.Color.ToString());
    }

    [Fact]
    public void An_anchor_stays_in_its_corner()
    {
        var camera = new SceneObject("camera") { Position = new Vector3(5, 5, -10) }.Add<Camera>();
        var anchor = new SceneObject("anchor").Add<CameraAnchor>();
        (anchor.HorizontalAlignment, anchor.VerticalAlignment) = (CameraAnchor.Horizontal.Right, CameraAnchor.Vertical.Bottom);
        // The size changes between frames, so an anchor placed only once at the start would fail
        // in the second round.
        foreach (var size in new[] { 4, 9 })
        {
            camera.Size = size;
            Frames(1);
            Assert.Equal(new Vector2(camera.View.Right, camera.View.Y), anchor.Object.Position.XY());
        }
    }

    [Fact]
    public void A_ship_takes_its_sides_colours_and_fades_as_a_whole()
    {
        var ship = TemplateReader.Parse("""<ShipView><MeshRenderer /><MeshRenderer name="flag1" /></ShipView>""", "test");
        var view = SceneObject.Copy(ship).Get<ShipView>()!;
        view.Init(default, enemy: true, gui: true);
        view.Alpha = 0.5f;
        var meshes = view.Object.GetAllInChildren<MeshRenderer>();
        // Two distinct materials for two meshes mean that flag1 does not share the hull's, so
        // Alpha has to reach both.
        Assert.Equal(2, meshes.Select(mesh => mesh.Material).Distinct().Count());
        Assert.All(meshes, mesh => Assert.Equal((0.5f, ObjectLayer.Perspective), (mesh.Material!.Color.A, mesh.Object.Layer)));
    }

    [Fact]
    public void A_port_is_lit_while_a_ship_is_in()
    {
        var port = SceneObject.Copy(TemplateReader.Parse("""
            <PortView>
              <SpriteRenderer name="_port" order="40" /><SpriteRenderer name="_front" />
              <Object name="_fire" /><Object name="_light"><SpriteRenderer /><ParticleSystem active="false" /></Object>
            </PortView>
            """, "test")).Get<PortView>()!;
        Frames(1);
        var (front, fire, light) = (port.Object.GetChild(1), port.Object.GetChild(2), port.Object.GetChild(3));
        Assert.False(fire.Active || light.Active);
        // StartWork runs twice on purpose. The orders must still be 40 + 1 for the lamps and 40 +
        // 2 for the front, and a single StopWork must put everything out, so calls are neither
        // added up nor counted.
        for (var i = 0; i < 2; i++)
            port.StartWork();
        Assert.True(fire.Active && light.Active);
        Assert.All(light.GetAllInChildren<WorldRenderer>(includeInactive: true), lamp => Assert.Equal(41, lamp.Order));
        Assert.Equal(42, front.Get<SpriteRenderer>()!.Order);
        port.StopWork();
        Assert.False(fire.Active || light.Active);
    }

    [Fact]
    public void A_mark_breathes_over_its_building_until_it_is_hidden()
    {
        var mark = Pool.GetInstance(Game.Settings.Assets.CanUpgradeView!, null);
        var picture = mark.Object.GetInChildren<SpriteRenderer>()!;
        // The second Show comes while the hiding is still under way and has to win over it: after
        // 96 frames the mark is fully opaque and active.
        mark.Show(default);
        mark.Hide();
        mark.Show(default);
        Frames(96);
        Assert.Equal((1, true), (picture.Color.A, mark.Object.Active));
        // The picture is near its highest point after 96 frames and back down after 96 more.
        var raised = picture.Object.LocalPosition.Y;
        Frames(96);
        Assert.True(raised > 0.09f && picture.Object.LocalPosition.Y < 0.01f);
        mark.Hide();
        // Hiding takes time, so the object is inactive only some frames after the call.
        Frames(30);
        Assert.False(mark.Object.IsActive);
    }
}
