/*
 * Sets up cases where the player taps a creature, each from a given state of the game and for a
 * given gui type; Resting first sets a timer on the hens.
 */
namespace TestScenes;

static class AnimalsGallery
{
    public static GalleryCase Hungry => Tapped<AnimalGui>("cow", States.WithAnimalsOfLevel(17) + States.Owning("grass", 8));

    public static GalleryCase Resting => GalleryCase.Of<AnimalGui>(States.WithAnimalsOfLevel(5), player =>
    {
        foreach (var hen in GamePlayer.Creatures("hen"))
            hen.Set(new Timer(890));
        player.Wait(1);
        player.Tap(GamePlayer.Creatures("hen")[0]);
    });

    public static GalleryCase PetGathers => Tapped<PetNormalBubble>("crumpet", States.WithPet("crumpet", 23));

    public static GalleryCase PetSleeps => Tapped<AnimalGui>("toast", States.AtLevel(12) + States.WithPet("toast", 30));

    /// <summary>
    /// Taps the first creature with this id, so the state has to include one, or the index throws.
    /// </summary>
    static GalleryCase Tapped<T>(string id, State state) where T : Behaviour => GalleryCase.Of<T>(state, player => player.Tap(GamePlayer.Creatures(id)[0]));
}
