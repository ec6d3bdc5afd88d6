/*
 * Shows sample dialogs written as template text. FrameScene.Build sets up the island, makes one
 * canvas and puts the strings of Templates on it in order, so a later one lies over an earlier
 * one; the sealed scenes supply that array. Where a dialog repeats a piece, Each turns short
 * strings into markup, which interpolation sets into the template before it is put. Numbers,
 * states and texts are fixed samples, and no button names a click handler.
 */
namespace TestScenes;

/// <summary>A family of dialogs, filled with samples: the place to see how its frame and the pieces are used.</summary>
abstract class FrameScene : TestScene
{
    /// <summary>
    /// Belongs first in Templates, where it lies over the island and under the dialogs. It
    /// stretches over the whole canvas, so in a later place it would tint them as well.
    /// </summary>
    protected const string Blue = """<Image color="#0f4c8c9e" anchor="stretch" />""";

    /// <summary>
    /// One string for each root element, from back to front. The overrides build their strings anew
    /// at each read, and Build reads the array once.
    /// </summary>
    protected abstract string[] Templates { get; }

    public override void Build()
    {
        IslandScene.BuildIsland();
        var canvas = NewCanvas();
        foreach (var template in Templates)
            Put(canvas, template);
    }

    /// <summary>
    /// Splits each item at its bars, hands the parts to write and joins the results with nothing
    /// between. "Flax|icons/flax|" has three parts, the last empty; without the final bar a writer
    /// that reads the third would throw. An empty list gives an empty string. Parts go into
    /// attributes unescaped, so a double quote, an ampersand or an opening angle bracket would
    /// break the template.
    /// </summary>
    protected static string Each(string[] items, Func<string[], string> write) => string.Concat(items.Select(item => write(item.Split('|'))));
}

sealed class NoticeScene : FrameScene
{
    /// <summary>
    /// Position alone keeps the notice, the list and the lower panel apart. In the slot texts the
    /// opening angle bracket of a colour tag is escaped, as an attribute demands, while the closing
    /// one may stand as it is; the tag ends before the slash, so only the 4 of 4/8 is coloured. A
    /// bar's fill and text are separate values: 2/5 needs 0.4 written beside it.
    /// </summary>
    protected override string[] Templates =>
    [
        Blue,
        """
        <Group style="notice shows-bust" position="-470 180" title.text="Not quite enough" picture.sprite="busts/jack">
          <Body>
            <Label style="words" text="Something is still missing. The glass shows where to find it." />
            <Row size="0 188" spacing="20">
              <ResourceSlot image.sprite="icons/plank" text.text="&lt;#e0364c>4&lt;/color>/8" />
              <ResourceSlot image.sprite="icons/brick" text.text="&lt;#e0364c>3&lt;/color>/6" />
              <ResourceSlot image.sprite="icons/rope" text.text="&lt;#e0364c>0&lt;/color>/1" />
            </Row>
          </Body>
          <ButtonRow><PriceButton style="main" label.text="Buy" text.text="11" /></ButtonRow>
        </Group>
        """,
        """
        <Group style="dialog" position="470 180">
          <Ribbon text="Rows" />
          <ScrollList anchor="stretch" margin="36 72 30 36" color="#ffffff00">
            <In._content>
              <ListRow state="chosen" picture.sprite="icons/turnip"><Label style="row-name" text="Pull ten turnips" /><Button style="green in-row" text="Take" /></ListRow>
              <ListRow picture.sprite="icons/egg"><Label style="row-name" text="Feed the hens" /><Progress size="240 34" barImage.fillAmount="0.4" text.text="2/5" /><IconButton style="paint-blue in-row" icon.sprite="gui/magnifier" text="Find" /></ListRow>
              <ListRow state="done" picture.sprite="icons/plank"><Label style="row-name" text="Saw six planks" /><Image sprite="gui/tick" /></ListRow>
              <ListRow state="locked" picture.sprite="gui/icon_ship"><Label name="title" style="row-name" text="Trade with Captain Plum" /><TimerPlate icon.sprite="gui/lock" text="Level 8" /></ListRow>
              <ListRow picture.sprite="icons/bread"><Label style="row-name" text="Bake bread" /><TimerPlate text="2h 05m" /></ListRow>
            </In._content>
          </ScrollList>
        </Group>
        """,
        """
        <Row style="panel" position="0 -320" size="1840 410">
          <Card text="Can do" picture.sprite="icons/lantern"><PriceButton style="price-green on-card" text.text="30" image.sprite="icons/coin" /></Card>
          <Card text="Waiting" picture.sprite="icons/lantern"><Button style="grey on-card"><Spinner position="0 4" size="44 44" /></Button></Card>
          <Image style="well" size="480 328"><EmptyNote text="Nothing here yet. Toast checked." /></Image>
          <Image style="well" size="480 328"><EmptyNote picture.sprite="gui/mr_pinch" text="The post did not get through." /></Image>
        </Row>
        """,
    ];
}

sealed class CelebrationScene : FrameScene
{
    /// <summary>
    /// The third part of a card is a style added to small-card: The Churnhouse gets "small-card
    /// shows-building", while Butter, with nothing after its last bar, adds none. Braces in this
    /// string are holes for code, so a literal one would need more dollar signs at the start.
    /// </summary>
    protected override string[] Templates =>
    [
        $"""
        <Group style="celebration" title.text="New level!">
          <In.emblem><Label style="title" fontSize="110" outline="#8a4410" anchor="stretch" margin="0 24 0 0" text="12" /></In.emblem>
          <Body style="in-celebration">
            <Label style="on-blue" text="New on the islands" />
            <Row size="0 276">
              {Each(["The Churnhouse|buildings/churnhouse_3_finished|shows-building", "The Gravy Boat|chart/island_gravyboat|", "Butter|icons/butter|", "Flax|icons/flax|"],
                  static card => $"""<Card style="small-card {card[2]}" text="{card[0]}" picture.sprite="{card[1]}" />""")}
            </Row>
            <Label style="on-blue" text="Yours to keep" />
            <Row size="0 134" spacing="28"><RewardDish image.sprite="icons/hard" text.text="3" /><RewardDish image.sprite="icons/brick" text.text="10" /></Row>
          </Body>
          <ButtonRow style="under-celebration"><Button style="green main" text="Continue" /></ButtonRow>
        </Group>
        """,
    ];
}

sealed class CatalogueScene : FrameScene
{
    /// <summary>
    /// A card's parts are its caption, the middle of its picture's name and its state: "Garden
    /// Bed|garden_field|open" shows buildings/garden_field_3_finished, so a new card needs a sprite
    /// of that pattern. The cards share one body with pieces for open, locked and done. Plate and
    /// button are both named whenOpen, so that name stands for a condition and isn't unique.
    /// </summary>
    protected override string[] Templates =>
    [
        Blue,
        $"""
        <Group style="catalogue" title.text="Build" awning.active="true">
          <TabRow>
            {Each(["Buildings|gui/home", "Decor|icons/flower", "Put away|gui/bag", "Erinnerungen|gui/gift"], static tab => $"""<TabButton text="{tab[0]}" icon.sprite="{tab[1]}" />""")}
          </TabRow>
          <ScrollGrid style="in-catalogue" color="#ffffff00">
            <In._content>
              {Each(
                  [
                      "Half-Past Bakery|bakery|chosen", "Garden Bed|garden_field|open", "Windmill|windmill|open", "Lost Parcel Office|pandora_box|locked", "Tia's House|tia_house|locked",
                      "The Churnhouse|churnhouse|locked", "The Kitchen|kitchen|done", "The Sawpit|sawpit|done", "The Kiln|kiln|done", "The Reading Room|library|done", "House|house|done",
                  ],
                  static card => $"""
                  <Card style="shows-building" text="{card[0]}" picture.sprite="buildings/{card[1]}_3_finished" state="{card[2]}">
                    <In.window><CountPlate name="whenOpen" text="0/1" anchor="bottom-right" position="-6 6" /></In.window>
                    <Button name="whenOpen" style="green on-card" text="Build" />
                    <LockedMark name="whenLocked" text="Level 10" />
                    <DoneMark name="whenDone" text="All built" />
                  </Card>
                  """)}
            </In._content>
          </ScrollGrid>
        </Group>
        """,
    ];
}

sealed class CupboardScene : FrameScene
{
    /// <summary>
    /// The goods have no bars, so each comes as a single part, the icon's name, and they all show
    /// the same 24. The fill of 0.86 is 164/190 rounded by hand, so change the two together.
    /// </summary>
    protected override string[] Templates =>
    [
        Blue,
        $"""
        <Group style="catalogue" title.text="The Larder">
          <TabRow padding="420 0 0 0"><TabButton text="Basics" icon.sprite="icons/wood" /><TabButton text="Materials" icon.sprite="icons/plank" /></TabRow>
          <Group style="side-card">
            <Body margin="14 14 14 30" spacing="12" expandWidth="false">
              <PictureWindow style="shows-building" size="372 420" picture.sprite="buildings/larder_3_finished" />
              <Label style="name" size="340 50" text="Room on the shelves" />
              <Progress barImage.sprite="gui/progress_fill_gold" barImage.fillAmount="0.86" text.text="164/190" />
              <IconButton style="main" icon.sprite="gui/upgrade" text="Upgrade" />
            </Body>
          </Group>
          <ScrollGrid style="beside-card" sprite="gui/well_wood" cellSize="198 206">
            <In._content>
              {Each(["plank", "brick", "plate", "flour", "bread", "butter", "cheese", "rope"], static good => $"""
                  <Group>
                    <Image sprite="gui/shelf" anchor="stretch-bottom" size="8 64" />
                    <Image style="icon" sprite="icons/{good[0]}" position="0 20" size="132 132" />
                    <CountPlate text="24" anchor="right" position="0 -30" />
                  </Group>
                  """)}
            </In._content>
          </ScrollGrid>
        </Group>
        """,
    ];
}

sealed class WorkbenchScene : FrameScene
{
    /// <summary>
    /// Each In.rows fills the sheet it stands in, while In.dishes belongs to the workbench round
    /// them. The left sheet isn't derived from the dishes: its title and ingredients are written
    /// out for mushroom_soup, the one dish marked chosen, so moving the mark means rewriting the
    /// sheet.
    /// </summary>
    protected override string[] Templates =>
    [
        $"""
        <Group style="workbench" title.text="The Kitchen">
          <Sheet style="left-sheet" text="Mushroom Soup">
            <In.rows>
              {Each(["Mushrooms|mushroom", "Turnips|turnip", "Milk|milk"],
                  static good => $"""<ListRow picture.sprite="icons/{good[1]}"><Label style="row-name" text="{good[0]}" /><Button style="find" /></ListRow>""")}
              <Row size="0 76"><Pill icon.sprite="gui/clock" text="16 min" /><Pill icon.sprite="icons/energy" text="+19" /></Row>
            </In.rows>
          </Sheet>
          <Sheet style="right-sheet" text="On the stove">
            <In.rows>
              <ListRow state="done" picture.sprite="icons/egg_soldiers"><Label style="row-name" text="Ready" /><Image sprite="gui/tick" /></ListRow>
              <ListRow picture.sprite="icons/cheese_toast">
                <Progress size="166 36" barImage.sprite="gui/progress_fill_blue" barImage.fillAmount="0.45" text.text="10:48" />
                <PriceButton size="136 68" text.text="4" label.active="false" />
              </ListRow>
            </In.rows>
          </Sheet>
          <In.dishes>
            {Each(["turnip_mash|open", "porridge|open", "egg_soldiers|open", "mushroom_soup|chosen", "cheese_toast|open", "pumpkin_pie|locked", "pepper_stew|locked"],
                static dish => $"""<Dish picture.sprite="icons/{dish[0]}" state="{dish[1]}"><CountPlate text="3" anchor="bottom" position="0 -20" /></Dish>""")}
          </In.dishes>
        </Group>
        """,
    ];
}

sealed class TrackScene : FrameScene
{
    /// <summary>
    /// A card's parts are caption, icon and state, and the cards differ in nothing else: each reads
    /// 16/16 and holds the same whenOpen button, even Plates, which is marked done.
    /// </summary>
    protected override string[] Templates =>
    [
        Blue,
        $"""
        <Group style="small-track" title.text="The Kitchen" picture.sprite="buildings/kitchen_3_finished">
          <Group style="on-stage">
            <Body margin="30 24 30 34" spacing="4" expandWidth="false">
              <Label style="heading" fontSize="36" size="480 50" text="Upgrade to level 3" />
              <Label style="body" size="480 44" text="Cooks faster" />
              <Pill size="340 56" icon.sprite="gui/clock" text="150%" />
            </Body>
          </Group>
          <Row style="well in-track" spacing="32">
            {Each(["Bricks|brick|chosen", "Plates|plate|done", "Coins|coin|open"], static good => $"""
                <GoalCard text="{good[0]}" state="{good[2]}" image.sprite="icons/{good[1]}" text.text="16/16">
                  <Button name="whenOpen" style="green on-card" text="Hand over" />
                </GoalCard>
                """)}
          </Row>
        </Group>
        """,
    ];
}

sealed class BoardScene : FrameScene
{
    /// <summary>
    /// The length goes with the % 4 in Templates: with fewer kinds the index would run past the
    /// end, and a fifth would not appear until that number grows.
    /// </summary>
    static readonly string[] _kinds = ["jam", "cup", "teapot", "jug"];

    /// <summary>
    /// Makes 36 cells for 6 columns. Adding cell / 6, the row, shifts the pattern on each line:
    /// cell 0 is enabled, while cell 6 gives 7 and isn't; cell % 2 alone would make stripes,
    /// because 6 is even. A disabled cell is still written, with its piece. For the piece, cells 0
    /// to 3 give kinds 0, 3, 2, 1, and cell 5 gives 16 % 4 = 0. The words true and false are spelt
    /// out, as C# prints a bool with a capital.
    /// </summary>
    protected override string[] Templates =>
    [
        Blue,
        $"""
        <Group style="board" title.text="The Domino Porch" picture.sprite="busts/ines" plate.text="Ines Tamarind">
          <In.bed>
            <GridLayout anchor="stretch" cellSize="133 133" columns="6">
              {string.Concat(Enumerable.Range(0, 36).Select(static cell => $"""
                  <Image sprite="board/board_cell" enabled="{((cell + cell / 6) % 2 == 0 ? "true" : "false")}"><Image style="icon" sprite="board/piece_{_kinds[(cell * 3 + cell / 5) % 4]}" size="120 120" /></Image>
                  """))}
            </GridLayout>
          </In.bed>
          <In.right>
            <Image style="dish" anchor="top" position="0 60" size="210 215"><Label style="heading" fontSize="72" color="#1f5fa0" anchor="stretch" text="12" /></Image>
            <Progress position="0 60" barImage.sprite="gui/progress_fill_gold" barImage.fillAmount="0.68" text.text="41/60" />
            <PictureWindow style="shows-prize" anchor="bottom" position="0 38" size="344 296" picture.sprite="gui/gift_medium" picture.margin="60" />
          </In.right>
        </Group>
        """,
    ];
}
