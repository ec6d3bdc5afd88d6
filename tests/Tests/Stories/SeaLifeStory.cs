/*
 * Watches the ambient life of the island view and the chart frame by frame. One test follows the
 * fish and the gull's voice for 36 seconds' worth of frames at 60 a second and bounds how often
 * each shows or sounds; the other opens and closes the chart and checks that its cloud view goes
 * away and leaves the main camera alone.
 */
using System.Numerics;

namespace Tests;

/// <summary>What lives round the islands and over the chart without the player's doing.</summary>
public sealed class SeaLifeStory : PlayerTest
{
    [Fact]
    public void The_fish_leaps_only_in_open_water_and_the_gull_glides_round_and_cries()
    {
        _player.StartIn(States.NewPlayer);
        Game.ToIslandView("teaspoon");
        _player.Wait(3);
        var field = Game.FieldView!;
        var fish = field.Object.GetInChildren<TexturePackerRenderer>()!;
        var voice = field.Object.GetInChildren<SoundRandomEmitter>()!;
        var (place, seen, heard) = (voice.Object.Position, 0, 0);
        const int frames = 36 * 60;
        for (var i = 0; i < frames; i++)
        {
            _player.Frame();
            // The old place is read before the assignment in the second argument, so this measures
            // one frame's movement: never still, never a jump.
            Assert.InRange(Vector3.Distance(place, place = voice.Object.Position), 0.001f, 0.05f);
            heard += voice.IsPlaying() ? 1 : 0;
            if (fish.Color.A == 0)
                continue;
            seen++;
            fish.Refresh();
            Assert.False(fish.Quads.IsEmpty);
            Assert.Equal(ZoneType.None, field.GetZone(field.WorldToFieldPosition(fish.Object.Position.XY())));
        }
        // Of 2160 frames the fish may show in 60 to 720, and the voice sound in 30 to 216.
        Assert.InRange(seen, 60, frames / 3);
        Assert.InRange(heard, 30, frames / 10);
    }

    [Fact]
    public void The_charts_clouds_have_a_camera_only_while_it_is_open()
    {
        _player.StartIn(States.ReadyToSail);
        var main = Camera.Main;
        // The second round shows that closing left nothing behind which would disturb opening
        // again.
        for (var round = 0; round < 2; round++)
        {
            GamePlayer.Hud.OnMapClick();
            var camera = _player.WaitFor<MapCloudsView>().Object.Get<Camera>()!;
            _player.Wait(1);
            Assert.Equal(1.89f, camera.View.Width / camera.View.Height, 0.01f);
            Assert.Same(main, Camera.Main);
            _player.Escape();
            _player.Wait(1);
            Assert.Empty(Stage.Root.GetAllInChildren<MapCloudsView>());
        }
    }
}
