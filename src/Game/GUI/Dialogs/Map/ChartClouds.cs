using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// The clouds that pass over the chart. A camera of their own draws them into the image beside this, so that they are
/// thin as one veil, and no puff shows through another.
/// </summary>
public sealed class ChartClouds : Behaviour
{
    const int PictureSize = 512;

    /// <summary>The clouds with their camera, far from any island.</summary>
    [Field] SceneObject _skyTemplate = null!;

    RenderTexture _picture = null!;
    SceneObject? _sky;

    protected override void OnEnabled()
    {
        _picture = new RenderTexture(PictureSize, PictureSize);
        Object.Get<Image>()!.Sprite = new Sprite { Name = "clouds", Texture = _picture, Uv = new Rect(0, 0, 1, 1), Size = new Vector2(PictureSize) };
        _sky = SceneObject.Copy(_skyTemplate);
        _sky.Get<Camera>()!.Target = _picture;
    }

    protected override void OnDisabled()
    {
        if (_sky.Exists())
            _sky.Destroy();
        _picture.Destroy();
    }
}
