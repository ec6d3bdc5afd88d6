using System.Numerics;

namespace VazuZududuv;

// Not built yet.
/// <summary>Brings rewards that the player has already got to their counters. They arrive at once; nothing flies yet.</summary>
public class DropProfit : Behaviour
{
    public record struct DropAnimationParameters(
        bool ShowCount, bool UpdateResourceView, bool OneDrop, SceneObject? TargetTransform, Vector3 StartPosition, Action? OnTargetReached, float AdditionalScale)
    {
        public bool DoubleDrop { get; set; }
    }

    public void Drop(Vector3 startPosition, ResourceMeta resource, bool doubleDrop = false) => Drop(startPosition, resource.Guid, resource.Count);

    public void Drop(Vector3 startPosition, Guid resource, int count) => Resource.Add(resource, count, "", IncomeSource.Exchange, UpdateMode.View);

    public void Drop(Guid resource, int count, DropAnimationParameters parameters) => Drop(parameters.StartPosition, resource, parameters.UpdateResourceView ? count : 0);

    public void DropPiggyBank(Vector3 startPosition, Guid resource, int count) { }

    public void DropPet(Vector3 startPosition, PetView view, Guid resource, int count) { }

    public void DropGoldPass(Vector3 startPosition, Guid resource, int count) { }

    public void Fly(Vector3 startPosition, ResourceMeta resource, SceneObject? endTransform = null) => Drop(startPosition, resource);

    public void Fly(Vector3 startPosition, Guid resource, int count) => Drop(startPosition, resource, count);

    public void DropItemsSet(Vector3 startPosition, ItemsSet resources, bool isDoubleDrop = false)
    {
        foreach (var (_, amount) in resources)
            Drop(startPosition, amount, isDoubleDrop);
    }

    public void DropBuilding(Vector3 startPosition, Sprite? buildingSprite) { }

    public void DestroyAllElements() { }
}
