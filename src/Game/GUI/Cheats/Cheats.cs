namespace VazuZududuv;

/// <summary>What the <see cref="CheatPanel"/> does to the player's game. Nothing of it counts as income.</summary>
static class Cheats
{
    /// <summary>More would overflow the sums that are made of it.</summary>
    const int Most = 9_999_999;

    public static void Give(Guid resource, int count) => Resource.Add(resource, Math.Min(count, Most - Resource.GetValue(resource)), "", IncomeSource.Cheat);

    public static void SetAmount(Guid resource, int count)
    {
        Resource.GetEntity(resource, init: true);
        Resource.SetValue(resource, Math.Min(count, Most));
    }

    /// <summary>Every good that the storage keeps, whatever room there is.</summary>
    public static void ChangeGoods(Func<int, int> change)
    {
        foreach (var (_, good) in Game.BalanceManager.ResourcesBalance)
            if (good.OccupyStorage)
                SetAmount(good.AssetGuid, change(Resource.GetValue(good.AssetGuid)));
    }

    /// <summary>Going down takes back nothing that the higher levels have brought.</summary>
    public static void SetLevel(int level, bool celebrate)
    {
        level = Math.Clamp(level, 1, Game.BalanceManager.Profile.GetMaxLevel());
        var before = Game.PlayerProfile.GetPlayerLevel();
        if (level == before)
            return;
        Game.HomeWorld.Singleton.Set(new PlayerLevel(level));
        SetAmount(Game.Settings.Resources.Experience, 0);

        // The counter reads the level when its amount is set, also to the same.
        Resource.GetEntity(Game.Settings.Resources.Experience).Set(new ResourceView(0));
        Game.HomeWorld.OnLevelUp(showLevelUpDialog: celebrate && level > before);
        Game.Olimp.Initialize();
    }

    /// <summary>Moves the clock that timers run on. What the server times stays as it is.</summary>
    public static void SetGameTime(DateTime time)
    {
        var clocks = Game.GameTime;
        Game.GameTime = new GameTime(clocks.ServerSideTime, time, time, Time.TickCount) { ClockLead = clocks.ClockLead };
    }

    public static void SwitchAbGroup()
    {
        var group = Game.GetAbGroup() == AbGroupType.A ? AbGroupType.B : AbGroupType.A;
        Game.AssignAbGroup(new AbGroup(group));
        Game.BalanceManager.Profile.SetABGroup(group);
        Game.Reload(superForce: true);
    }

    public static void RemoveFog()
    {
        Game.CurrentWorld.Group<Fog, Without<Destroy>>().ForeachDeprecated(Game.FieldView!.RemoveFog);
        Game.CurrentWorld.UpdateObjectsVisibility();
    }

    /// <summary>Only the pictures change: what lies under the clouds stays out of reach.</summary>
    public static void LookThroughFog(bool isClear)
    {
        foreach (var (entity, view) in Game.CurrentWorld.Group().Enumerate<PrefabView>())
            if (view.Exists())
                view.SetActive(!isClear || !entity.Has<Fog>());
        if (!isClear)
            Game.CurrentWorld.UpdateObjectsVisibility();
    }
}
