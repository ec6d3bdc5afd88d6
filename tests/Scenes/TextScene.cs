/*
 * Lays out one panel of labels that puts the drawing of text to the test: named styles, Latin,
 * Cyrillic and Greek letters, left and right alignment, coloured amounts, an outline, and font
 * sizes from 16 to 120. The whole scene is a single piece of template text, which is parsed and
 * copied onto a new canvas; no code touches the labels afterwards.
 */
namespace TestScenes;

/// <summary>Text in every style, in several alphabets.</summary>
sealed class TextScene : TestScene
{
    /// <summary>
    /// Escaped angle brackets in the amounts reach the label as colour tags, and the escaped
    /// character 10 as a line break; bare brackets would end the template's attribute early. The
    /// overlong title gets a width of only 260 together with a minFontSize of 12, so it shows what
    /// happens to text that doesn't fit its place.
    /// </summary>
    public override void Build() => Put(NewCanvas(), """
        <Image sprite="gui/panel" anchor="center" position="90 0" size="1500 940">
          <Label style="title" text="The Half-Past Bakery" anchor="top" position="0 -50" size="1300 60" />
          <Label style="heading" text="Половина шестого: пекарня" anchor="top" position="0 -120" size="1300 50" />
          <Label style="body" anchor="top-left" position="80 -200" size="640 260" alignment="Left"
                 text="Opens at half past. Half past what is a private matter.&#10;Открыто в половине. В половине чего — дело личное.&#10;Ανοίγει και μισή. Größe, café, señor, żółw, ½ €" />
          <Label style="small" anchor="top-right" position="-80 -200" size="560 160" alignment="Right"
                 text="Small print: the sandwiches are stone. Please don't." />
          <Label style="counter" text="1 240" anchor="center" position="-500 -20" size="200 50" />
          <Label style="amount" text="&lt;#8BC94D&gt;30/24&lt;/color&gt;" anchor="center" position="-280 -20" size="200 50" />
          <Label style="amount" text="&lt;#EC5564&gt;800/950&lt;/color&gt;" anchor="center" position="-60 -20" size="200 50" />
          <Label style="title" text="Finish 15" outline="#7a3a0c" anchor="center" position="220 -20" size="300 60" />
          <Label style="title" text="A name that is far too long for its place" minFontSize="12" anchor="center" position="520 -20" size="260 60" />
          <Label style="heading" text="16" fontSize="16" anchor="bottom-left" position="80 200" size="80 60" />
          <Label style="heading" text="24" fontSize="24" anchor="bottom-left" position="160 200" size="80 60" />
          <Label style="heading" text="48" fontSize="48" anchor="bottom-left" position="240 200" size="120 60" />
          <Label style="heading" text="96 Aa" fontSize="96" anchor="bottom-left" position="360 180" size="360 120" />
          <Label style="title" text="120 Яя" fontSize="120" anchor="bottom-left" position="740 170" size="560 150" />
          <Label style="body" text="DUNYA: SIT. Nobody ever sat down too early. — &quot;Soup for four. So: soup for nine.&quot;" anchor="bottom" position="0 60" size="1300 80" />
        </Image>
        """);
}
