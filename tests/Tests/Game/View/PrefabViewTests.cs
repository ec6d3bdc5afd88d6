/*
 * Checks the views of field objects: how they bind to entities, take on colours, animate, react to
 * touches and return to the pool. Most tests go through Show, which takes an instance of a
 * template from the pool, stores its PrefabView in the entity and initializes it; Create supplies
 * entities from the game's own settings. Frames then advances the animations, at about sixty
 * frames to the second. Because instances are reused, several tests recycle a view and check that
 * no colour, scale or hidden state is left on it.
 */
using System.Numerics;

namespace Tests;

/// <summary>Objects of the field as the game's own settings and templates make them.</summary>
public class PrefabViewTests : FieldTest
{
    public PrefabViewTests()
    {
        Assets.Open();
        BeginGame(WorldType.Home, Game.HomeIslandName);
    }

    /// <summary>
    /// Game.FieldView is static and is set by the walker test, so it is cleared here to keep a
    /// field from reaching the next test.
    /// </summary>
    public override void Dispose()
    {
        Game.FieldView = null;
        base.Dispose();
    }

    /// <summary>
    /// The entity holds the view before Initialize runs. Tests that need no entity pass default.
    /// </summary>
    static PrefabView Show(SceneObject template, Entity entity)
    {
        var view = Pool.GetInstance(template, null).Get<PrefabView>()!;
        entity.Set(view);
        view.Initialize(entity);
        return view;
    }

    /// <summary>
    /// Each call parses a new template. A test that wants the same pooled instance back must parse
    /// once and use the other overload.
    /// </summary>
    static PrefabView Show(string template, Entity entity) => Show(TemplateReader.Parse(template, "test"), entity);

    static Entity Create(string id)
    {
        Assert.True(Game.Settings.TryGet(id, out Entity settings));
        return World.CreateEntity(settings);
    }

    [Fact]
    public void The_views_on_an_object_come_to_its_entity_and_go_with_it()
    {
        var entity = World.CreateEntity();
        // The entity's own BuildingWork is added before the view is bound. With the two from the
        // template that makes 3, and after Release only this one remains, read through the same
        // Multi value.
        entity.Add(new BuildingWork());
        var view = Show("""
            <PrefabView>
              <Has.DecorView />
              <Object><Has.BuildingWork /></Object>
              <Object><Has.BuildingWork /></Object>
            </PrefabView>
            """, entity);
        Assert.Equal(entity, view.GetEntity());
        Assert.Same(view.Object.Get<DecorView>(), entity.Match(out DecorView decor) ? decor : null);
        Assert.True(entity.Match(out Multi<BuildingWork> works));
        Assert.Equal(3, works.Count);

        view.Release();
        Assert.True(view.GetEntity().IsNull);
        Assert.False(entity.Has<DecorView>());
        Assert.True(works.Count == 1);
    }

    [Fact]
    public void A_picture_that_comes_during_a_blend_ends_where_the_others_do()
    {
        var view = Show("""<PrefabView><SpriteRenderer sprite="nature/oak" /></PrefabView>""", default);
        var grey = new Color(0.5f, 0.5f, 0.5f);
        var blend = view.DoRGB(grey);
        // The picture is created after the blend began, so the blend learns of it only through
        // RefreshRenderers. Its own colour is white, hence it must end at exactly the same grey.
        var late = new SceneObject("late", view.Object).Add<SpriteRenderer>();
        view.RefreshRenderers();
        blend.Complete();
        Assert.Equal(grey, late.Color);
    }

    [Fact]
    public void A_part_that_leaves_a_hidden_object_stays_in_the_pool_and_comes_back_whole()
    {
        var view = Show("<PrefabView />", default);
        var template = TemplateReader.Parse("""<SpriteRenderer sprite="nature/oak"><SpriteRenderer sprite="nature/oak" /></SpriteRenderer>""", "test");
        var part = Pool.GetInstance(template, view.Object);
        view.RefreshRenderers();
        view.SetActive(false);
        // The part goes back while its parent is hidden, and the refresh after that must not
        // switch it on again in the pool.
        Pool.RecycleInstance(part);
        view.RefreshRenderers();
        Assert.False(part.Active);
        Assert.Same(part, Pool.GetInstance(template, view.Object));
        // Inactive children are left out of this count, so 2 proves that the hiding left neither
        // the part nor its child switched off.
        Assert.Equal(2, part.GetAllInChildren<SpriteRenderer>().Count);
    }

    [Fact]
    public void A_tint_is_laid_over_the_own_colours()
    {
        var view = Show("""
            <PrefabView>
              <SpriteRenderer sprite="nature/oak" color="#ff8080" />
              <SpriteRenderer sprite="nature/oak" color="#ffffff80" active="false" />
            </PrefabView>
            """, default);
        var pictures = view.Object.GetAllInChildren<SpriteRenderer>(includeInactive: true);
        // The own colours are noted before any tint, including that of the inactive picture, which
        // must be tinted and restored like the other.
        var own = pictures.ConvertAll(picture => picture.Color);

        view.Color = new Color(0.5f, 0.5f, 0.5f);
        // Color and Alpha are set separately and work together: each own colour is multiplied by
        // 0.5 in all four channels.
        view.Alpha = 0.5f;
        Assert.Equal(own.Select(color => color * new Color(0.5f, 0.5f, 0.5f, 0.5f)), pictures.Select(picture => picture.Color));

        // What is found again while it is tinted keeps its own colour.
        view.RefreshRenderers();
        // Had the refresh taken the tinted colours for the own ones, this reset would leave the
        // pictures at half strength.
        view.ResetColor();
        Assert.Equal(own, pictures.Select(picture => picture.Color));

        var ended = false;
        view.DoAlpha(0).WhenDone(() => ended = true);
        Frames(60);
        Assert.True(ended);
        Assert.All(pictures, picture => Assert.Equal(0, picture.Color.A));
        // The fade changes the pictures and leaves the view's own Alpha at 1.
        Assert.Equal(1, view.Alpha);

        Pool.RecycleInstance(view);
        Assert.Equal(own, pictures.Select(picture => picture.Color));
    }

    [Fact]
    public void A_view_that_draws_nothing_ends_its_fading_too()
    {
        var ended = false;
        // With no renderer to fade, the end must still be reported, or a caller waiting in
        // WhenDone would hang.
        Show("<PrefabView />", default).DoAlpha(0).WhenDone(() => ended = true);
        Frames(60);
        Assert.True(ended);
    }

    [Fact]
    public void A_highlight_pulses_in_every_picture_until_it_is_removed()
    {
        var oak = Show("""<PrefabView><FieldPicture sprite="nature/oak" /><FieldPicture sprite="nature/stump" /></PrefabView>""", default);
        var other = Show("""<PrefabView><FieldPicture sprite="nature/oak" /></PrefabView>""", default);
        var pictures = oak.Object.GetAllInChildren<SpriteRenderer>();
        // Pictures of different views share one material. The highlight must therefore give the
        // oak's pictures a material of their own, or the other view would pulse too; the shared
        // one stays at alpha 0.
        var shared = other.Object.GetInChildren<SpriteRenderer>()!.Material;
        Assert.All(pictures, picture => Assert.Same(shared, picture.Material));

        oak.HighlightMaterialCycled();
        Frames(30);
        Assert.All(pictures, picture => Assert.InRange(picture.Material!.Color.A, 0.1f, 0.25f));
        Assert.Equal(0, shared!.Color.A);

        oak.RemoveHighlight();
        // The shared material is back within these 30 frames.
        Frames(30);
        Assert.All(pictures, picture => Assert.Same(shared, picture.Material));
    }

    [Fact]
    public void Meshes_are_coloured_through_their_material_and_come_back_to_it()
    {
        var view = Show("""<PrefabView><MeshRenderer material="Sprites/Default _Color=#ff8000" /></PrefabView>""", default);
        var mesh = view.Object.GetInChildren<MeshRenderer>()!;
        var own = mesh.Material!.Color;
        view.HighlightMaterialCycled();
        Frames(30);
        Assert.True(mesh.Material.Color.A < 0.5f);
        view.RemoveHighlight();
        // No frame passes between the removal and this check, so for meshes the own colour returns
        // at once.
        Assert.Equal(own, mesh.Material.Color);

        view.Color = new Color(0.5f, 0.5f, 0.5f);
        Assert.Equal(own * new Color(0.5f, 0.5f, 0.5f), mesh.Material.Color);
        Pool.RecycleInstance(view);
        Assert.Equal(own, mesh.Material.Color);
    }

    [Fact]
    public void A_turned_object_is_mirrored_from_the_first_binding_on()
    {
        var template = TemplateReader.Parse("<PrefabView />", "test");
        var turned = World.CreateEntity();
        // The flag is added before Show, because the mirroring has to be in place when the view is
        // bound.
        turned.Add(new SizeFlipped());
        var view = Show(template, turned);
        view.PlaySelectAnimation();
        Frames(10);
        // The animation scales the mirrored size: X grows beyond -1 without changing its sign, and
        // ends at -1 again.
        Assert.True(view.Object.LocalScale.X < -1);
        Frames(60);
        Assert.Equal(new Vector3(-1, 1, 1), view.Object.LocalScale);

        view.Release();
        Pool.RecycleInstance(view);
        // The same template is shown again with an entity that is not flipped, so a mirrored scale
        // left on the pooled object would be seen here.
        Assert.Equal(Vector3.One, Show(template, World.CreateEntity()).Object.LocalScale);
    }

    [Theory]
    [InlineData(true, 1, "bakery_1_foundation")]
    [InlineData(true, 2, "bakery_2_frame")]
    [InlineData(true, 3, "bakery_3_finished")] // No such stage: the picture that it had stays.
    [InlineData(false, 0, "bakery_3_finished")]
    [InlineData(false, 2, "bakery_4_upgraded")]
    [InlineData(false, 9, "bakery_5_grand")]
    public void A_building_shows_its_stage_or_level(bool isBuilding, int level, string picture)
    {
        var entity = Create("bakery");
        entity.Set(new Level(level));
        // BuildStage decides how Level is read: with it, level 2 shows the frame, without it the
        // upgraded house.
        if (isBuilding)
            entity.Set(new BuildStage());
        entity.Match(out PrefabLazyLoad prefab);
        var view = Show(prefab.Template!.Object, entity);
        // Updating twice must not leave a second picture behind; Single below fails if two marked
        // parts are active.
        for (var i = 0; i < 2; i++)
            view.Object.Get<BuildingLevelView>()!.UpdateView(entity);

        Assert.Equal("buildings/" + picture, view.Object.GetAllInChildren<MarkedParts>().Single().Object.Get<SpriteRenderer>()!.Sprite!.Name);
        Assert.True(entity.Has<BuildingLevelView>());
    }

    [Fact]
    public void An_upgrade_changes_the_picture_in_the_middle_of_a_bounce()
    {
        var entity = Create("windmill");
        entity.Set(new Level(1));
        entity.Match(out PrefabLazyLoad prefab);
        var view = Show(prefab.Template!.Object, entity);
        var levels = view.Object.Get<BuildingLevelView>()!;
        levels.UpdateView(entity);
        var sails = view.Object.GetInChildren<MillVint>()!;
        Frames(60);
        // The sails turn by about -15 degrees in these 60 frames.
        Assert.InRange(sails.Object.LocalAngle, -16, -14);

        // The new level has to be on the entity before the animation is started, since the entity
        // is all that the method is given.
        entity.Set(new Level(2));
        levels.RefreshWithAnimation(entity);
        Frames(60);
        Assert.EndsWith("3_finished", view.Object.GetInChildren<SpriteRenderer>()!.Sprite!.Name);
        // After 60 frames the old picture still shows while the object is already squashed. The
        // swap falls into the next 90 frames, by whose end the scale is back to one.
        Assert.True(view.Object.LocalScale.Y < 0.95f);
        Frames(90);
        Assert.EndsWith("4_upgraded", view.Object.GetInChildren<SpriteRenderer>()!.Sprite!.Name);
        Assert.Equal(Vector3.One, view.Object.LocalScale);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_touch_meets_what_the_picture_shows()
    {
        var oak = Show("""<PrefabView><FieldPicture sprite="nature/oak" order="5" /></PrefabView>""", World.CreateEntity());
        var boulder = Show("""<PrefabView position="0.45 0"><FieldPicture sprite="nature/boulder" /></PrefabView>""", World.CreateEntity());
        // A frame passes before the first touch is tried.
        Frames(1);
        Assert.Same(oak, At(0, 1));
        Assert.Same(oak, At(0, 0.2f));
        // The oak has the higher order, so only its transparent pixels let the touch through to
        // the boulder. A test by bounds alone would return the oak here.
        Assert.Same(boulder, At(0.4f, 0.3f)); // below the crown, beside the trunk
        Assert.Null(At(-0.5f, 0.2f));

        // A touch meets a picture, and its PrefabView is found by climbing through the parents.
        // Where nothing is met, the result is null.
        static PrefabView? At(float x, float y) => Hits.Topmost(new Vector2(x, y))?.Object.GetInParents<PrefabView>();
    }

    [Fact]
    public void An_effect_calls_back_once_unless_its_world_is_left()
    {
        var ends = 0;
        var effect = Pool.GetInstance(Game.Settings.Assets.UpgradeEffect!, null);
        effect.Play(() => ends++);
        Frames(30);
        Assert.Equal(0, ends);
        Assert.True(effect.Object.GetInChildren<ParticleSystem>()!.IsAlive());
        // The effect is over by frame 150, and the exact count of 1 rules out a second call.
        Frames(120);
        Assert.Equal(1, ends);

        effect.Play(() => ends++);
        // Leaving the world cancels the pending callback for good: the count is still 1 after 300
        // more frames.
        World.OnLeave();
        Frames(300);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Every_object_of_the_settings_has_a_view()
    {
        // Keys are collected instead of asserted one by one, so a failure names all the objects
        // without a view together.
        var missing = new List<string>();
        foreach (var settings in ResourcesCache.GetEnumerable())
            if (settings.Match(out PrefabLazyLoad prefab))
            {
                if (prefab.Template is not { } template)
                {
                    missing.Add(settings.Key);
                    continue;
                }
                var view = Show(template.Object, World.CreateEntity());
                // The idle is started before measuring, so that a figure whose picture comes from
                // its animation has one by then.
                view.Object.GetInChildren<ViewWithWeightAnimations>()?.PlayIdle();
                // One active renderer higher than 0.2 is enough to count as visible.
                if (!view.Object.GetAllInChildren<WorldRenderer>().Exists(picture => picture.Bounds.Height > 0.2f))
                    missing.Add(settings.Key);
            }
        Assert.Empty(missing);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(2, 1, "jack_back_walk", false)]
    [InlineData(-2, 1, "jack_back_walk", true)]
    [InlineData(2, -1, "jack_walk", false)]
    [InlineData(-2, -1, "jack_walk", true)]
    public void A_walker_turns_to_where_he_goes(float x, float y, string clip, bool mirrored)
    {
        // The walker needs a field with an angle and a cell size to work out his direction. The
        // sign of y picks the clip for walking up or down, and the sign of x decides the
        // mirroring.
        Game.FieldView = SceneObject.Copy(TemplateReader.Parse("""<Field _angle="45" cellWidth="128" cellHeight="64" />""", "test")).Get<Field>();
        Game.FieldView!.InjectWorld(World);
        var view = Show("""<FieldAnimal walkDown="units/jack_walk 8" walkUp="units/jack_back_walk 8" position="3 4" />""", World.CreateEntity());
        view.Object.Get<AnimalView>()!.RotateToPoint(new Vector2(3 + x, 4 + y));
        var picture = view.Object.GetInChildren<SpriteRenderer>()!;
        // The last two characters of the sprite name are the underscore and the frame number,
        // which is a single digit as the clips have 8 frames.
        Assert.Equal(("units/" + clip, mirrored), (picture.Sprite!.Name[..^2], picture.FlipX));
    }

    [Theory]
    [InlineData("units/hen_idle 1; units/hen_peck 1 *3", "units/hen_peck", 700, 800)]
    [InlineData("units/hen_idle 1 *0.2", "units/hen_idle", 1000, 1000)]
    [InlineData("units/hen_idle 1 *0; units/hen_peck 1 *0", "units/hen_idle", 1000, 1000)]
    public void Idles_are_picked_by_their_weights(string idles, string first, int least, int most)
    {
        var view = Show($"""<PrefabView><CharacterView idles="{idles}"><Has.SpriteAnimator /></CharacterView></PrefabView>""", World.CreateEntity());
        var figure = view.Object.GetInChildren<CharacterView>()!;
        // The idles are ordered with the heaviest first, so index 0 is hen_peck although it was
        // written second.
        Assert.Equal(first, figure.IdleProbabilities[0].Idle.GetSprite(0)!.Name);
        // Weight 3 against the default 1 gives 3 / 4, or about 750 of 1000 draws; the range leaves
        // 50 on each side for chance. A lone idle is picked each time whatever its weight, and
        // when the weights are all 0 the first is taken.
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => figure.GetIndexAnimation() == 0), least, most);
        Frames(1);
        Assert.True(figure.Object.Get<SpriteAnimator>()!.IsPlaying);
    }

    [Fact]
    public void The_eagle_is_gone_after_three_seconds()
    {
        var view = Show("""<PrefabView><EagleView position="1 2"><Has.SpriteRenderer sprite="units/gull_fly_1" /></EagleView></PrefabView>""", World.CreateEntity());
        var eagle = view.Object.GetInChildren<EagleView>()!;
        // Three seconds are about 180 frames, so the flight is checked shortly before, at 170, and
        // shortly after, at 185.
        Frames(170);
        Assert.False(eagle.IsFlyComplete);
        Frames(15);
        Assert.True(eagle.IsFlyComplete);
        Assert.Equal(0, Vector2.Distance(new Vector2(-6.18f, -1.34f), eagle.Object.LocalPosition.XY()), 0.001);
        // Reset clears the flag and returns to the position from the template, so the flight can
        // start again.
        eagle.Reset();
        Assert.Equal((false, new Vector2(1, 2)), (eagle.IsFlyComplete, eagle.Object.LocalPosition.XY()));
    }

    [Fact]
    public void The_removal_of_a_beaten_enemy_goes_on_when_its_effect_is_over()
    {
        var entity = World.CreateEntity();
        entity.Add(new RemoveByRoulette());
        Show("""
            <PrefabView>
              <Has.EnemyView />
              <ParticleEffect name="_removeEffect" mode="Finite" lifetimeInSeconds="1" active="false"><Has.ParticleSystem /></ParticleEffect>
            </PrefabView>
            """, entity).Object.Get<EnemyView>()!.Initialize(entity);
        // The effect lasts one second. Waiting 90 frames first shows that its time runs from
        // ToRemove and not from Initialize.
        Frames(90);
        entity.Add(new ToRemove());
        Frames(50);
        // At 50 frames the effect still plays. At 70 it is over, and ToRemove has been replaced by
        // Removing.
        Assert.False(entity.Has<Removing>());
        Frames(20);
        Assert.Equal((false, true), (entity.Has<ToRemove>(), entity.Has<Removing>()));
    }

    [Fact]
    public void Things_at_rest_leave_no_garbage()
    {
        foreach (var id in new[] { "windmill", "bakery", "simmer", "hen", "cow", "oak", "drop_wood", "fog_6" })
        {
            var entity = Create(id);
            entity.Set(new Level(1));
            entity.Match(out PrefabLazyLoad prefab);
            var view = Show(prefab.Template!.Object, entity);
            view.Object.Get<LevelView>()?.UpdateView(entity);
            view.Object.GetInChildren<ViewWithWeightAnimations>()?.PlayIdle();
        }
        Pool.GetInstance(Game.Settings.Assets.HeroSophieView!, null).SetState(HeroState.Idle);
        // These frames are a warm-up: code is compiled and lists and caches reach their size here,
        // so that what is measured afterwards is the steady state.
        Frames(1000);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(1000);
        // Only this thread's allocations are counted, and not a single byte is allowed, so even
        // one small object allocated in a frame update fails the test.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
