using System.Numerics;

namespace Tests;

/// <summary>Islands on the screen, one at a time.</summary>
public sealed class ViewSwitchTests : StageTest
{
    sealed class Root : GameBehaviour
    {
        protected override void OnEnabled() => Initialize();

        public static void Go(string view, bool destroy, SceneObject? template = null) => ToView(view, destroy, template);
    }

    sealed class Island : ViewModule
    {
        public readonly List<string> Calls = [];

        public override void OnInitialized() => Calls.Add("made");
        public override void OnActivated() => Calls.Add("up");
    }

    [Fact]
    public void A_view_that_was_left_comes_back_as_it_was()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        var home = new SceneObject("Field").Add<Island>();
        new SceneObject("Root").Add<Root>();
        var template = SceneObject.CreateTemplate("Template");
        template.Add<Island>();
        (camera.Object.Position, camera.Size) = (new Vector3(3, 4, 0), 7);
        camera.Object.LocalAngles = new Vector3(0, 0, 30);

        Root.Go("Teaspoon", destroy: false, template);
        var away = Engine.Stage.FindRoot("Teaspoon")!.Get<Island>()!;
        Assert.False(home.Object.IsActive);
        Assert.Equal(away.Object, GameBehaviour.ViewContainer);
        Assert.Equal(["made", "up"], away.Calls);

        (camera.Object.Position, camera.Size) = (Vector3.Zero, 5);
        camera.Object.LocalAngles = default;
        Root.Go("Field", destroy: true);
        Assert.True(away.IsDestroyed);
        Assert.True(home.Object.IsActive);
        Assert.Equal((new Vector3(3, 4, 0), 7f), (camera.Object.Position, camera.Size));
        Assert.Equal(30, camera.Object.LocalAngles.Z);
        Assert.Equal(["up"], home.Calls);

        Root.Go("Teaspoon", destroy: false, template);
        Assert.NotSame(away, Engine.Stage.FindRoot("Teaspoon")!.Get<Island>());
    }
}
