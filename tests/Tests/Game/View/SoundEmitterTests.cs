/*
 * Checks that an emitter repeats its sound after its delay, stops once its object is inactive, and
 * stays silent without an error when no sound is set. Time passes in stepped frames.
 */
namespace Tests;

public class SoundEmitterTests : StageTest
{
    [Theory]
    [InlineData("""<SoundEmitter sound="chicken" delay="1" />""")]
    [InlineData("""<SoundRandomEmitter sounds="chicken cow" weights="1 3" delay="1" />""")]
    public void A_place_sounds_again_and_again(string template)
    {
        Assets.Open();
        var emitter = SceneObject.Copy(TemplateReader.Parse(template, "test")).Get<SoundEmitterBase>()!;
        for (var round = 0; round < 3; round++)
        {
            Assert.True(emitter.IsPlaying());
            // The cap of 100 frames, ten seconds, turns an endless sound into a failed assertion.
            for (var i = 0; i < 100 && emitter.IsPlaying(); i++)
                Frames(1, 0.1);
            // 0.8 s stay below the delay of 1 s; the four frames after the check pass it at 1.2 s.
            Frames(8, 0.1);
            Assert.False(emitter.IsPlaying());
            Frames(4, 0.1);
        }
        emitter.Object.Active = false;
        Frames(20, 0.1);
        Assert.False(emitter.IsPlaying());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Without_a_sound_it_is_silent()
    {
        Assets.Open();
        SceneObject.Copy(TemplateReader.Parse("<Object><SoundEmitter /><SoundRandomEmitter /></Object>", "test"));
        Frames(10);
        Assert.Empty(Errors);
    }
}
