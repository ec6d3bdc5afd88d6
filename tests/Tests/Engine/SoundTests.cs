namespace Tests;

public sealed class SoundTests : StageTest
{
    static Guid Bell => SoundEvent.Find("bell")!.Id;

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
        Audio.PauseAll();
        Frames(20, 0.1);
        Audio.ResumeAll();
        Frames(20, 0.1);
        Assert.True(bell.IsPlaying);
        bell.Stop(atOnce: true);
        Assert.False(bell.IsPlaying);
    }

    [Fact]
    public void What_is_missing_is_silent()
    {
        GiveContent(("settings/Sounds/bell.json", """{ "type": "SoundEvent", "files": ["lost"] }"""));
        Assert.Null(Audio.Create(Guid.Empty));
        Assert.Null(Audio.Create(Guid.NewGuid()));
        Audio.PlayOnce(Bell);
        Assert.Contains("lost", Assert.Single(Errors));
    }
}
