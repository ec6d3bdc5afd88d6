/*
 * Shows and animates the stars, pulses the gift and plays the unlocking, on the island that
 * Initialize has found. The methods only start tweens and delays, which run on after they return.
 * New stars reach the chart's counter through MapWindow.AddStars, either as they light up or when
 * they arrive at the pet.
 */
using System.Numerics;

namespace VazuZududuv;

// What moves on an island's slot: its stars, its gift and its lock.
public sealed partial class MapDialogSlot
{
    /// <summary>
    /// In seconds: the star at index 2 starts after 1 second.
    /// </summary>
    const float StarInterval = 0.5f;

    [Field] float _completeScale = 1.2f;
    [Field] float _completeAnimationDuration = 0.33f;

    void PulseGift(bool isOn)
    {
        var gift = _giftButton.Object;
        // Refresh comes here repeatedly. Without the stop, endless pulses would pile up, and
        // without the reset below the gift would keep the size at which it was stopped.
        Tween.StopAll(gift);
        gift.LocalScale = Vector3.One;
        if (isOn)
            gift.ScaleTo(_completeScale, _completeAnimationDuration).Ease(EaseKind.QuadInOut).Loops(-1, LoopMode.BackAndForth);
    }

    /// <summary>Each child of the row is a star's place, and its first child the star.</summary>
    public void UpdateStars()
    {
        // Stars stay hidden until the island is collected, even if some are already counted.
        starsTransform.Active = _island.Meta!.Stars > 0 && IslandEntity.Has<IsCollected>();
        for (var i = 0; i < starsTransform.ChildCount; i++)
            starsTransform.GetChild(i).GetChild(0).Active = i < _island.Meta.Stars;
    }

    /// <summary>The stars come one by one, and each new one is counted for the pet.</summary>
    /// <param name="dropStars">It flies there.</param>
    public void AnimateStars(int oldStarsCount, bool dropStars)
    {
        for (var i = 0; i < starsTransform.ChildCount; i++)
        {
            // With 1 old star and 3 now, index 0 lights up again without being counted, while 1
            // and 2 are counted.
            var (star, isNew) = (starsTransform.GetChild(i), i >= oldStarsCount);
            if (i < _island.Meta!.Stars)
            {
                star.LocalScale = Vector3.Zero;
                // Kept in the chart's disposables, so closing the chart cancels the stars still
                // waiting.
                _mapWindow.CompositeDisposable.Add(Delay.After(i * StarInterval, () => Light(star, isNew, dropStars), owner: star));
            }
            else if (star.Get<Image>() is { } place)
            {
                place.Color = Color.White.WithAlpha(0);
                place.FadeTo(1, StarInterval).Delay(i * StarInterval).Ease(EaseKind.SineInOut);
            }
        }
    }

    void Light(SceneObject star, bool isNew, bool dropStars)
    {
        star.ScaleTo(1, 1).Ease(Engine.Ease.Elastic(3, 0.8f));
        if (isNew && dropStars)
            Game.Gui!.DropProfit.Drop(Game.Settings.Resources.IslandStar, 1, new DropProfit.DropAnimationParameters(
                ShowCount: false, UpdateResourceView: false, OneDrop: true, _mapWindow.PetTransform, star.Position, OnStarArrived, AdditionalScale: 1));
        else if (isNew)
            _mapWindow.AddStars(1);
    }

    void OnStarArrived()
    {
        // The star may land after the chart has closed or been destroyed, so existence is tested
        // before IsOpen.
        if (!_mapWindow.Exists() || !_mapWindow.IsOpen)
            return;
        _mapWindow.PetTransform.ScaleTo(0.9f, 0.1f).Ease(EaseKind.SineOut);
        _mapWindow.PetTransform.ScaleTo(1, 0.5f).Delay(0.1f).Ease(Engine.Ease.Elastic(1.5f, 0.5f));
        _mapWindow.AddStars(1);
    }

    /// <summary>The island takes a breath, the lock bursts, and a light runs over the picture.</summary>
    public void UnlockAnimation()
    {
        // The shrinking starts at 0.2 and takes 0.75 seconds, so the burst falls on its end.
        const float burst = 0.95f;
        var picture = _islandImage.Object;
        picture.ScaleTo(0.85f, 0.75f).Delay(0.2f).Ease(EaseKind.SineOut);
        picture.ScaleTo(1, 1).Delay(burst).Ease(Engine.Ease.Elastic(2, 0.5f));

        // MapWindow refreshes the slots before this call, which hides the lock of an active
        // island. It is switched on again here to be seen bursting.
        _lockImage.Object.Active = Design.ResourcesToUnlock.Count > 0;
        _lockImage.FadeTo(0, 0.5f).Delay(burst);
        _lockImage.Object.ScaleTo(1.25f, 1).Delay(burst);

        // A material of its own, so that moving the glare doesn't touch the shared one. It has to
        // come after Refresh, which sets the picture's material.
        var glare = _islandImage.Material = new Material(Game.Settings.Materials.ImageGlare!);
        Tween.Start(this, 1, share => glare.Set("_GlarePos", share)).Delay(burst);
        Delay.After(0.9, static () => Game.Settings.Sounds.Game.FinishBuilding.Play(fadeIn: true), this);
    }
}
