using System.Numerics;

namespace VazuZududuv;

/// <summary>One line of what a level took. It slides in and gets its tick.</summary>
public class RequirementsForLevelUpDialogItem : Behaviour, IGuiBehaviour
{
    const float Seconds = 0.15f;

    /// <summary>The line itself. Its owner stands still in the list.</summary>
    [Field] CanvasGroup canvasGroup = null!;
    [Field] EntityImage entityImage = null!;
    [Field] Label numberText = null!;
    [Field] Label descriptionText = null!;
    [Field] Image doneImage = null!;
    [Field] SoundInstanceSettings _sound;

    public void Initialize(int index, OlimpProgressionItemInfo info)
    {
        Initialize(index, Strings.Name(info.Entity));
        entityImage.Init(info.Entity);
    }

    public void Initialize(int index, string description)
    {
        ResetItem();
        (numberText.Text, descriptionText.Text) = ($"{index}.", description);
    }

    /// <summary>Unseen, and ready for its entrance.</summary>
    public void ResetItem()
    {
        canvasGroup.Alpha = 0;
        canvasGroup.Object.Gui!.AnchoredPosition = new Vector2(0, -50);
        Utils.SetAlpha(doneImage, 0);
        doneImage.Object.LocalScale = new Vector3(1.5f, 1.5f, 1);
    }

    /// <summary>Plays after all that the sequence holds so far.</summary>
    public void PlayAnimation(TweenSequence sequence) => sequence
        .Append(canvasGroup.FadeTo(1, Seconds)).Join(canvasGroup.Object.MoveAnchoredTo(Vector2.Zero, Seconds))
        .Pause(0.1f)
        .Call(() => _sound.Play(fadeIn: false))
        .Append(doneImage.FadeTo(1, Seconds)).Join(doneImage.Object.ScaleTo(1, 0.4f).Ease(Engine.Ease.Elastic(3, 0.8f)));
}
