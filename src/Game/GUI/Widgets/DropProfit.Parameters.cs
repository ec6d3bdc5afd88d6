using System.Numerics;

namespace VazuZududuv;

/// <summary>From back to front.</summary>
public enum DropLayer { Experience, Energy, Ordinary, Rare }

// How the icons of one reward look and where they go.
public partial class DropProfit
{
    /// <param name="UpdateResourceView">The counter climbs when an icon lands.</param>
    /// <param name="OneDrop">One icon carries the whole amount.</param>
    /// <param name="TargetTransform">None: the resource's own counter.</param>
    /// <param name="OnTargetReached">Called for each icon that lands.</param>
    public record struct DropAnimationParameters(
        bool ShowCount, bool UpdateResourceView, bool OneDrop, SceneObject? TargetTransform, Vector3 StartPosition, Action? OnTargetReached, float AdditionalScale)
    {
        /// <summary>Twice as many icons, twice as fast, to both sides.</summary>
        public bool DoubleDrop { get; set; }
    }

    /// <summary>What one icon carries, and where to.</summary>
    /// <param name="Resource">Empty for a building.</param>
    public readonly record struct FlyingItem(Guid Resource, SceneObject? Target, int Count, Vector2 StartPoint, bool UpdateView, bool ShowCount)
    {
        public FlyingItem(Guid resource, int count, DropAnimationParameters parameters)
            : this(resource, parameters.TargetTransform, count, parameters.StartPosition.XY(), parameters.UpdateResourceView, parameters.ShowCount) { }

        /// <summary>The middle of the target, wherever its pivot is; null when it is gone.</summary>
        public Vector2? EndPoint => Target.Exists() ? Target.Gui?.WorldRect.Center ?? Target.Position.XY() : null;
    }

    static DropAnimationParameters GetDefaultAnimationParameters(Vector3 start, SceneObject? endTransform = null) =>
        new(ShowCount: false, UpdateResourceView: true, OneDrop: false, endTransform, start, null, 1);

    static DropAnimationParameters GetPiggyAnimationParameters(Vector3 start) => Parcel(start, Hud?.OffersPanel.GetPiggyIconTransform(), RefreshPiggyBank);

    static DropAnimationParameters GetPetAnimationParameters(Vector3 start, PetView view) => Parcel(start, view.GuiPosition, RefreshPets);

    static DropAnimationParameters GetGoldPassAnimationParameters(Vector3 start) => Parcel(start, Hud?.GoldPassButton.Object, RefreshPiggyBank);

    /// <summary>One icon with its amount written on it, for someone who keeps a count of their own.</summary>
    static DropAnimationParameters Parcel(Vector3 start, SceneObject? target, Action onTargetReached) =>
        new(ShowCount: true, UpdateResourceView: false, OneDrop: true, target, start, onTargetReached, 1);

    static void RefreshPiggyBank() => Hud?.OffersPanel.UpdatePiggyBankValues();

    static void RefreshPets() => Game.CurrentWorld.Group().ForeachDeprecated<PetView>(static view =>
    {
        if (view.PetEntity.Match(out Pet pet) && pet.State != 0)
            view.Refresh();
    });
}
