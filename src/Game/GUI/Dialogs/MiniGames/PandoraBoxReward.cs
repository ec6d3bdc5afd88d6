/*
 * Plays the unpacking of a chest whose reward is already settled. Open stores the box, the reward
 * and the chest's picture and queues the window; OnOpen then starts the rattling. Reveal shows the
 * contents, reached either by a tap or by the end of the tween. OnClosing brings back the field's
 * interface and passes the resource to DropProfit, starting from where its picture stood.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Unpacks the chosen chest. What is in it belongs to the player before this opens.</summary>
public class PandoraBoxReward : WindowBehaviour
{
    const float UnpackingSeconds = 3.4f;
    const int Rattles = 4;

    [Field] Button _unpackButton = null!;
    [Field] Image _chest = null!;
    [Field] SceneObject _contents = null!;
    [Field] SceneObject _confetti = null!;
    [Field] ResourceCountGui _resourceGui = null!;
    [Field] RewardRaysAnimation _rays = null!;
    [Field] Label _note = null!;
    [Field] Button _continueButton = null!;
    [Field] SoundSettings _rattleSound;
    [Field] SoundSettings _openSound;

    Entity _buildingEntity;
    ResourceMeta _resource = null!;
    int _chestIndex;

    protected override void OnCreated()
    {
        _unpackButton.Init(Reveal, addDefaultSound: false);
        _continueButton.Init(OnContinueClick, addDefaultSound: true);
    }

    /// <param name="chest">The one that the reward was drawn from; each has a note of its own.</param>
    /// <param name="look">Of the one that the player chose.</param>
    public void Open(Entity box, ResourceMeta resource, int chest, Sprite? look)
    {
        (_buildingEntity, _resource, _chestIndex, _chest.Sprite) = (box, resource, chest, look);
        _resourceGui.Initialize(resource, needX: false);
        _confetti.Active = false;
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        Game.FieldView!.Gui!.Hide(includeResource: true);
        Tween.Start(_chest, UnpackingSeconds, Rattle).Ease(EaseKind.Linear).WhenDone(Reveal);
        _rattleSound.Play();
        // The first sound is played just above, so the loop adds the other three, at 0.85, 1.7 and
        // 2.55 seconds, where the beats of Rattle begin.
        for (var i = 1; i < Rattles; i++)
            Own(Delay.After(i * UnpackingSeconds / Rattles, _rattleSound.Play, _chest));
    }

    /// <summary>Something inside wants out, each time a little more.</summary>
    void Rattle(float progress)
    {
        // The beat runs from 0 to 1 four times. At progress 0.3 it is 0.2 and the strength 0.7 *
        // 0.7 = 0.49; from two thirds of a beat on, the strength is 0 and the chest hangs still
        // until the next.
        var beat = progress * Rattles % 1;
        var strength = (0.4f + progress) * Math.Max(1 - beat * 1.5f, 0);
        _chest.Object.LocalAngle = 11 * strength * MathF.Sin(beat * 4 * MathF.Tau);
        _chest.Object.LocalScale = new Vector3(1 + 0.18f * progress + 0.08f * strength * MathF.Sin(beat * MathF.Tau));
    }

    /// <summary>A tap tears the paper off without waiting.</summary>
    void Reveal()
    {
        // The tap and the end of the tween both lead here. Whichever comes first activates the
        // contents, and that turns the other away.
        if (!IsOpen || _contents.Active)
            return;
        _unpackButton.Object.Active = false;
        _unpackButton.Object.Destroy();
        _contents.Active = _confetti.Active = _continueButton.Object.Active = true;
        _note.Text = Strings.Get($"gui/parcels/note_{_chestIndex}");
        _rays.Show(0);
        _openSound.Play();
        Motion.Pop([_resourceGui]);
    }

    public void OnContinueClick()
    {
        Close();
        if (_buildingEntity.Match(out PandoraBoxGame game) && !game.IsAvailableFreeGame)
            SelectSystem.SelectEntity(_buildingEntity);
    }

    protected override void OnClosing()
    {
        Game.FieldView!.Gui!.Show();
        Game.Gui!.DropProfit.Drop(_resourceGui.GetImagePosition(), _resource);
    }
}
