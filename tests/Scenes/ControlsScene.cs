/*
 * Puts a single template with the basic controls on a new canvas: buttons in several styles, a
 * toggle, a slider, a text input, round buttons and counters. No element names a click handler, so
 * a press shows only what the controls do by themselves. The scene keeps no state and sets up
 * neither a world nor a camera.
 */
namespace TestScenes;

/// <summary>Everything that can be pressed, moved and typed into.</summary>
sealed class ControlsScene : TestScene
{
    /// <summary>
    /// Children whose names begin with an underscore are parts of the control round them, such as
    /// the slider's _fill and _handle, so they can't be renamed freely. The mark and the fill turn
    /// isRaycastTarget off, which leaves the press to the control beneath. Locked has the style of
    /// Build and differs in interactable.
    /// </summary>
    public override void Build() => Put(NewCanvas(), """
        <Group anchor="stretch">
          <Button name="Build" style="green" text="Build" anchor="center" position="-420 300" />
          <Button name="Finish" style="orange" text="Finish 15" anchor="center" position="-160 300" />
          <Button name="Map" style="blue" text="Map" anchor="center" position="100 300" />
          <Button name="Remove" style="red" text="Remove" anchor="center" position="360 300" />
          <Button name="Locked" style="green" text="Locked" anchor="center" position="620 300" interactable="false" />

          <Toggle name="Music" anchor="center" position="-420 160" size="72 72">
            <Has.Image sprite="gui/toggle_off" />
            <Image name="_mark" sprite="gui/toggle_on" anchor="stretch" isRaycastTarget="false" />
          </Toggle>
          <Slider name="Volume" anchor="center" position="-60 160" size="420 40" value="0.4">
            <Has.Image sprite="gui/progress_track" />
            <Image name="_fill" sprite="gui/progress_fill" anchor="stretch" margin="6" isRaycastTarget="false" />
            <Image name="_handle" sprite="gui/switch_knob" size="56 56" />
          </Slider>

          <TextInput name="Name" style="field" anchor="center" position="-210 20" maxLength="24">
            <Label name="_placeholder" style="small" text="Your name" anchor="stretch" margin="22 8 22 8" alignment="Left" />
            <Label name="_text" style="body" anchor="stretch" margin="22 8 22 8" alignment="Left" wordWrap="false" />
          </TextInput>

          <RoundButton icon.sprite="gui/map" text="Map" anchor="bottom-left" position="240 40" />
          <RoundButton icon.sprite="gui/bag" text="Shop" anchor="bottom-right" position="-190 40" />
          <RoundButton icon.sprite="gui/hammer" text="Build" anchor="bottom-right" position="-40 40" />
          <Counter icon.sprite="icons/wood" text="1 240" anchor="top" position="-200 -24" />
          <Counter icon.sprite="icons/stones" text="385" anchor="top" position="80 -24" />
          <Counter icon.sprite="icons/hard" text="125" anchor="top" position="360 -24" />
        </Group>
        """);
}
