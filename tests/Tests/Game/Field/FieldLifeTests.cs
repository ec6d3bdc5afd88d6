/*
 * Runs heroes, a wanderer's path and the placing overlay on an open field of 6 by 4 passable cells
 * with its root at (0, 0). Views are built from template text by Show, and ShowHero ties a hero's
 * view to a new entity. The tests then push time on themselves, with Frames for the stage and Run
 * for a hero, and compare positions and states before and after.
 */
namespace Tests;

/// <summary>Heroes and animals on a field, and what the player sees while he places things.</summary>
public class FieldLifeTests : FieldTest
{
    readonly Guid _wakingQuest = Guid.NewGuid();

    public FieldLifeTests()
    {
        // Both texts must be in the list before Draw, which hands it over as the content. The
        // overlay's itemTemplate names the Cell template, and the quest id is the one that later
        // wakes Jack.
        Texts.Add(("templates/Cell.xml", "<SpriteRenderer />"));
        Texts.Add(("settings/Settings/quests.json", $$"""{ "type": "QuestsSettings", "jackDisable": "{{_wakingQuest}}" }"""));
        Draw(WorldType.Home, "......", "......", "......", "......");
        PutRoot(0, 0);
        Open();
    }

    static T Show<T>(string template) where T : Behaviour => SceneObject.Copy(TemplateReader.Parse(template, "test")).Get<T>()!;

    /// <summary>
    /// The entity gets its Hero and its view before Init receives it.
    /// </summary>
    HeroView ShowHero(HeroType type, string template = "<HeroView><SpriteRenderer name=\"shadow\" /><SpriteAnimator name=\"animator\" /></HeroView>")
    {
        var hero = Show<HeroView>(template);
        var entity = World.CreateEntity();
        entity.Add(new Hero(type));
        entity.Set(hero);
        hero.Init(entity);
        return hero;
    }

    /// <summary>
    /// A hero's DoUpdate is called by hand after each frame, so frames run without this method
    /// don't include that call.
    /// </summary>
    void Run(HeroView hero, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Frames(1);
            hero.DoUpdate();
        }
    }

    [Fact]
    public void A_hero_goes_where_the_player_taps_and_strolls_on_afterwards()
    {
        var hero = ShowHero(HeroType.Sophie);
        var places = new HashSet<Cell>();
        hero.SetDestination(new Cell(5, 3));
        // Stops on arrival or after 600 frames; the check below tells which of the two it was.
        for (var i = 0; i < 600 && Field.WorldToFieldPosition(hero.Object.Position.XY()) != new Cell(5, 3); i++)
            Run(hero, 1);
        Assert.Equal(new Cell(5, 3), Field.WorldToFieldPosition(hero.Object.Position.XY()));

        // Looks at the hero's cell every 20 frames, 2000 frames in all. More than 5 different
        // cells show that he strolls on after reaching his goal.
        for (var i = 0; i < 100; i++)
        {
            Run(hero, 20);
            places.Add(Field.WorldToFieldPosition(hero.Object.Position.XY()));
        }
        Assert.True(places.Count > 5);
        Assert.All(places, place => Assert.True(Field.IsReachable(place)));
        Assert.Contains(hero, Field.HeroesActions.Heroes);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The order matters: a destination given while the quest is open changes nothing in 200
    /// frames, and Jack joins the field's Heroes only after the quest is done.
    /// </summary>
    [Fact]
    public void A_sleeping_hero_ignores_taps_until_the_story_wakes_him()
    {
        var jack = ShowHero(HeroType.Jack);
        var bed = jack.Object.Position;
        jack.SetDestination(new Cell(5, 3));
        Run(jack, 200);
        Assert.Equal(bed, jack.Object.Position);
        Assert.Empty(Field.HeroesActions.Heroes);

        Game.Quests.SetQuestDone(_wakingQuest);
        Run(jack, 200);
        Assert.NotEqual(bed, jack.Object.Position);
        Assert.Contains(jack, Field.HeroesActions.Heroes);
    }

    [Fact]
    public void A_hero_who_can_go_nowhere_waits()
    {
        // Fills 23 of the 24 cells, all but (0, 0), so the hero has no neighbouring cell to step
        // to.
        for (var x = 0; x < 6; x++)
            for (var y = 0; y < 4; y++)
                if (x + y > 0)
                    Field.AddEntity(PutObstacle(x, y));
        var hero = ShowHero(HeroType.Sophie);
        Run(hero, 100);
        Assert.Empty(Errors);
        Assert.Equal(new Cell(0, 0), Field.WorldToFieldPosition(hero.Object.Position.XY()));
    }

    /// <summary>
    /// A new walk is idle with its rest already over, so it can start at once; after OnPathDone it
    /// is idle with the rest still ahead. Going to a point doesn't finish the path, only reaching
    /// the last one does.
    /// </summary>
    [Fact]
    public void A_wanderer_sets_out_rests_and_sets_out_again()
    {
        var walk = new Walk();
        Assert.True(walk.IsIdle() && walk.IsEndOfIdle());
        walk.CreateRandomPathFrom(Field.FieldToWorldPosition(new Cell(2, 2)));
        Assert.True(walk.IsWaitNextPoint());
        var steps = 0;
        for (; !walk.IsPathDone(); steps++)
        {
            Assert.True(Field.IsReachable(Field.WorldToFieldPosition(walk.NextPoint)));
            walk.GoToNextPoint();
            Assert.False(walk.IsPathDone());
            walk.NextPointReached();
        }
        Assert.InRange(steps, 1, 4);
        walk.OnPathDone();
        Assert.True(walk.IsIdle() && !walk.IsEndOfIdle());
    }

    [Fact]
    public void The_cells_under_a_moved_object_tell_where_it_may_stand()
    {
        Field.AddEntity(PutObstacle(3, 0));
        var moved = Put(0, 2, 1, 3);
        // Flipped, the 1 by 3 object covers (2, 0), (3, 0) and (4, 0), and the obstacle stands on
        // the middle one.
        moved.Add(new Move(new Cell(2, 0), sizeFlipped: true));
        var overlay = Show<MoveView>("""<MoveView itemTemplate="Cell" />""");

        overlay.Show(moved);
        // A second Show must not add cells: the text below still has three entries.
        overlay.Show(moved);
        overlay.Refresh();
        Assert.Equal("free taken free", Cells());
        // The cells change colour at once, but IsBlocked follows only after some frames.
        Assert.False(overlay.IsBlocked());
        Frames(40);
        Assert.True(overlay.IsBlocked());

        moved.Set(new Move(new Cell(2, 2), sizeFlipped: true));
        overlay.Refresh();
        Assert.Equal("free free free", Cells());
        overlay.Hide();
        Frames(40);
        Assert.False(overlay.Object.IsActive);

        string Cells() => string.Join(' ', overlay.Object.GetAllInChildren<SpriteRenderer>().Select(cell => cell.Color.G == 1 ? "free" : "taken"));
    }
}
