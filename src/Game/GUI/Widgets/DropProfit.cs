using System.Numerics;

namespace VazuZududuv;

// Not built yet.
/// <summary>Brings rewards that the player has already got to their counters. They arrive at once; nothing flies yet.</summary>
public class DropProfit : Behaviour
{
    public void Drop(Vector3 startPosition, ResourceMeta resource, bool doubled = false) => Drop(startPosition, resource.Guid, resource.Count);

    public void Drop(Vector3 startPosition, Guid resource, int count) =>
        Resource.Add(resource, count, "", IncomeSource.Reward, UpdateMode.View);
}
