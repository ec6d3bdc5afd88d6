namespace VazuZududuv;

/// <summary>Shows the frames of an animation on the picture that it sits beside.</summary>
public sealed class SpriteAnimator : Behaviour
{
    const int Endless = -1;

    /// <summary>Animations may begin so many seconds apart, so that a herd doesn't move in step.</summary>
    const float Spread = 100;

    [Field] SpriteAnimation? _spriteAnimation;
    [Field] bool _flipX;
    [Field] bool _flipY;
    [Field] SpriteAnimator? _syncWith;
    [Field] bool _playOnAwake;
    [Field] bool _useOffset;

    float _offset;
    int _loopCount = Endless;
    int _firstLoop;
    Action? _onComplete;

    // The frames go either to a picture on the field or to an image of the interface.
    SpriteRenderer? _picture;
    TexturePackerImage? _image;

    /// <summary>The picture of an animator in the world.</summary>
    public SpriteRenderer Renderer => _picture ?? throw new InvalidOperationException("The animator has no picture in the world.");

    public SpriteAnimation? Animation => _spriteAnimation;

    public bool IsPlaying { get; set; }

    /// <summary>How many lengths of the animation have passed since its start.</summary>
    public float NormalizedPosition => _spriteAnimation is { FramesCount: > 0 } clip ? (Time.Now + _offset) / clip.Length : 0;

    protected override void OnCreated()
    {
        _image = Object.Get<TexturePackerImage>();
        _picture = _image == null ? Object.GetOrAdd<SpriteRenderer>() : null;
        _offset = Dice.Float(0, Spread);
        IsPlaying = _playOnAwake && _spriteAnimation != null;
    }

    /// <summary>An adapter for its picture that may be kept; null before the animator was created.</summary>
    public PrefabView.Renderer? CreateRenderer() =>
        ((Renderer?)_image ?? _picture) switch
        {
            null => null,
            var packed when packed is TexturePackerRenderer or TexturePackerImage => new PrefabView.TexturePackerRenderer { Renderer = packed },
            var plain => new PrefabView.SpriteRenderer { Renderer = plain },
        };

    /// <param name="loopCount">-1 plays without end.</param>
    /// <param name="onComplete">Called once after the last loop, whose last frame stays.</param>
    /// <param name="resetOffset">Begin with the first frame.</param>
    public void PlayAnimation(SpriteAnimation? animation, bool flipX, bool flipY, int loopCount, Action? onComplete, bool resetOffset)
    {
        if (resetOffset)
            _offset = -Time.Now;
        (_onComplete, _loopCount, IsPlaying) = (onComplete, loopCount, true);
        _spriteAnimation = animation;
        _firstLoop = (int)NormalizedPosition;
        SetAnimation(animation, flipX, flipY);
    }

    public void SetAnimation(SpriteAnimation? animation, bool flipX, bool flipY)
    {
        (_spriteAnimation, _flipX, _flipY) = (animation, flipX, flipY);
        if (_useOffset && animation != null)
            Object.LocalPosition = new System.Numerics.Vector3(animation.Offset, Object.LocalPosition.Z);
        OnFrame();
    }

    /// <summary>The frame stays.</summary>
    public void StopAnimation() => IsPlaying = false;

    public void ClearAnimation()
    {
        StopAnimation();
        _spriteAnimation = null;
    }

    /// <summary>Shows the first frame, whether it plays or not.</summary>
    public void ResetAnimation()
    {
        if (_spriteAnimation != null)
            Show(_spriteAnimation, 0);
    }

    void Show(SpriteAnimation clip, int frame)
    {
        if (_image != null)
        {
            if (clip.GetFrame(frame) is { } shown)
                _image.SetSprite(shown.Atlas, shown.Sprite);
        }
        else if (Renderer is not TexturePackerRenderer packed)
            Renderer.Sprite = clip.GetSprite(frame);
        else if (clip.GetFrame(frame) is { } item)
            packed.SetSprite(item.Atlas, item.Sprite);
    }

    protected override void OnFrame()
    {
        if (_syncWith.Exists())
            _offset = _syncWith._offset;
        if (!IsPlaying || _loopCount == 0 || _spriteAnimation is not { FramesCount: > 0 } clip)
            return;

        // Loops are counted by the clock: a clip of one frame ends, too, and so does one that a long frame jumped over.
        var position = NormalizedPosition;
        if (_loopCount > 0 && (int)position - _firstLoop >= _loopCount)
        {
            _loopCount = 0;
            _onComplete?.Invoke();
            return;
        }
        Show(clip, (int)(position * clip.FramesCount) % clip.FramesCount);
        if (_image != null)
            (_image.FlipX, _image.FlipY) = (_flipX, _flipY);
        else
            (Renderer.FlipX, Renderer.FlipY) = (_flipX, _flipY);
    }
}
