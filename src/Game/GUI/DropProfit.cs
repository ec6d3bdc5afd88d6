using System.Numerics;
using Engine;

namespace VazuZududuv;

/// <summary>Brings rewards to their counters. They arrive at once; nothing flies yet.</summary>
public class DropProfit : Behaviour
{
    public void Drop(Vector3 startPosition, ResourceMeta resource, bool doubled = false) => Drop(startPosition, resource.Guid, resource.Count);

    public void Drop(Vector3 startPosition, Guid resource, int count) { }

    public void Fly(Vector3 startPosition, ResourceMeta resource) => Drop(startPosition, resource);

    public void DropBuilding(Vector3 startPosition, Sprite buildingSprite) { }
}
