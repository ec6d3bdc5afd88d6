using System.Numerics;

namespace VazuZududuv;

/// <summary>A piece's place in the picture: covered while it is missing, outlined once it is there.</summary>
public class PuzzlePiece : Behaviour, IGuiBehaviour
{
    public const float BrownPieceTransparency = 0.75f;
    const float LandingScale = 1.15f;
    const float LandingSeconds = 0.4f;

    [Field] Image greyImage = null!;
    [Field] Image brownImage = null!;
    [Field] SparkBurst particleFX = null!;

    Tween? _addPuzzlePieceSequence;

    public void SetShape(Sprite cover, Sprite outline) => (greyImage.Sprite, brownImage.Sprite) = (cover, outline);

    public void Cover() => Show(cover: 1, outline: 0);

    public void HideGreyImmediately() => Show(cover: 0, BrownPieceTransparency);

    public void HideAll() => Show(cover: 0, outline: 0);

    void Show(float cover, float outline)
    {
        SetAlpha(greyImage, cover);
        SetAlpha(brownImage, outline);
    }

    public static void SetAlpha(Image image, float alpha) => image.Color = image.Color.WithAlpha(alpha);

    public void ShowAddPuzzlePieceFX(float delay) =>
        _addPuzzlePieceSequence = TweenSequence.Start(this)
            .Pause(delay)
            .Call(Land)
            .Append(Tween.Start(this, LandingSeconds, Settle))
            .Call(PlayParticlesFX);

    void Land()
    {
        Game.Settings.Sounds.Game.PuzzlePieceCollect.PlayOneShot(fadeIn: false);
        Object.MoveToFront();
        Settle(0);
    }

    void Settle(float share)
    {
        Show(cover: 0, outline: float.Lerp(1, BrownPieceTransparency, share));
        brownImage.Object.LocalScale = new Vector3(float.Lerp(LandingScale, 1, share));
    }

    public void PlayParticlesFX()
    {
        var sparks = Pool.GetInstance(particleFX, Object);
        sparks.Play();
        Delay.AfterRealTime(sparks.Duration, () => Pool.RecycleInstance(sparks), this);
    }

    /// <summary>A piece that is still on its way is simply there, without its sound and its sparks.</summary>
    protected override void OnDisabled()
    {
        if (_addPuzzlePieceSequence is not { IsRunning: true })
            return;
        _addPuzzlePieceSequence.Stop();
        Settle(1);
    }
}
