/*
 * Checks that a settings object makes entities from its list of components, and which types it
 * answers for itself.
 */
namespace Tests;

using World = Flow.World;

public class SettingsObjectTests : FlowTest
{
    sealed class TreeSettings : SettingsObject<IViewComponent>;

    [Fact]
    public void AnEntityIsMadeOfTheAuthoredComponents()
    {
        // The null entry must be skipped, and of the two names the first one counts.
        var tree = new TreeSettings { Guid = Guid.NewGuid(), Components = [new Size(3, 3), null!, new Name("oak"), new Name("elm")] };
        var entity = tree.CreateEntity(new World());
        Assert.True(entity.Match(out Settings settings, out Name name, out Size size));
        Assert.Equal((tree.Guid, "oak", 3), (settings.Value, name.Text, size.X));
        Assert.True(tree.Match(out name) && name.Text == "oak" && !tree.Has<Sign>());
        Assert.True(tree.IsComponentType(typeof(Sign)) && !tree.IsComponentType(typeof(Size)));
    }
}
