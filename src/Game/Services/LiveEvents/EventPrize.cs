using System.Numerics;

namespace VazuZududuv;

/// <summary>What an event's chests and the passes give: resources and decorations, by their ids. An id that nothing has is passed over.</summary>
public static class EventPrize
{
    /// <summary>The settings entity of the decoration in an island's last chest; the null entity when this run has none.</summary>
    public static Entity FindKeepsake(Entity island) =>
        island.Match(out IslandBalance balance, out EventIteration run) && balance.Description.CompetitiveDecorReward.ElementAtOrDefault(run.Iteration) is { } id
            ? FindKind(id)
            : Entity.Null;

    /// <summary>The counters wait for <see cref="Fly"/>.</summary>
    public static void Pay(ObjectsSet prize, string reason)
    {
        foreach (var (id, count) in prize)
            if (IsResource(id))
                Resource.Add(ResourcesSettings.CreateResourceMeta(id, count), reason, IncomeSource.Reward, UpdateMode.Model);
            else if (FindKind(id) is { IsNull: false } kind)
                for (var i = 0; i < count; i++)
                    Field.CreateAndDropObjectToStore(kind);
    }

    /// <summary>Pays what had not been taken when its time was up. The window only shows it, and says why it comes.</summary>
    public static void PayLeftovers(ObjectsSet prize, string reason, string why)
    {
        if (prize.Count == 0)
            return;
        Pay(prize, reason);
        var shown = new Dictionary<Guid, int>();
        foreach (var (id, count) in prize)
            if (FindKind(id).Match(out Settings kind))
                shown[kind.Value] = count;
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(shown, null, why, reason, IncomeSource.Reward, addReward: false, WindowPriority.Low);
    }

    /// <param name="hops">The icons hop out before they fly.</param>
    public static void Fly(ObjectsSet prize, Vector3 start, bool hops)
    {
        var drops = Game.Gui!.DropProfit;
        foreach (var (id, count) in prize)
            if (!IsResource(id))
            {
                if (FindKind(id).Match(out GuiImageLazyLoad icon))
                    drops.DropBuilding(start, icon.Sprite);
            }
            else if (hops)
                drops.Drop(start, ResourcesSettings.CreateResourceMeta(id, count));
            else
                drops.Fly(start, ResourcesSettings.CreateResourceMeta(id, count));
    }

    public static bool IsResource(string id) => Game.BalanceManager.ResourcesBalance.GetDescription(id) != null;

    static Entity FindKind(string id) => Game.Settings.TryGet(id.ToLowerInvariant(), out Entity kind) ? kind : Entity.Null;
}
