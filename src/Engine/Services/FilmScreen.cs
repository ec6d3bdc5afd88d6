namespace Engine;

/// <summary>
/// The bedsheet on which a short film plays, in front of everything and taking every touch. It goes by itself in the frame in
/// which the film ends, so there is no moment at which a film is seen but not yet paid.
/// </summary>
public sealed class FilmScreen : Behaviour
{
    public const string Template = "Films/Screen.prefab";

    [Field] List<ShortFilm> _films = [];
    [Field] Label _title = null!;
    [Field] Label _countdown = null!;
    [Field] Button _closeButton = null!;

    Action<bool>? _onEnd;
    float _secondsLeft;
    int _shownSeconds;

    /// <param name="turn">Chooses the film; any number will do.</param>
    /// <param name="onEnd">Hears whether the film was seen whole. A change of scene takes the screen away without a word.</param>
    public static bool TryPlay(int turn, Action<bool> onEnd)
    {
        if (Assets.Load<SceneObject>(Template)?.Get<FilmScreen>() is not { } template)
            return false;
        SceneObject.Copy(template).Play(turn, onEnd);
        return true;
    }

    void Play(int turn, Action<bool> onEnd)
    {
        Object.Get<Canvas>()!.SortingLayerId = SortingLayer.ToId("UITop");
        var film = _films[turn % _films.Count];
        film.Object.Active = true;
        _title.Text = Texts.Get(film.Title);
        (_onEnd, _secondsLeft) = (onEnd, film.Seconds);
        _closeButton.Clicked += () => End(isSeenWhole: false);
        ShowCountdown();
    }

    // At the frame's end, so that the game has passed over an Escape that was meant for the film.
    protected override void OnFrameEnd()
    {
        _secondsLeft -= Time.Delta;
        if (_secondsLeft <= 0 || Input.WentDown(Key.Escape))
            End(isSeenWhole: _secondsLeft <= 0);
        else
            ShowCountdown();
    }

    void ShowCountdown()
    {
        var seconds = (int)MathF.Ceiling(_secondsLeft);
        if (seconds != _shownSeconds)
            (_shownSeconds, _countdown.Text) = (seconds, $"{seconds}");
    }

    void End(bool isSeenWhole)
    {
        var onEnd = _onEnd;
        _onEnd = null;
        Object.Destroy();
        onEnd?.Invoke(isSeenWhole);
    }
}
