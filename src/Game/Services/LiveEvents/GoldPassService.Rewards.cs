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
        if (!Home.Match(out GoldPass pass))
            return;
        var old = Resource.GetValue(Currency);
        pass.HasNewRewards |= pass.UpdateRewards(old, old + count);
        Home.Set(pass);
        Resource.Add(Currency, count, reason, source, UpdateMode.Model);
        Game.Gui!.DropProfit.Fly(flyStart, Currency, count);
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
