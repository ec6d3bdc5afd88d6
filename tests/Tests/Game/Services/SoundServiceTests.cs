/*
 * Checks how the sound service starts, fades and stops sounds. The constructor provides a looping
 * "rain" with one second of recording, and tests add other recordings when they need them. Step
 * moves time in tenths of a second, and Sounding shows which instances are still playing.
 */
using System.Reflection;

namespace Tests;

/// <summary>One tracked instance of each longer sound, faded in and out.</summary>
public sealed class SoundServiceTests : StageTest
{
    readonly Sound _sound = new();
    readonly Guid _rain;

    public SoundServiceTests()
    {
        GiveContent(("settings/Sounds/rain.json", """{ "type": "SoundEvent", "files": ["rain"], "loops": true, "fadeOut": 0 }"""));
        Recordings.GiveSecond("rain");
        _rain = SoundEvent.Find("rain")!.Id;
    }

    /// <summary>
    /// The list is private and read by reflection, so renaming the field breaks these tests only
    /// when they run.
    /// </summary>
    static List<SoundInstance> Sounding => (List<SoundInstance>)typeof(Audio).GetField("_playing", BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;

    void Step(double seconds)
    {
        for (var i = 0; i < seconds * 10; i++)
        {
            // The frame comes before the service's update, in each tenth of a second.
            Frames(1, 0.1);
            _sound.Update();
        }
    }

    [Theory]
    [InlineData("rain", false, 0.2f)]
    [InlineData("knock", false, 1)]
    [InlineData("knock", true, 1)]
    public void Only_what_loops_is_faded_in(string name, bool isOneShot, float volume)
    {
        Recordings.GiveSecond("knock");
        var sound = SoundEvent.Find(name)!.Id;
        if (isOneShot)
            _sound.PlayOneShotInstance(sound, fadeIn: true);
        else
            _sound.PlayInstance(sound, fadeIn: true);
        Step(0.2);
        // A fade takes one second, so after 0.2 seconds the loop is at 0.2. Sounds that do not
        // loop start at full volume even when a fade is asked for.
        Assert.Equal(volume, Assert.Single(Sounding).Volume, 0.01f);
    }

    [Fact]
    public void A_sound_that_starts_again_in_the_same_frame_does_not_fade()
    {
        Recordings.GiveSecond("knock");
        var knock = SoundEvent.Find("knock")!.Id;
        _sound.PlayInstance(knock, fadeIn: true);
        _sound.StopInstance(knock);
        _sound.PlayInstance(knock, fadeIn: true);
        Step(0.5);
        Assert.Equal(1, Assert.Single(Sounding).Volume);
    }

    [Fact]
    public void A_loop_that_is_fading_out_does_not_outlive_the_service()
    {
        _sound.PlayInstance(_rain, fadeIn: false);
        _sound.StopInstance(_rain);
        _sound.PlayInstance(_rain, fadeIn: true);
        Step(0.3);
        // The old instance is still fading out while the new one fades in. Stop must end both, not
        // just the newer one.
        Assert.Equal(2, Sounding.Count);

        _sound.Stop();
        Frames(1, 0.1);
        Assert.Empty(Sounding);
    }

    [Fact]
    public void A_recording_that_cannot_be_read_stays_silent_until_it_can()
    {
        Recordings.GiveSecond("drip");
        var drip = SoundEvent.Find("drip")!.Id;
        // Opening the file without sharing makes it unreadable for the service. Once it is
        // released the same sound plays, so a failure must not be remembered.
        using (File.Open(SoundFile.PathOf("drip"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            _sound.Play(drip);
        Assert.Empty(Sounding);
        Assert.Contains("drip", Assert.Single(Errors));
        Errors.Clear();

        _sound.Play(drip);
        Assert.Single(Sounding);
    }

    [Fact]
    public void A_sound_that_stops_while_it_fades_in_fades_out_again_and_ends()
    {
        var instance = Audio.Create(_rain)!;
        instance.Volume = 0;
        instance.Start();
        _sound.Fade(instance, Sound.FadeMode.In);
        Step(0.6);
        Assert.Equal(0.6f, instance.Volume, 0.01f);

        _sound.Fade(instance, Sound.FadeMode.Out);
        // Asking twice must not double the speed: from 0.6, three tenths of a second lead to 0.3.
        // Half a second more passes zero, and the instance is then released too.
        _sound.Fade(instance, Sound.FadeMode.Out);
        Step(0.3);
        Assert.Equal(0.3f, instance.Volume, 0.01f);
        Assert.True(instance.IsPlaying);
        Step(0.5);
        Assert.False(instance.IsPlaying || instance.IsValid);
    }
}
