using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>
/// A picture on the graphics card; without a window only its size exists. Row 0 is the lowest, colours are premultiplied.
/// </summary>
public class Texture : Living
{
    /// <summary>
    /// Of the smaller versions only one is looked at, in doubt the finer: that is sharper than a mix of two, and less
    /// work. In hundredths of a level.
    /// </summary>
    const int LevelBias = -25;

    byte[]? _pixels;
    uint _id;
    bool _wasAsked;

    public Texture(int width, int height)
    {
        Width = width;
        Height = height;
    }

    /// <summary>Four bytes a pixel (red, green, blue, alpha), or one for a grey picture. The array belongs to the texture from now on.</summary>
    public Texture(int width, int height, byte[] pixels) : this(width, height) => SetPixels(pixels);

    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>Coordinates beyond 0 and 1 start the picture anew, in place of stretching its border.</summary>
    public bool Repeats { get; init; }

    /// <summary>Shows its pixels as squares when enlarged.</summary>
    public bool IsPixelated { get; init; }

    /// <summary>Makes smaller versions of itself, for pictures that are drawn much smaller than they are.</summary>
    public bool HasMipmaps { get; init; }

    /// <summary>Replaces the whole picture before the next drawing.</summary>
    public void SetPixels(byte[] pixels)
    {
        if (pixels.Length != Width * Height * 4 && pixels.Length != Width * Height)
            throw new ArgumentException($"{pixels.Length} bytes are no picture of {Width} x {Height}.");
        _pixels = pixels;
    }

    /// <summary>
    /// The picture of a texture that fetches it only when it is first drawn: the whole, and then, if it has them, all
    /// smaller versions, each half the size of the last, down to one pixel. Valid until the next call.
    /// </summary>
    internal virtual ReadOnlySpan<byte> ReadLevels() => default;

    /// <summary>What <see cref="ReadLevels"/> gave begins with the half size.</summary>
    private protected virtual bool IsHalved => false;

    /// <summary>The graphics card has what <see cref="ReadLevels"/> gave.</summary>
    private protected virtual void DropLevels() { }

    /// <summary>Where it is clear and where solid; null when that isn't known.</summary>
    internal virtual Silhouette? Silhouette => null;

    /// <summary>When it was last drawn, in seconds since the start.</summary>
    private protected double LastUse { get; private set; }

    /// <summary>Frees the graphics memory until the picture is drawn again, for which it is fetched anew.</summary>
    private protected void Unload()
    {
        Graphics.Release(_id, 0);
        (_id, _wasAsked) = (0, false);
    }

    /// <summary>Nobody will look at it for a while. One that can fetch its picture anew leaves the graphics card at once.</summary>
    public virtual void Rest() { }

    /// <summary>Frees the graphics memory.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        _pixels = null;
        Graphics.Release(_id, Framebuffer);
        _id = 0;
    }

    /// <summary>Its number on the graphics card, where it arrives with the first call. Nothing to show: a white pixel.</summary>
    internal uint Id
    {
        get
        {
            LastUse = Time.SinceStartup;
            if (_pixels != null)
                Upload(_pixels);
            else if (!_wasAsked && !IsDestroyed)
            {
                Upload(ReadLevels());
                DropLevels();
            }
            return _id != 0 ? _id : Rlgl.GetTextureIdDefault();
        }
        private protected set => _id = value;
    }

    /// <summary>What draws into it; 0 for a plain picture.</summary>
    private protected uint Framebuffer { get; set; }

    unsafe void Upload(ReadOnlySpan<byte> pixels)
    {
        _wasAsked = true;
        _pixels = null;
        if (pixels.IsEmpty)
            return;

        var (width, height) = IsHalved ? (Mipmaps.Half(Width), Mipmaps.Half(Height)) : (Width, Height);

        // All smaller versions together are a third of the whole.
        var isGrey = pixels.Length < width * height * 4;
        var levels = pixels.Length > width * height * (isGrey ? 1 : 4) ? BitOperations.Log2((uint)Math.Max(width, height)) + 1 : 1;
        var format = isGrey ? PixelFormat.UncompressedGrayscale : PixelFormat.UncompressedR8G8B8A8;
        fixed (byte* data = pixels)
        {
            if (_id != 0)
                Rlgl.UpdateTexture(_id, 0, 0, width, height, format, data);
            else
                _id = Rlgl.LoadTexture(data, width, height, format, levels);
        }
        if (_id == 0)
        {
            Log.Error($"The graphics card took no picture of {Width} x {Height}.");
            return;
        }
        if (HasMipmaps && levels == 1)
            Rlgl.GenTextureMipmaps(_id, width, height, format, &levels);
        SetSampling(_id, levels > 1);
    }

    private protected void SetSampling(uint id, bool hasLevels = false)
    {
        var near = IsPixelated ? Rlgl.TEXTURE_FILTER_NEAREST : Rlgl.TEXTURE_FILTER_LINEAR;
        var wrap = Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, near);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, hasLevels ? Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST : near);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIPMAP_BIAS_RATIO, LevelBias);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, wrap);
    }
}
