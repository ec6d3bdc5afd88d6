using Engine;

namespace TestScenes;

/// <summary>A full dialog from a template, over the island it belongs to.</summary>
sealed class DialogScene : TestScene
{
    /// <summary>Counts what was pressed, so that somebody can ask.</summary>
    public sealed class Bakery : Behaviour
    {
        [Field] Label? _status;

        public int Upgrades { get; private set; }
        public bool IsClosed { get; private set; }

        void OnUpgrade() => _status!.Text = $"Upgraded {++Upgrades} times";
        void OnClose()
        {
            IsClosed = true;
            Object.Get<CanvasGroup>()!.FadeTo(0, 0.2f).WhenDone(() => Object.Active = false);
        }
    }

    public override void Build()
    {
        IslandScene.BuildIsland();
        Put(NewCanvas(), """
            <Bakery anchor="center" position="420 20" size="590 580" style="panel">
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

              <Label name="_status" style="small" anchor="bottom" position="0 128" size="480 28" text="Opens at half past." />
              <Button name="Upgrade" style="green" text="Upgrade" click="OnUpgrade" anchor="bottom" position="-126 36" />
              <Button name="Finish" style="orange" text="Finish 15" anchor="bottom" position="126 36" />
              <CloseButton name="Close" click="OnClose" />
            </Bakery>
            """);
    }
}
