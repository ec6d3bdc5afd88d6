using System.Numerics;

namespace VazuZududuv;

// What the player takes from a season. Each is paid only when it is due, marked in the same step, and flies from where he tapped.
public partial class GoldPassService
{
    const string Reason = "season_pass";

    /// <param name="index">Of the step. A final reward is reported as the step after the last.</param>
    /// <param name="x">2 after a film. A keepsake comes once all the same.</param>
    public static void TakeReward(GoldPass.RewardType type, int index, int x, Vector3 flyStart)
    {
        var points = Resource.GetValue(Currency);
        if (!Home.Match(out GoldPass pass) || !pass.CanTake(type, index, points))
            return;
        ref var reward = ref pass.GetReward(type, index);
        foreach (var (id, item) in reward.Items)
            if (Game.BalanceManager.ResourcesBalance.GetDescription(id) is { } resource)
            {
                if (resource.Category == ResourceCategory.Temp)
                    GoldPass.AddTo(pass.RemoveItems ??= [], id, item.Guid, item.Count * x);
                Pay(item.Guid, item.Count * x, $"{Reason}_{index + 1}", flyStart);
            }
            else if (Game.Settings.TryGet(id, out Entity decor) && decor.Has<DecorBalance>())
                Field.CreateAndDropObjectToStore(decor, flyStart);
        reward.IsReceived = true;
        reward.Event("season_pass_step_get", type switch
        {
            GoldPass.RewardType.Paid => "gold",
            GoldPass.RewardType.Free => "free",
            GoldPass.RewardType.PaidFinal => "final",
            _ => "free final",
        }, type < GoldPass.RewardType.PaidFinal ? index + 1 : 0);
        pass.HasNewRewards &= pass.UpdateRewards(points);
        Home.Set(pass);
        Game.FieldView?.Gui?.UpdateBombButton();
        Game.Save();
    }

    /// <summary>What is reached and not taken when the season ends. Goods that are only lent for the season go with it.</summary>
    static void HandOverRewardsLeft(GoldPass pass)
    {
        var (points, left) = (Resource.GetValue(Currency), new ObjectsSet());
        foreach (var type in Enum.GetValues<GoldPass.RewardType>())
            for (var i = 0; i < (type < GoldPass.RewardType.PaidFinal ? pass.Points.Count : 1); i++)
                if (pass.CanTake(type, i, points) && pass.GetReward(type, i).Items is { } items)
                    left.AddAll(new ObjectsSet(items));
        foreach (var id in left.Keys.Where(static id => Game.BalanceManager.ResourcesBalance.GetDescription(id)?.Category == ResourceCategory.Temp).ToList())
            left.Remove(id);
        EventPrize.PayLeftovers(left, $"{Reason}_left", Strings.Get("gui/goldpass/left"));
    }

    /// <summary>Tasks that are done bring their points before they go. After a start only their saved progress says which those are.</summary>
    static void CollectFinishedQuests<TFilter>() where TFilter : IFilter
    {
        var points = Game.HomeWorld.Group<TFilter, Without<IsCompleted>>().Enumerate<GoldPassQuest>()
            .Where(static found => new Multi<Goal>(found.Entity).ToArray().Any(goal => goal.CurrentValue >= found.Component1.GoalCount))
            .Sum(static found => found.Component1.Reward!.Count);
        AddPoints(points, Reason, IncomeSource.Reward, UpdateMode.All);
    }

    public static void CollectQuest(Entity entity, Vector3 flyStart)
    {
        if (!entity.Match(out GoldPassQuest quest) || !IsCollectable(entity) || !Home.Has<GoldPass>())
            return;
        entity.Set(new IsCompleted());
        AddPoints(quest.Reward!.Count, Reason, IncomeSource.Reward, flyStart);
        Game.Save();
    }

    public static void AddPoints(int count, string reason, IncomeSource source, Vector3 flyStart)
    {
        if (AddPoints(count, reason, source, UpdateMode.Model))
            Game.Gui!.DropProfit.Fly(flyStart, Currency, count);
    }

    static bool AddPoints(int count, string reason, IncomeSource source, UpdateMode mode)
    {
        if (!Home.Match(out GoldPass pass))
            return false;
        var old = Resource.GetValue(Currency);
        pass.HasNewRewards |= pass.UpdateRewards(old, old + count);
        Home.Set(pass);
        Resource.Add(Currency, count, reason, source, mode);
        return true;
    }

    /// <summary>Once, however many days have passed.</summary>
    public static void TakeEnergy(Vector3 flyStart)
    {
        var now = Game.GetServerTime();
        if (!Home.Match(out GoldPass pass) || !pass.IsEnergyDue(now))
            return;
        pass.EnergyTime = NextDay(pass.EnergyTime, now);
        Home.Set(pass);
        Pay(Game.Settings.Resources.Energy, Design.EnergyAdd, Reason, flyStart);
        Game.Save();
    }

    static void Pay(Guid resource, int count, string reason, Vector3 flyStart)
    {
        Resource.Add(resource, count, reason, IncomeSource.Reward, UpdateMode.Model);
        Game.Gui!.DropProfit.Drop(flyStart, resource, count);
    }
}
