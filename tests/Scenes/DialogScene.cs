/*
 * Builds the island, then a canvas with counters, portraits and round buttons, and last the bakery
 * dialog on the same canvas, so each layer lies over the one before. The dialog's root element is
 * the Bakery class, and the template ties the two together: the label named _status fills the
 * field, and click names the method that a button runs. Presses change Upgrades and IsClosed,
 * which other code can read but not set.
 */
namespace TestScenes;

/// <summary>A full dialog from a template, over the island it belongs to and the counters round it.</summary>
sealed class DialogScene : TestScene
{
    /// <summary>Counts what was pressed, so that somebody can ask.</summary>
    public sealed class Bakery : Behaviour
    {
        /// <summary>
        /// Filled by name from the Label called _status in the template. Rename both or neither,
        /// since OnUpgrade uses the field without checking for null.
        /// </summary>
        [Field] Label? _status;

        /// <summary>
        /// Grows by one with each press of Upgrade. Nothing resets it, so a count from 0 needs a
        /// new Bakery.
        /// </summary>
        public int Upgrades { get; private set; }
        public bool IsClosed { get; private set; }

        /// <summary>
        /// Adds before it writes, so the first press shows "Upgraded 1 times" in place of the
        /// template's opening text.
        /// </summary>
        void OnUpgrade() => _status!.Text = $"Upgraded {++Upgrades} times";
        void OnClose()
        {
            // Set at once, so whoever asks sees the dialog as closed while it still fades for 0.2
            // seconds.
            IsClosed = true;
            // Relies on the Has.CanvasGroup element of the template for something to fade. The
            // object goes inactive only after the fade, as doing it sooner would hide the dialog
            // in one step.
            Object.Get<CanvasGroup>()!.FadeTo(0, 0.2f).WhenDone(() => Object.Active = false);
        }
    }

    public override void Build()
    {
        IslandScene.BuildIsland();
        var canvas = NewCanvas();
        Put(canvas, """
            <Group anchor="stretch">
              <Image sprite="gui/progress_track" anchor="top-left" position="96 -38" size="220 40"><Image sprite="gui/progress_fill" anchor="left" position="6 0" size="150 28" /><Label style="caption" text="640/900" anchor="stretch" /></Image>
              <Image sprite="icons/experience" anchor="top-left" position="18 -4" size="108 108" keepAspect="true"><Label style="title" text="14" anchor="stretch" fontSize="34" /></Image>
              <Counter icon.sprite="icons/energy" text="48/60" anchor="top-left" position="380 -30" />
              <Counter icon.sprite="icons/wood" text="1 240" anchor="top-left" position="624 -30" />
              <Counter icon.sprite="icons/stones" text="385" anchor="top-left" position="868 -30" />
              <Counter icon.sprite="icons/food" text="72" anchor="top-left" position="1112 -30" />
              <Counter icon.sprite="icons/coin" text="9 860" anchor="top-left" position="1356 -30" />
              <Counter icon.sprite="icons/hard" text="125" anchor="top-left" position="1600 -30" />
              <Image sprite="gui/portrait_frame" anchor="left" position="20 190" size="124 130"><Image sprite="portraits/sophie" isRound="true" anchor="center" position="0 4" size="96 96" /><Image sprite="gui/badge" anchor="top-right" size="42 42"><Label style="caption" text="!" anchor="stretch" /></Image></Image>
              <Image sprite="gui/portrait_frame" anchor="left" position="20 46" size="124 130"><Image sprite="portraits/pell" isRound="true" anchor="center" position="0 4" size="96 96" /></Image>
              <Image sprite="gui/portrait_frame" anchor="left" position="20 -98" size="124 130"><Image sprite="portraits/jack" isRound="true" anchor="center" position="0 4" size="96 96" /><Image sprite="gui/badge" anchor="top-right" size="42 42"><Label style="caption" text="2" anchor="stretch" /></Image></Image>
              <RoundButton icon.sprite="gui/map" text="Map" anchor="bottom-left" position="24 36" />
              <RoundButton icon.sprite="gui/bag" text="Shop" anchor="bottom-right" position="-164 36" />
              <RoundButton icon.sprite="gui/hammer" text="Build" anchor="bottom-right" position="-24 36" />
            </Group>
            """);
        // The amounts begin with a colour tag whose angle brackets are escaped, because a bare
        // opening one would break the attribute. Colours and numbers are both set by hand: green
        // for 30/24 and 25/25, which suffice, and red for 800/950, which falls short. Finish has
        // no click, so it runs no method of Bakery.
        Put(canvas, """
            <Bakery anchor="center" position="420 10" size="590 604" style="panel">
              <Has.CanvasGroup />
              <Ribbon text="Bakery" size="420 100" />
              <Image sprite="buildings/bakery_3_finished" anchor="top-left" position="40 -60" size="260 250" keepAspect="true" />
              <Label style="body" text="Upgrade to level 2" anchor="top-right" position="-40 -96" size="250 40" />
              <Image sprite="icons/experience" anchor="top-right" position="-210 -146" size="48 48" />
              <Label style="body" color="#4f9a3a" text="+40" anchor="top-right" position="-120 -150" size="80 40" alignment="Left" />
              <Image sprite="icons/bread" anchor="top-right" position="-210 -206" size="48 48" />
              <Label style="body" color="#4f9a3a" text="+2 / h" anchor="top-right" position="-90 -210" size="110 40" alignment="Left" />

              <Image style="slot" anchor="top" position="-168 -312" size="146 124"><Image sprite="icons/wood" anchor="top" position="0 -10" size="78 78" /><Label style="amount" text="&lt;#8BC94D&gt;30/24" anchor="bottom" position="0 0" size="140 40" /></Image>
              <Image style="slot" anchor="top" position="0 -312" size="146 124"><Image sprite="icons/stones" anchor="top" position="0 -10" size="78 78" /><Label style="amount" text="&lt;#8BC94D&gt;25/25" anchor="bottom" position="0 0" size="140 40" /></Image>
              <Image style="slot" anchor="top" position="168 -312" size="146 124"><Image sprite="icons/coin" anchor="top" position="0 -10" size="78 78" /><Label style="amount" text="&lt;#EC5564&gt;800/950" anchor="bottom" position="0 0" size="140 40" /></Image>

              <Label name="_status" style="small" anchor="bottom" position="0 130" size="480 28" text="Opens at half past." />
              <Button name="Upgrade" style="green" text="Upgrade" click="OnUpgrade" anchor="bottom" position="-126 36" />
              <Button name="Finish" style="orange" text="Finish 15" anchor="bottom" position="126 36" />
              <CloseButton name="Close" click="OnClose" />
            </Bakery>
            """);
    }
}
