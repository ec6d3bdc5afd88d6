/*
 * Builds five particle systems from one markup template and copies them straight into the scene,
 * without a canvas. They stand three units apart along x, so that each effect can be judged by
 * itself.
 */
namespace TestScenes;

/// <summary>Dust, leaves, sparks, steam and a burst of stars.</summary>
sealed class ParticlesScene : TestScene
{
    /// <summary>
    /// Four systems emit steadily. The stars have a rate of 0 and don't loop, so their single burst
    /// of 24 is all there is to see, gone after 2.5 seconds at most.
    /// </summary>
    public override void Build() => SceneObject.Copy(TemplateReader.Parse("""
        <Object>
          <ParticleSystem name="dust" position="-6 -1" sprites="gui/dust" rate="14" life="0.8 1.4" speed="0.4 1" spread="140" area="0.8 0.2" size="0.5 0.9" growth="0.5 1.4" drag="1" startColor="#e8d0a0" endColor="#e8d0a000" />
          <ParticleSystem name="leaves" position="-3 3" sprites="gui/leaf" rate="6" life="3 4" speed="0.2 0.6" direction="270" spread="60" area="1.4 0.3" size="0.25 0.4" spin="-120 120" gravity="0.1 -0.3" endColor="#ffffff00" />
          <ParticleSystem name="sparks" position="0 -1" sprites="gui/spark" rate="30" life="0.4 0.9" speed="1 3" size="0.15 0.4" growth="1 0.2" startColor="#fff3a0" endColor="#f09a1800" />
          <ParticleSystem name="steam" position="3 -1" sprites="gui/dust" rate="8" life="2 3" speed="0.6 0.9" spread="24" area="0.3 0.1" size="0.4 0.6" growth="0.6 2" startColor="#ffffffb0" endColor="#ffffff00" />
          <ParticleSystem name="stars" position="6 -1" sprites="gui/star_small icons/coin" rate="0" burst="24" loops="false" duration="2" life="1.5 2.5" speed="3 6" direction="90" spread="70" gravity="0 -6" size="0.3 0.5" spin="-200 200" />
        </Object>
        """, "scene"));
}
