namespace VazuZududuv;

public static class ButtonExtension
{
    static readonly Action _playSound = static () => Game.Settings?.Sounds?.Gui.Button.Play();

    /// <summary>Binds a button: first what it does, then its sound. Bound twice, it does everything twice.</summary>
    public static void Init(this Button button, Action onClick, bool addDefaultSound)
    {
        button.Clicked += onClick;
        if (addDefaultSound)
            button.Clicked += _playSound;
        button.DisabledColor = Color.White;
    }
}
