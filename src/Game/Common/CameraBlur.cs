/*
 * Begin asks for a picture, the next Render blurs its source once into a small texture, and later
 * calls reuse that texture, handing it to the shader together with Opacity.
 */
using Engine;

namespace VazuZududuv;

/// <summary>Lays a blurred picture of the moment at which it began over what the camera sees.</summary>
public sealed class CameraBlur : Behaviour, ICameraEffect
{
    const int TextureSize = 128;

    /// <summary>
    /// Static, so all instances share both; a picture taken by one replaces that of another.
    /// </summary>
    static Material? material;
    static RenderTexture? blurTexture;

    /// <summary>2 blurs narrowly, 3 widely.</summary>
    [Field] int kernelSize = 2;
    [Field] float blurAmount = 2;

    bool needUpdate;

    [Field] public float Opacity { get; set; } = 1;

    /// <summary>The picture was taken.</summary>
    public bool IsReady => !needUpdate;

    /// <summary>
    /// Opacity restarts at 0 and nothing here raises it; that is left to the caller.
    /// </summary>
    public void Begin() => (needUpdate, Enabled, Opacity) = (true, true, 0);

    public void End() => (needUpdate, Enabled) = (false, false);

    public void Render(RenderTexture source, RenderTexture? destination)
    {
        material ??= new Material("Custom/Blur");
        blurTexture ??= new RenderTexture(TextureSize, TextureSize);
        if (needUpdate)
        {
            needUpdate = false;
            Blur(source, blurTexture);
        }
        material.Set("_Opacity", Opacity);
        material.Set("_BlurTex", blurTexture);
        Graphics.Copy(source, destination, material, pass: 2);
    }

    void Blur(RenderTexture source, RenderTexture target)
    {
        material!.Set("_BlurAmount", blurAmount);
        var large = new RenderTexture(TextureSize * 4, TextureSize * 4);
        var small = new RenderTexture(TextureSize * 2, TextureSize * 2);
        // The sides shrink from 512 to 256 to 128, blurring at each copy; kernelSize 2 runs pass
        // 0, 3 runs pass 1.
        Graphics.Copy(source, large, material, kernelSize - 2);
        Graphics.Copy(large, small, material, kernelSize - 2);
        Graphics.Copy(small, target, material, kernelSize - 2);
        large.Destroy();
        small.Destroy();
    }
}
