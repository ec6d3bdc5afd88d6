namespace TestScenes;

static class IslandsGallery
{
    public static GalleryCase TeaspoonAtLanding => GalleryCase.Of<FieldGUI>(States.NewPlayer, player => Visit(player, "teaspoon"));

    public static GalleryCase TeaspoonBehindTheRope => GalleryCase.Of<FieldGUI>(States.NewPlayer, player =>
    {
        Visit(player, "teaspoon");
        Game.FieldView!.DestroyEntity(GamePlayer.Thing("polite_rope"), immediately: true);
        Game.FieldView.UpdateReachable(fullUpdate: true);
        player.Wait(2);
        player.LookAt(GamePlayer.Thing("teaspoon_stove"));
    }) with
    { Seconds = 2 };

    public static GalleryCase DunyaInHerChair => GalleryCase.Of<FieldGUI>(States.LongTable + States.ReadyToSail + States.BellRung(3), Guests.OnWorldLoaded);

    static void Visit(GamePlayer player, string island)
    {
        Game.ToIslandView(island);
        player.Wait(3);
    }
}
