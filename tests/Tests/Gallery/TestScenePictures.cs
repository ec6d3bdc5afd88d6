namespace Tests;

/// <summary>Draws every scene in a window. The pictures stay beside the tests, for people to look at.</summary>
public sealed class TestScenePictures : WindowTest
{
    [WindowFact]
    public void Every_scene_can_be_seen() => InWindow(() =>
    {
        Assets.Open();
        foreach (var scene in TestScene.All)
        {
            scene.Open();
            Frames(60);
            var picture = Draw("scene " + scene.Name);
            var colors = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(picture.Pixels).ToArray().Distinct();
            Assert.True(colors.Skip(50).Any(), $"{scene.Name} shows next to nothing.");
        }
        Assert.Empty(Errors);
    });
}
