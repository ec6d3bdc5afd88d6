namespace TestScenes;

static class SightsGallery
{
    public static GalleryCase Mole => Cleared("molehill", 0.6);

    public static GalleryCase AirMail => Cleared("mail_sack", 0.4);

    public static GalleryCase IceShards => Cleared("stubborn_ice", 0.25);

    public static GalleryCase ColdChimneys => GalleryCase.Of<FieldGUI>(
        States.AtLevel(20) + States.BesideTheHouse("bakery") + States.BesideTheHouse("kiln") + States.BesideTheHouse("sawpit")
        + States.BesideTheHouse("kitchen") + States.BesideTheHouse("smithy"), player => player.LookAt(GamePlayer.Thing("sawpit")));

    static GalleryCase Cleared(string id, double seconds) => GalleryCase.Of<FieldGUI>(States.AtLevel(28), player =>
    {
        var thing = States.PutBesideTheHouse(id);
        player.LookAt(thing);
        player.Wait(1);
        thing.Add(new Removing());
    }) with
    { Seconds = seconds, IsStaged = true };
}
