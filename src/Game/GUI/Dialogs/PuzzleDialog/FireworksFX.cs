/*
 * Schedules each rocket with its sound 0.2 seconds after the one before: four of them start at 0,
 * 0.2, 0.4 and 0.6 seconds.
 */
namespace VazuZududuv;

/// <summary>Lets off its rockets, one after another.</summary>
public class FireworksFX : Behaviour, IGuiBehaviour
{
    const float Delay = 0.2f;

    [Field] SparkBurst[] fireworks = [];

    public void Initialize()
    {
        foreach (var (index, rocket) in fireworks.Index())
            Engine.Delay.After(index * Delay, () =>
            {
                rocket.Play();
                Game.Settings.Sounds.Game.FireworksFX.PlayOneShot(fadeIn: false);
            }, this);
    }
}
