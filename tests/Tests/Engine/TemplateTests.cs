/*
 * Covers the building of object trees from XML templates and styles, data assets from JSON, and
 * the loading of both through Assets and Scenes. A test writes small content files with
 * GiveContent, loads them by key and inspects the objects, often after copying the template onto
 * the stage. The nested behaviours and assets at hand are the targets whose fields get filled.
 * Mistakes in content are expected as reported problems while loading goes on, so many tests check
 * Errors too.
 */
using System.Numerics;

namespace Tests;

public sealed class TemplateTests : StageTest
{
    sealed class Sign : Behaviour
    {
        [Field] public string Words = "";
        [Field] public float Size = 1;
    }

    /// <summary>
    /// Parts below the board are put into its fields by name: an object called _caption fills that
    /// field, and several called _notes gather in the list.
    /// </summary>
    sealed class NoticeBoard : Behaviour
    {
        [Field] Sign? _caption = null;
        [Field] readonly List<Sign> _notes = [];
        [Field] SceneObject? _frame = null;
        [Field] TemplateCall? _call = null;

        public Sign? Caption => _caption;
        public List<Sign> Notes => _notes;
        public SceneObject? Frame => _frame;
        public int Chosen;

        /// <summary>
        /// Called by name from the template's call text, with the number parsed from it; Press sets
        /// it off.
        /// </summary>
        void Choose(int number) => Chosen = number;
        public void Press() => _call!.Invoke();
    }

    [Fact]
    public void A_template_becomes_a_tree_with_its_fields_filled()
    {
        GiveContent(
            ("styles/signs.xml", """
                <Styles>
                  <Style name="sign" size="200 50" words="plain" />
                  <Style name="loud" style="sign" words="LOUD"><Sign name="paint" words="red" /></Style>
                </Styles>
                """),
            ("templates/Pieces/Corner.xml", """<Group anchor="top-right" size="64 64"><Sign name="_inner" words="x" /></Group>"""),
            ("templates/Dialogs/Board.xml", """
                <NoticeBoard size="900 560" call="Choose(7)">
                  <Sign name="_caption" style="loud" anchor="top" position="0 -20" paint.words="blue" />
                  <Group name="_frame" anchor="stretch" margin="10 20 30 40">
                    <Sign name="_notes" style="sign" />
                    <Sign name="_notes" words="second" active="false" />
                  </Group>
                  <Corner />
                </NoticeBoard>
                """));

        // The key differs from the file in case, slash and ending, and must still find
        // templates/Dialogs/Board.xml.
        var board = SceneObject.Copy(Assets.Load<NoticeBoard>(@"dialogs\BOARD.prefab")!);

        Assert.Empty(Errors);
        // The style loud builds on sign and overrides its words, while the size of 200 x 50 still
        // comes from sign.
        Assert.Equal("LOUD", board.Caption!.Words);
        // The dotted attribute reaches into the child that the style brought along and wins over
        // its red.
        Assert.Equal("blue", board.Caption.Object.FindChild("paint")!.Get<Sign>()!.Words);
        Assert.Equal(new Vector2(200, 50), board.Caption.Object.Gui!.Size);
        // The board is 560 high around the centre, so its top is at 280, and the position takes
        // off 20.
        Assert.Equal(260, board.Caption.Object.Gui.WorldRect.Top);
        Assert.Equal(["plain", "second"], board.Notes.Select(note => note.Words));
        Assert.False(board.Notes[1].Object.IsActive);
        // 900 - 10 - 30 = 860 wide and 560 - 20 - 40 = 500 high, in the margin order left, bottom,
        // right, top.
        Assert.Equal(new Vector2(860, 500), board.Frame!.Gui!.Size);
        // The third child is the Corner piece; anchored top right, it ends at half of 900.
        Assert.Equal(450, board.Object.GetChild(2).Gui!.WorldRect.Right);

        board.Press();
        Assert.Equal(7, board.Chosen);
    }

    [Fact]
    public void The_parts_of_styles_and_pieces_are_placed_filled_and_named_from_outside()
    {
        GiveContent(
            ("styles/signs.xml", """<Styles><Style name="signed"><Sign name="_caption" words="the style's own" /></Style></Styles>"""),
            ("templates/Pieces/Post.xml", """<Group anchor="stretch" margin="10"><Sign name="top" size="9 9" /><Group name="foot" anchor="stretch" margin="5" /></Group>"""),
            ("templates/Board.xml", """
                <NoticeBoard size="900 560">
                  <Post top.name="_caption" top.words="mine" top.size="30 20" foot.name="_frame" foot.active="false">
                    <In.foot><Sign name="_notes" /></In.foot>
                  </Post>
                  <Group style="signed" />
                </NoticeBoard>
                """));

        var board = SceneObject.Copy(Assets.Load<NoticeBoard>("Board.prefab")!);

        Assert.Empty(Errors);
        // The part renamed from outside takes the field; the caption that the signed style adds
        // further down must not replace it.
        Assert.Equal(("mine", new Vector2(30, 20)), (board.Caption!.Words, board.Caption.Object.Gui!.Size));
        // Two margins lie around the foot, 10 and 5 on each side: 900 - 30 = 870 and 560 - 30 =
        // 530.
        Assert.Equal((false, new Vector2(870, 530)), (board.Frame!.Active, board.Frame.Gui!.Size));
        // The In.foot element puts its content inside the piece's foot, which the board knows as
        // its frame.
        Assert.Same(board.Frame, board.Notes.Single().Object.Parent);
    }

    /// <summary>
    /// An attribute for a missing part, an unknown attribute, an unknown element, an unreadable
    /// size, an unknown style, and an element that is not closed. Lines count from 1.
    /// </summary>
    [Theory]
    [InlineData("<Sign top.name='_caption' />", 1, "top")]
    [InlineData("<Sign wrods='x' />", 1, "wrods")]
    [InlineData("<Sign>\n <Sing />\n</Sign>", 2, "Sing")]
    [InlineData("<Sign size='wide' />", 1, "wide")]
    [InlineData("<Sign style='fancy' />", 1, "fancy")]
    [InlineData("<Sign>\n <Sign words='kept' />", 2, "Sign")]
    public void A_mistake_is_named_with_file_and_line(string text, int line, string word)
    {
        var problems = new List<ContentProblem>();
        ContentProblem.Found += problems.Add;
        GiveContent(("templates/Broken.xml", text));
        Assets.Load<SceneObject>("Broken.prefab");
        // The event is static, so the handler would go on collecting problems from later tests if
        // it stayed.
        ContentProblem.Found -= problems.Add;

        var problem = Assert.Single(problems);
        Assert.Equal(line, problem.Line);
        Assert.EndsWith("Broken.xml", problem.File);
        Assert.Contains(word, problem.Text);
    }

    [Theory]
    [InlineData("templates/Pieces/Snake.xml", "<Sign>\n<Snake />\n</Sign>", "Pieces/Snake.prefab")]
    [InlineData("settings/Soups/first.json", "{ \"type\": \"Recipe\",\n \"next\": \"Soups/first\" }", "Soups/first.asset")]
    [InlineData("templates/Line.xml", "<Sign>\n<Refuser age='-1' />\n</Sign>", "Line.prefab")]
    public void What_holds_itself_or_is_refused_is_left_out(string file, string text, string key)
    {
        GiveContent((file, text));
        Assert.NotNull(Assets.Load<Living>(key));
        Assert.Contains("(2)", Assert.Single(Errors));
    }

    [Fact]
    public void A_file_that_cannot_be_read_is_reported_once()
    {
        GiveContent(("settings/Soups/first.json", """{ "type": "Rec"""));
        Assert.Null(Assets.Load<Recipe>("Soups/first.asset"));
        // The second load fails like the first but must not add a second error.
        Assert.Null(Assets.Load<Recipe>("Soups/first.asset"));
        Assert.Single(Errors);
    }

    sealed class Recipe : DataAsset
    {
        /// <summary>
        /// Filled from a JSON object inside the asset's list. A value that is left out keeps its
        /// default, which is why salt comes out with a count of 1.
        /// </summary>
        public sealed class Part : IFieldGroup
        {
            [Field] public string Id = "";
            [Field] public int Count = 1;
        }

        [Field] public Part[] Parts = [];
        [Field] public Color Color;
        [Field] public List<float> Times = [];
        [Field] public Recipe? Next;
    }

    [Fact]
    public void The_size_of_cameras_and_particles_is_their_own()
    {
        var tree = TemplateReader.Parse("""<Camera size="7"><ParticleSystem size="1 2" position="0 3" /><Image size="80 90" /></Camera>""", "test");
        // The same attribute means different things: one number for the camera, which gets no Gui,
        // a pair for the particles, and the Gui's SizeDelta for the image.
        Assert.Equal((7, null), (tree.Get<Camera>()!.Size, tree.Gui));
        var particles = tree.GetInChildren<ParticleSystem>(includeInactive: true)!;
        Assert.Equal((new Vector2(1, 2), 3), (particles.Size, particles.Object.LocalPosition.Y));
        Assert.Equal(new Vector2(80, 90), tree.GetInChildren<Image>(includeInactive: true)!.Object.Gui!.SizeDelta);
    }

    [Fact]
    public void A_data_asset_is_filled_from_json()
    {
        GiveContent(
            ("settings/Soups/first.json", """{ "type": "Recipe", "parts": [{ "id": "turnip", "count": 3 }, { "id": "salt" }], "color": "#ff0000", "times": [1, 2.5], "next": "Soups/second" }"""),
            ("settings/Soups/second.json", """{ "type": "Recipe", "parts": 12, "times": [4] }"""));

        var soup = Assets.Load<Recipe>("Soups/first.asset")!;
        Assert.Equal(["turnip3", "salt1"], soup.Parts.Select(part => part.Id + part.Count));
        Assert.Equal(new Color(1, 0, 0), soup.Color);
        Assert.Equal([1, 2.5f], soup.Times);
        // The next asset is found by its key. Its parts are a number where a list belongs, which
        // costs one error but not the times beside it.
        Assert.Equal([4], soup.Next!.Times);
        Assert.Contains("parts", Assert.Single(Errors));
    }

    [Fact]
    public void A_picture_makes_a_template()
    {
        GiveContent(("templates/Tree.xml", "<Sign><SpriteRenderer /><SpriteRenderer /></Sign>"));
        var oak = new Sprite { Name = "test/oak", Texture = new Texture(8, 8), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(10, 20) };
        Sprites.Add(oak);

        var tree = new AssetReference<SceneObject>("Tree[test/oak]");
        // The name in brackets is a sprite for the first renderer in the tree; the second stays
        // empty.
        Assert.Equal([oak, null], tree.Asset!.GetAllInChildren<SpriteRenderer>(includeInactive: true).Select(part => part.Sprite));
        Assert.NotNull(tree.Asset.Get<Sign>());
        // The plain template must not have been changed by the variant with the picture.
        Assert.Null(Assets.Load<SceneObject>("Tree.prefab")!.GetInChildren<SpriteRenderer>(includeInactive: true)!.Sprite);
        // No template file has this name, so one is made around the sprite itself.
        Assert.Same(oak, Assets.Load<SpriteRenderer>("test/oak.prefab")!.Sprite);
        Assert.Null(new AssetReference<SceneObject>("Tree[test/elm]").Asset);

        var first = tree.Asset;
        tree.Release();
        Assert.False(tree.IsLoaded);
        // After the release the next access builds a new object instead of handing out the old
        // one.
        Assert.NotSame(first, tree.Asset);
    }

    [Fact]
    public void A_handle_gives_its_asset_later_and_takes_it_back()
    {
        GiveContent(("templates/A.xml", "<Sign words='a' />"));
        var handle = Assets.LoadAsync<Sign>("A.prefab");
        // The file is there, but the result is held back until a frame has passed.
        Assert.False(handle.IsDone);
        Frames(1);
        Assert.Equal("a", handle.Result!.Words);
        handle.Release();
        Assert.Null(handle.Result);
        // For a missing file the handle is invalid and yet done at once, so nobody waits for it in
        // vain.
        Assert.False(Assets.LoadAsync<Sign>("B.prefab").IsValid);
        Assert.True(Assets.LoadAsync<Sign>("B.prefab").IsDone);
    }

    [Fact]
    public void A_scene_replaces_another_when_it_is_let_in()
    {
        GiveContent(
            ("templates/Scenes/One.xml", "<Scene><Sign name='one' /></Scene>"),
            ("templates/Scenes/Two.xml", "<Scene><Sign name='two' /><Object name='floor' /></Scene>"));
        Scenes.Load("Scenes/One");
        new SceneObject("Pool") { KeepAcrossScenes = true };

        var load = Scenes.LoadAsync("Scenes/Two", activate: false);
        Frames(3);
        // Ready means loaded but held back: the old scene stays until activation is allowed, and
        // the change comes with the next frame.
        Assert.True(load.IsReady);
        Assert.NotNull(Stage.FindRoot("one"));

        load.AllowActivation = true;
        Frames(1);
        Assert.Null(Stage.FindRoot("one"));
        Assert.NotNull(Stage.FindRoot("two"));
        // Marked to be kept, so it survives the change that removes the first scene's roots.
        Assert.NotNull(Stage.FindRoot("Pool"));
        Assert.Equal("Scenes/Two", Scenes.Current);
    }
}

public class Refuser : Behaviour
{
    /// <summary>
    /// The setter throws on a negative age, which lets a test see how an exception from a property
    /// is reported while a template is read; 0 is accepted.
    /// </summary>
    [Field] public int Age { get; set => field = value >= 0 ? value : throw new ArgumentException("Nobody is that young."); }
}
