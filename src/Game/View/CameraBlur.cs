namespace VazuZududuv;

/// <summary>Lays a blurred still picture over what its camera shows, as far as <see cref="Opacity"/> says.</summary>
public sealed class CameraBlur : Behaviour, ICameraEffect
{
    const int PictureSize = 128;

    [Lasting] static Material? material;
    [Lasting] static RenderTexture? blurTexture;

    /// <summary>2 blurs a little, 3 more widely.</summary>
    [Field] int kernelSize = 2;
    [Field] float blurAmount = 2;
    [Field] float opacity = 1;

    bool needUpdate;

    public float Opacity { get => opacity; set => opacity = value; }

    /// <summary>The still picture is taken.</summary>
    public bool IsReady => !needUpdate;

    protected override void OnCreated() => Enabled = false;

    /// <summary>Takes the next frame as the picture, and begins without showing it.</summary>
    public void Begin() => (needUpdate, Enabled, opacity) = (true, true, 0);

    public void End() => (needUpdate, Enabled) = (false, false);

    public void Render(RenderTexture source, RenderTexture? destination)
    {
        material ??= new Material("Custom/Blur");
        if (!blurTexture.Exists())
            blurTexture = new RenderTexture(PictureSize, PictureSize);
        if (needUpdate)
        {
            material.Set("_BlurAmount", blurAmount);
            Blur(source, blurTexture, material, kernelSize - 2);
            needUpdate = false;
        }
        material.Set("_Opacity", opacity);
        material.Set("_BlurTex", blurTexture);
        Graphics.Copy(source, destination, material, pass: 2);
    }

    /// <summary>Blurs a picture in three steps, each half as large as the one before.</summary>
    public static void Blur(RenderTexture source, RenderTexture target, Material material, int pass)
    {
        var large = new RenderTexture(target.Width * 4, target.Height * 4);
        var small = new RenderTexture(target.Width * 2, target.Height * 2);
        Graphics.Copy(source, large, material, pass);
        Graphics.Copy(large, small, material, pass);
        Graphics.Copy(small, target, material, pass);
        large.Destroy();
        small.Destroy();
    }
}
