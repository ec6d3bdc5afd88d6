/*
 * Shows single steps of the game's lessons, with the teacher who speaks them. Each case names a
 * lesson and how many of its steps are already done, and gives the state in which the lesson can
 * take place. At does the rest: it travels, opens what must be open, starts the lesson and follows
 * the steps until the wanted one stands there.
 */
namespace TestScenes;

static class LessonsGallery
{
    public static GalleryCase Thistle => At("clear", 0, States.NewPlayer);

    public static GalleryCase Price => At("clear", 1, States.NewPlayer);

    public static GalleryCase House => At("site", 0, States.NewPlayer);

    public static GalleryCase Needs => At("site", 1, States.NewPlayer);

    public static GalleryCase ShopButton => At("shop", 0, States.AtLevel(3));

    public static GalleryCase ShopCard => At("shop", 1, States.AtLevel(3));

    /// <summary>
    /// The first step takes place in the open kitchen, so it is tapped before the lesson starts.
    /// </summary>
    public static GalleryCase Cooking => At("cook", 0, States.AtLevel(3) + States.UsedKitchen + States.Owning("turnip", 6), opening: "kitchen");

    public static GalleryCase Serving => At("eat", 1, Meal);

    public static GalleryCase Eating => At("eat", 2, Meal);

    public static GalleryCase Signpost => At("cloud", 0, States.AtLevel(3));

    public static GalleryCase Chart => At("chart", 1, States.ReadyToSail);

    public static GalleryCase Voyage => At("voyage", 1, States.ReadyToSail);

    public static GalleryCase Tins => At("chores", 1, States.AtLevel(5));

    /// <summary>
    /// At makes the teacher the subject. Here the list itself is to be looked at, so the subject is
    /// replaced.
    /// </summary>
    public static GalleryCase TinsInTheList => At("chores", 2, States.AtLevel(5)) with { Subject = typeof(DailyQuestWindow) };

    public static GalleryCase Goods => At("larder", 1, States.AtLevel(5) + States.Stocked(3));

    public static GalleryCase Hen => At("hens", 0, States.WithAnimalsOfLevel(5) + States.Owning("wheat", 6));

    public static GalleryCase Favours => At("favours", 0, States.AtLevel(9), island: "saucer");

    public static GalleryCase GiftForFavours => At("favours", 1, States.AtLevel(9), island: "saucer");

    public static GalleryCase GiftAmongFavours => At("favours", 2, States.AtLevel(9), island: "saucer") with { Subject = typeof(SideQuestsDialog) };

    public static GalleryCase Jetty => At("in_steps", 0, States.NewPlayer, island: "saucer");

    public static GalleryCase PepperSack => At("pepper_sack", 0, States.NewPlayer, island: "ladle");

    public static GalleryCase Wheel => At("wheel", 0, States.NewPlayer, island: "butterdish");

    public static GalleryCase Changes => At("changes", 0, States.NewPlayer, island: "eggcup");

    /// <summary>
    /// Serving and Eating are two steps of one lesson and share this state.
    /// </summary>
    static State Meal => States.AtLevel(3) + States.LongTable + States.Owning("turnip_mash", 2);

    /// <summary>A bust stands a little below the screen's edge, so that its cut is never seen.</summary>
    static GalleryCase At(string lesson, int stepsDone, State state, string? opening = null, string? island = null) =>
        GalleryCase.Of<Teacher>(state, player =>
        {
            if (island != null)
            {
                // The journey comes before all else, as a lesson on an island needs its things
                // around it.
                Game.ToIslandView(island);
                player.Wait(3);
            }
            if (opening != null)
            {
                player.Tap(GamePlayer.Thing(opening));
                player.Wait(1);
            }
            // Started only now, so that its first step finds the island and the opened window in
            // place.
            States.LessonOf(lesson).Start();
            // With 0 the first step stays on the screen. With 2, as in Eating, the player does
            // what the first and the second step ask for, and the third is shown.
            for (var i = 0; i < stepsDone; i++)
                player.FollowStep();
        }) with
        { Seconds = 1.5, Intended = ["Image characterImage"] };
}
