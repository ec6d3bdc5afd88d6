/*
 * Tests starting, stopping, pausing and missing sounds by way of a sound event called bell.
 * GiveBell writes its settings and supplies a recording, after which Audio.Create makes instances
 * by the event's id. Time passes through Frames in steps of 0.1 seconds, so the recording's second
 * and the fade of 0.5 can be checked from both sides.
 */
namespace Tests;

public sealed class SoundTests : StageTest
{
    static Guid Bell => SoundEvent.Find("bell")!.Id;

    /// <summary>
    /// The extra text goes into the JSON as it is and therefore has to begin with a comma.
    /// </summary>
    void GiveBell(string more = "")
    {
        GiveContent(("settings/Sounds/bell.json", $$"""{ "type": "SoundEvent", "files": ["bell"], "fadeOut": 0.5 {{more}} }"""));
        Recordings.GiveSecond("bell");
    }

    [Fact]
    public void A_sound_plays_to_its_end_and_stops_with_its_fade()
    {
        GiveBell();
        var bell = Audio.Create(Bell)!;
        bell.Start();
        Frames(9, 0.1);
        Assert.True(bell.IsPlaying);
        Frames(2, 0.1);
        Assert.False(bell.IsPlaying);

        bell.Start();
        bell.Stop();
        // 0.4 seconds are still within the fade, 0.6 are past it.
        Frames(4, 0.1);
        Assert.True(bell.IsPlaying);
        Frames(2, 0.1);
        Assert.False(bell.IsPlaying);
    }

    [Fact]
    public void A_loop_goes_on_and_a_pause_keeps_its_place()
    {
        GiveBell(""", "loops": true""");
        var bell = Audio.Create(Bell)!;
        bell.Start();
        Audio.PauseAll();
        // Two pauses are answered by one resume, after which the loop must outlast twice its
        // length.
        Audio.PauseAll();
        Frames(20, 0.1);
        Audio.ResumeAll();
        Frames(20, 0.1);
        Assert.True(bell.IsPlaying);
        // Skips the fade, so no frame is needed before it counts as stopped.
        bell.Stop(atOnce: true);
        Assert.False(bell.IsPlaying);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData(""", "loops": true""", true)]
    public void Of_several_starts_in_one_frame_only_the_loudest_is_heard_unless_they_loop(string more, bool loops)
    {
        GiveBell(more);
        SoundInstance[] bells = [Ring(0.3f), Ring(1), Ring(0.6f)];
        // Without loops the start at 1 silences the one at 0.3, and the later one at 0.6 is not
        // let in.
        Assert.Equal([loops, true, loops], bells.Select(static bell => bell.IsPlaying));
        Frames(1);
        // The contest is limited to one frame: now even 0.1 is heard beside the loud one.
        Assert.True(Ring(0.1f).IsPlaying && bells[1].IsPlaying);
    }

    static SoundInstance Ring(float volume)
    {
        var bell = Audio.Create(Bell)!;
        bell.Volume = volume;
        bell.Start();
        return bell;
    }

    [Fact]
    public void What_is_missing_is_silent()
    {
        GiveContent(("settings/Sounds/bell.json", """{ "type": "SoundEvent", "files": ["lost"] }"""));
        Assert.Null(Audio.Create(Guid.Empty));
        Assert.Null(Audio.Create(Guid.NewGuid()));
        // The event exists but its recording does not; this must end in one logged error, not an
        // exception.
        Audio.PlayOnce(Bell);
        Assert.Contains("lost", Assert.Single(Errors));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(0.001, true)]
    [InlineData(0.009, true)]
    public void Music_that_was_cut_off_before_its_first_note_is_not_played(double share, bool isDamaged)
    {
        var whole = File.ReadAllBytes(SoundFile.PathOf("supper"));
        GiveContent();
        Directory.CreateDirectory(ContentFolder.PathOf("sounds"));
        // Keeps the first bytes, rounded down; a share of 1 is the control that must open without
        // errors.
        File.WriteAllBytes(SoundFile.PathOf("cut"), whole[..(int)(whole.Length * share)]);
        var voice = new RaylibOutput().Open("cut", loops: true, isLong: true);
        Assert.Equal(isDamaged, voice == null);
        Assert.Equal(isDamaged, Errors.Any());
        voice?.Stop();
    }
}
