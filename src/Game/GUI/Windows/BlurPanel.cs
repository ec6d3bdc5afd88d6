using System.Numerics;

namespace VazuZududuv;

/// <summary>Covers the field with a blurred still picture of it while a dialog is open.</summary>
public sealed class BlurPanel : Behaviour, IGuiBehaviour
{
    const int PictureSize = 128;
    const float BlurAmount = 0.8f;

    [Lasting] static RenderTexture? blurTexture;

    [Field] float _blurTime = 0.25f;

    Image _image = null!;
    CanvasGroup _group = null!;
    Tween? _fade;
    (int Width, int Height) _windowSize;
    bool _hasBeenShown;

    public bool IsShown { get; private set; }

    /// <summary>The picture that was blurred last. All frosted images share it.</summary>
    public static RenderTexture GetBlurTexture() => blurTexture.Exists() ? blurTexture : blurTexture = new RenderTexture(PictureSize, PictureSize);

    protected override void OnCreated()
    {
        _image = Object.GetOrAdd<Image>();
        _group = Object.GetOrAdd<CanvasGroup>();

        // It stays behind a dialog that fades the rest of the HUD out.
        _group.IgnoreParentGroups = true;
        Object.Active = false;
    }

    public void Show()
    {
        if (IsShown)
            return;
        IsShown = true;
        Game.Camera?.Stop();
        TakePicture();
        Object.Active = true;
        _group.Alpha = 0;
        var fade = Fade(1);

        // A dialog that greets the player opens before anything stands on the island.
        if (!_hasBeenShown)
            fade.WhenDone(TakePicture);
        _hasBeenShown = true;
    }

    public void Hide()
    {
        if (!IsShown)
            return;
        IsShown = false;
        Fade(0).WhenDone(() => Object.Active = false);
    }

    /// <summary>A window of another shape shows another part of the field.</summary>
    protected override void OnFrame()
    {
        if (IsShown && _windowSize != (Screen.Width, Screen.Height))
            TakePicture();
    }

    Tween Fade(float alpha)
    {
        _fade?.Stop();
        return _fade = _group.FadeTo(alpha, _blurTime).Ease(EaseKind.SineOut).Unscaled();
    }

    /// <summary>Draws the field without its interface, at a third of the window's size, and blurs that.</summary>
    void TakePicture()
    {
        _windowSize = (Screen.Width, Screen.Height);
        if (Camera.Main is not { } main || !Graphics.IsReady)
            return;
        var camera = Game.Gui!.ScreenshotCamera;
        camera.CopyFrom(main);
        camera.HiddenLayers |= 1 << ObjectLayer.Ui;
        camera.Object.Position = main.Object.Position;

        var sharp = new RenderTexture(Screen.Width / 3, Screen.Height / 3);
        camera.Target = sharp;
        camera.Render();
        camera.Target = null;
        var material = new Material(Game.Gui.BlurShader);
        material.Set("_BlurAmount", BlurAmount);
        CameraBlur.Blur(sharp, GetBlurTexture(), material, pass: 1);
        sharp.Destroy();

        var texture = GetBlurTexture();
        _image.Sprite = new Sprite { Name = "blur", Texture = texture, Uv = new Rect(0, 0, 1, 1), Size = new Vector2(texture.Width, texture.Height) };
    }
}

/// <summary>Shows the blurred field through the image on its object, like frosted glass.</summary>
public sealed class BlurImage : Behaviour
{
    protected override void OnCreated()
    {
        if (Object.Get<Image>() is not { } image || Game.Settings?.Materials?.BlurImage is not { } material)
            return;
        material.Set("_BlurTex", BlurPanel.GetBlurTexture());
        image.Material = material;
    }
}
