namespace Tests;

/// <summary>A fresh stage in a window of the design size, looked at by a camera that shows 19.2 x 10.8 units.</summary>
public abstract class WindowTest : StageTest
{
    /// <summary>Where pictures of failed and of interesting tests are put.</summary>
    static readonly string _pictures = Path.Combine(AppContext.BaseDirectory, "pictures");

    /// <summary>Runs the test where the window lives. Everything that draws belongs inside.</summary>
    protected void InWindow(Action test) => VirtualScreen.Run(() =>
    {
        Engine.Window.SetMode(1920, 1080, fullScreen: false);
        var tries = 0;
        do
            Engine.Window.Show();
        while ((Screen.Width, Screen.Height) != (1920, 1080) && ++tries < 20);
        Camera = new SceneObject("Camera").Add<Camera>();
        Camera.Size = 5.4f;
        Camera.Background = Color.Black;
        test();
    });

    protected Camera Camera { get; private set; } = null!;

    /// <summary>Runs a frame, shows it and gives the picture. With a name it is also kept as a file, to be looked at.</summary>
    protected Picture Draw(string? name = null)
    {
        Picture? picture = null;
        void Take() => picture = Picture.OfWindow();
        Stage.Step(1 / 60.0);
        Stage.AfterDraw += Take;
        Engine.Window.Show();
        Stage.AfterDraw -= Take;
        if (name != null)
        {
            Directory.CreateDirectory(_pictures);
            picture!.SavePng(Path.Combine(_pictures, name + ".png"));
        }
        return picture!;
    }
}
