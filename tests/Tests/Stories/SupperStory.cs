/*
 * Plays the later quests from "a_chipped_reply" on and checks how the table at home fills, how the
 * supper unfolds and where the guests sit. Tests build a starting point from LateKettle and a
 * point in the story, then let GamePlayer listen, tap and move things. The long run goes through
 * SailTo and Play for each quest, and Play uses ListenUntil to get past dialogs before and after
 * the goals. Errors collected by the player are checked as well as the visible outcome.
 */
using System.Numerics;

namespace Tests;

/// <summary>The story after the first day, and how Kettle changes with it.</summary>
public sealed class SupperStory : IDisposable
{
    /// <summary>
    /// Frames of a tenth of a second keep the number of steps down in these long stories.
    /// </summary>
    readonly GamePlayer _player = new() { FollowsTheStory = true, FrameTime = 1 / 10.0 };

    static State LateKettle => States.BuildingAtLevel("altar", 1) + States.AtLevel(40) + States.RoomRoundTheTable;

    static List<Entity> Seated => [.. Game.HomeWorld.Group<Position, NpcView>().Enumerate().Where(person => person.GetId()!.StartsWith("guest_"))];

    /// <summary>
    /// Takes what follows the last underscore in the sprite's name, so a name ending in "_hat"
    /// gives "hat". A picture without a sprite gives null, but the StoryPicture itself must exist.
    /// </summary>
    static string? Pudding => GamePlayer.Find<StoryPicture>()!.Object.Get<SpriteRenderer>()!.Sprite?.Name.Split('_')[^1];

    [Fact]
    public void Every_later_quest_is_told_with_pictures_and_hints_and_the_table_fills_as_pell_counts()
    {
        var arrivals = new List<string>();
        _player.StartIn(LateKettle + States.StoryToldUpTo("a_chipped_reply"));
        // Runs from "a_chipped_reply" up to but without "the_pudding", in the order of the
        // definitions. The list is fixed before the first quest is played.
        foreach (var quest in Game.Quests.Definitions.SkipWhile(quest => quest.ID != "a_chipped_reply").TakeWhile(quest => quest.ID != "the_pudding").ToList())
        {
            SailTo(quest.WorldName);
            var seated = Seated;
            Play(quest);
            // Guests who were not seated before the quest count as its arrivals, on home quests
            // alone. "guest_ines" loses its first six letters and is noted as "ines
            // five_at_table".
            arrivals.AddRange(Seated.Except(seated).Where(_ => quest.WorldName == Game.HomeIslandName).Select(guest => $"{guest.GetId()![6..]} {quest.ID}"));
            Assert.True(_player.Errors.Count == 0, $"{quest.ID}: {string.Join('\n', _player.Errors)}");
        }
        Assert.Equal(
            ["ines five_at_table", "tia the_price_of_nothing", "hem_haw load_bearing", "ignatz a_candle_for_it", "bruno a_guard_for_it",
             "halva something_cold", "plum straight_back", "ottoline dusted_thin"],
            arrivals.Where(arrival => !arrival.EndsWith("about_the_trousers")));
        // These six arrive with one quest, so they are counted and their order is left open.
        Assert.Equal(6, arrivals.Count(arrival => arrival.EndsWith("about_the_trousers")));
        Assert.Empty(GamePlayer.Things("npc_pell"));
    }

    static bool HasSkipButton => Game.Gui!.Character.Object.GetAllInChildren<Button>().Exists(static button => button.Object.Name == "skipButton");

    static bool IsShipsBubbleShown => GamePlayer.Find<MerchantShip>()!.Object.GetAllInChildren<SpriteRenderer>().Exists(static part => part.Sprite?.Name == "portraits/plum");

    [Fact]
    public void The_lid_comes_off_when_pell_says_so_and_the_supper_outlasts_a_kill()
    {
        _player.StartIn(LateKettle + States.MerchantsIn(40) + States.StoryPlayedUpTo("five_chairs"));
        _player.Wait(4);
        _player.Listen();
        States.ReachGoals("five_chairs");
        _player.WaitFor(() => GamePlayer.Line != null, atMost: 20);
        Assert.Equal("fence", Pudding);
        _player.Listen();
        Assert.Equal("hat", Pudding);

        States.ReachGoals("the_pudding");
        _player.WaitFor(() => GamePlayer.Line != null, atMost: 20);
        // Taken before the kill and compared at the end, so no guest may be lost or doubled by the
        // restart.
        var seated = Seated.Count;
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        // The condition itself plays a line. Until the fourth closing line has been heard, neither
        // the supper, the skip button nor the ship's bubble may appear.
        do
        {
            _player.WaitFor(() => GamePlayer.Line != null);
            Assert.Null(GamePlayer.Find<SupperDialog>());
            Assert.False(HasSkipButton || IsShipsBubbleShown);
        }
        while (_player.HearLine() != Strings.Get("dialogs/the_pudding_end_4"));
        _player.WaitFor<SupperDialog>();
        _player.Wait(2);
        Assert.True(GamePlayer.Hud.IsHidden && IsShipsBubbleShown);
        _player.Press("gui/supper/stay");
        Assert.Equal(Strings.Get("dialogs/if_youre_stopping_start_1"), _player.HearLine());
        Assert.Equal(("real", seated), (Pudding, Seated.Count));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_guests_follow_the_table()
    {
        _player.StartIn(LateKettle + States.StoryPlayedUpTo("a_candle_for_it") + States.StoryTold);
        var table = GamePlayer.Thing("altar");
        Assert.Equal(3, Seated.Count);
        _player.Hold(table);
        _player.Drag(table, new Cell(15, 14));
        _player.Decide("ok");
        _player.Wait(1);

        table.Match(out Position now);
        // Rules out a refused move, in which the guests would be in the right place without having
        // followed.
        Assert.NotEqual(new Cell(16, 16), now.Value);
        Assert.True(GamePlayer.Thing("guest_ines").Match(out Position seat));
        // Ines sits one cell along x and two along y from the table.
        Assert.Equal((new Cell(now.x + 1, now.y + 2), 3), (seat.Value, Seated.Count));
        Assert.Empty(_player.Errors);
    }

    /// <summary>Or next to what stands on his chair.</summary>
    [Theory]
    [InlineData("path", 0, 2)]
    [InlineData("dining_gnome", 1, 2)]
    [InlineData("dining_gnome", 1, 100)]
    public void A_guest_sits_down_at_the_table_also_where_the_ground_is_paved(string onChair, int stepsAway, int pavedSteps)
    {
        // Ines's chair for a table at (16, 16), as 16 + 1 and 16 + 2.
        var chair = new Cell(17, 18);
        _player.StartIn(LateKettle + new State($"paved round a {onChair}", () =>
        {
            var field = Game.FieldView!;
            Put(onChair, chair);
            // Two steps pave a square of 5 by 5 cells. With 100 the square is meant to cover far
            // more ground, and cells that cannot take a path are skipped.
            for (var x = chair.X - pavedSteps; x <= chair.X + pavedSteps; x++)
                for (var y = chair.Y - pavedSteps; y <= chair.Y + pavedSteps; y++)
                    if (field.CanAddEntity(new Cell(x, y), new Cell(1, 1), new Field.AddEntityInfo(true)))
                        Put("path", new Cell(x, y));

            void Put(string kind, Cell cell)
            {
                var thing = Game.HomeWorld.CreateEntity(States.KindOf(kind));
                thing.Set(new Position(cell));
                field.AddEntity(thing);
            }
        }) + States.StoryPlayedUpTo("a_candle_for_it") + States.StoryTold);
        Assert.True(GamePlayer.Thing("guest_ines").Match(out Position seat));
        // Counts steps along both axes: 0 is the chair itself, 1 a cell that shares a side with
        // it.
        Assert.Equal(stepsAway, Math.Abs(seat.x - chair.X) + Math.Abs(seat.y - chair.Y));
        // No two guests may share a cell. Guests without a position would all get the default one
        // and fail here too.
        Assert.Distinct(Seated.Select(static guest => guest.Match(out Position place) ? place.Value : default));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_bell_joins_the_evening_call_when_it_is_mended()
    {
        _player.StartIn(States.ReadyToSail + States.AtLevel(40));
        List<string> expected = [Game.HomeIslandName];
        foreach (var island in new[] { "teaspoon", "saucer", "ladle", "pepperpot", "colander", "butterdish", "eggcup" })
        {
            if (island != States.FirstIsland)
                States.Unlocked(island).Apply();
            // Checked between unlocking and ringing, which shows that an island joins through its
            // bell and not by being reachable.
            Assert.Equal(expected, EveningCall.Islands);
            States.BellRung(1).Apply();
            expected.Add(island);
        }
        Assert.Equal(expected, EveningCall.Islands);
        EveningCall.Ring();
        Assert.Empty(_player.Errors);
    }

    void SailTo(string island)
    {
        if (island == Game.CurrentWorld.Name)
            return;
        if (island == Game.HomeIslandName)
            Game.ToHomeView();
        else
            Game.ToIslandView(island);
        _player.Wait(3);
    }

    void Play(QuestSettings quest)
    {
        bool IsDone() => Game.Quests.IsQuestCompleted(quest.Guid);
        Game.Quests.CheckQuestsToStart();
        ListenUntil(() => Game.Quests.IsQuestStartedOrComplated(quest.Guid), quest);
        // IsDone is asked again before each goal, so the hints stop as soon as the quest completes
        // by itself.
        foreach (var goal in quest.Goals.Where(_ => !IsDone()))
        {
            // The icon starts inactive, and SetIcon has to leave its image enabled.
            var icon = new SceneObject("icon", Game.Gui!.DialogsContainer) { Active = false }.Add<EntityImage>();
            goal.SetIcon(icon);
            Assert.True(icon.image.Enabled, quest.ID);
            goal.ShowHints();
            _player.Wait(0.5);
        }
        if (!IsDone())
            States.ReachGoals(quest.ID);
        ListenUntil(IsDone, quest);
    }

    /// <summary>Taps through whatever is said or shown.</summary>
    void ListenUntil(Func<bool> isOver, QuestSettings quest)
    {
        var queue = Game.Quests.QuestDialogQueue;
        // Goes on until the condition holds and no dialog is pending. At 0.3 seconds a round, 120
        // seconds allow about 400 rounds before the quest counts as stuck.
        for (var waited = 0.0; !isOver() || queue.HasPendingDialog(); waited += 0.3)
        {
            Assert.True(waited < 120, $"{quest.ID} doesn't get on.");
            _player.Wait(0.3);
            if (GamePlayer.Line != null)
                _player.Tap(new Vector2(Screen.Width, Screen.Height) / 2);
            else if (Game.Gui!.WindowManager.HasOpen() && !queue.HasQuestDialog())
                _player.Escape();
        }
    }

    /// <summary>
    /// This class makes its own player and therefore has to dispose of it.
    /// </summary>
    public void Dispose() => _player.Dispose();
}
