/*
 * Puts one group of images on a new canvas, from markup alone. The upper rows vary how a single
 * image is drawn, and the two groups at the bottom show what a mask and a group's alpha do to
 * their children.
 */
namespace TestScenes;

/// <summary>Images in all modes, cut by masks and faded in groups.</summary>
sealed class PicturesScene : TestScene
{
    /// <summary>
    /// Order matters where images overlap: the fill follows its track to be drawn over it, and
    /// being 288 by 32 in 300 by 44 it leaves a rim of 6 all round. The water, 900 by 450, must
    /// stay larger than its group of 360 by 220, or the mask would have nothing to cut.
    /// </summary>
    public override void Build() => Put(NewCanvas(), """
        <Group anchor="stretch">
          <Image sprite="gui/panel" anchor="center" position="-480 220" size="300 260" />
          <Image sprite="gui/panel" mode="Plain" anchor="center" position="-140 220" size="300 260" />
          <Image sprite="gui/slot" mode="Tiled" anchor="center" position="200 220" size="300 260" />
          <Image sprite="portraits/sophie" isRound="true" anchor="center" position="480 220" size="200 200" />
          <Image sprite="portraits/pell" keepAspect="true" anchor="center" position="720 220" size="220 120" />

          <Image sprite="gui/progress_track" anchor="center" position="-480 20" size="300 44" />
          <Image sprite="gui/progress_fill" mode="Filled" fillAmount="0.65" anchor="center" position="-480 20" size="288 32" />
          <Image sprite="icons/coin" mode="Filled" fillDirection="Clockwise" fillAmount="0.7" anchor="center" position="-140 20" />
          <Image sprite="icons/energy" mode="Filled" fillDirection="Up" fillAmount="0.5" anchor="center" position="40 20" />

          <Group anchor="center" position="-380 -240" size="360 220">
            <Has.RectMask />
            <Image sprite="ground/water" anchor="center" size="900 450" />
            <Image sprite="units/ship_merchant" anchor="center" position="90 0" />
          </Group>
          <Group anchor="center" position="160 -240" size="420 220">
            <Has.CanvasGroup alpha="0.4" />
            <Image sprite="gui/panel" anchor="stretch" />
            <Image sprite="buildings/house_3_finished" anchor="center" />
          </Group>
        </Group>
        """);
}
