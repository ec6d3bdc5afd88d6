using TestScenes;

if (args is ["restless", .. var runs])
    return RestlessRuns.Play(runs);
if (args is ["story", .. var how])
    return StoryRuns.Play(how);

// Shows the scenes in a window: "dotnet run --project tests/Scenes", or with a name to begin with that one.
Engine.Window.Run("Test scenes", "gui/app_icon", Color.FromBytes(0x7c, 0xb8, 0x4a, 255), () =>
{
    Assets.Open();
    var first = TestScene.All.FirstOrDefault(scene => args.Contains(scene.Name, StringComparer.OrdinalIgnoreCase)) ?? TestScene.All[0];
    first.Open(withList: true);
});
return 0;

// ASP.NET Core would make it public, and the bench has a class of this name, too.
internal partial class Program;
