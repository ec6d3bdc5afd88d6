namespace TestScenes;

static class IslandsGallery
{
    public static GalleryCase TeaspoonAtLanding => GalleryCase.Of<FieldGUI>(States.NewPlayer, player => Visit(player, "teaspoon"));

    public static GalleryCase TeaspoonWithoutClouds => GalleryCase.Of<FieldGUI>(States.NewPlayer, player =>
    {
        Visit(player, "teaspoon");
        Game.CurrentWorld.Group<Fog>().ForeachDeprecated(Game.FieldView!.RemoveFog);
        Game.CurrentWorld.UpdateObjectsVisibility();
        player.LookAt(GamePlayer.Thing("teaspoon_stove"));
    }) with
    { Seconds = 2 };

    public static GalleryCase DunyaInHerChair => GalleryCase.Of<FieldGUI>(States.LongTable + States.BellRungOn("teaspoon"), Guests.OnWorldLoaded);

    static void Visit(GamePlayer player, string island)
    {
        Game.ToIslandView(island);
        player.Wait(3);
    }
}
