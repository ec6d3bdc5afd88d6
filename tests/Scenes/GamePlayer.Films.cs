namespace TestScenes;

// What the player does once a tap has started an ad.
public sealed partial class GamePlayer
{
    /// <summary>Sits through the film, and returns in the frame in which it has paid.</summary>
    public void WatchFilm()
    {
        var screen = WaitFor<FilmScreen>();
        WaitFor(() => !screen.Exists());
    }

    /// <summary>Leaves after a second.</summary>
    public void CloseFilmEarly()
    {
        var screen = WaitFor<FilmScreen>();
        Wait(1);
        Answer(screen, "_closeButton");
    }
}
