namespace VazuZududuv;

public partial class World
{
    const float _calendarDelay = 4;
    const int FirstLevelWithOffers = 5;

    /// <summary>Tells everything that depends on the player's level, and grants what every level brings: full energy, and no more waiting.</summary>
    public void OnLevelUp(bool showLevelUpDialog)
    {
        var level = Game.PlayerProfile.GetPlayerLevel();
        AttributionManager.SendLevelAchievedEvent(level);
        Analytics.LevelUp(level);
        Game.IslandsController.CheckStartCondition();
        Game.IslandsController.SendIslandUnlockAnalyticsEvent();
        Game.MerchantSystem.OnLevelUp();
        Game.FieldView?.Gui?.OnLevelUp();
        Game.GoldPass.OnLevelUp();
        Game.PuzzleEvent.OnLevelUp();
        CreateEntity().Add(new CheckAnimals());
        if (level >= FirstLevelWithOffers)
            CreateEntity().Add(new CheckOffers());

        if (showLevelUpDialog)
        {
            LevelRewards.Owe(level);
            LevelUpDialog.Schedule();
        }
        else
        {
            Resource.UpdateAllResourceView();
            CheckQuestsSoon();
        }
        Game.CallAfterSecondsOld(_calendarDelay, Game.CalendarSystem.CheckGiftAvailable);

        RefillEnergy();
        if (!Game.Server.Clans.IsInitialized && level >= Game.BalanceManager.Settings.ClanStartLevel)
            Game.Server.Clans.Init();
        if (Singleton.Match(out Library library))
            Singleton.Set(library with { HasNewItems = LibraryDialog.HasNewItems(library.OpenItems) });
        CompleteProductionTimers();
        AvatarDialog.RefreshAvatarNew();
        Game.Save();
    }

    /// <summary>The quests of a new level begin a second later, unless the player has left the island by then.</summary>
    public static void CheckQuestsSoon() => Game.CurrentWorld.CallAfter(1, Game.Quests.CheckQuestsToStart);

    void RefillEnergy()
    {
        var energy = Game.Settings.Resources.Energy;
        if (UniqueObjects.TryGet(energy, out var entity, out Resource amount) && entity.Match(out Maximum maximum))
            Resource.Add(energy, maximum.Value - amount.Value, "level_up", IncomeSource.Reward);
    }

    /// <summary>Every order at home is done, every crop ripe and every animal ready.</summary>
    public static void CompleteProductionTimers()
    {
        var home = Game.HomeWorld;
        home.Group<Multi<ProductionSession>>().ForeachDeprecated(static entity =>
        {
            var id = entity.Match(out ID found) ? found.Value : null;
            var remaining = id != null && !entity.Has<Upgrading>() && entity.Match(out Timer timer) ? (int)timer.Remain.TotalSeconds : 0;
            var sessions = new Multi<ProductionSession>(entity);
            for (var i = 0; i < sessions.Count; i++)
            {
                var session = sessions[i];
                session.Haste(id ?? "", remaining, hardSpentAmount: 0);
                sessions[i] = session;
            }
            EndWork(entity);
        });
        home.Group<GardenFieldSession, Timer>().ForeachDeprecated(EndWork);
        home.Group<AnimalBalance, Timer>().ForeachDeprecated(EndWork);
    }

    /// <summary>During an upgrade the countdown is the upgrade's, and goes on. What ends is the one that it has put aside.</summary>
    static void EndWork(Entity entity)
    {
        if (entity.Has<Upgrading>())
            entity.Set(new Upgrading());
        else
            entity.Remove<Timer>();
    }

    /// <summary>A hand that has long been still may just have come to lie on the quest, which stays open under it.</summary>
    static bool IsQuestBeingRead => Game.CurrentWorld.Group<QuestTooltip>().HasEntities() && !PlayerRest.Lasts(QuestTooltip._defaultActiveDuration);

    /// <summary>Opens the celebrations that are due. They take nothing from the player's hand, and no quest from under his eyes.</summary>
    static void PlayerLevelSystem()
    {
        if (LevelUpDialog.ShowLevelUp < 0)
            return;
        LevelUpDialog.ShowLevelUp -= Time.Delta;
        if (LevelUpDialog.ShowLevelUp >= 0)
            return;
        if (Game.Gui is not { } gui || Game.Tutorial?.IsTutorialActive() == true || IsQuestBeingRead || !PlayerRest.HasPause())
        {
            LevelUpDialog.ShowLevelUp = 0;
            return;
        }
        var made = gui.DialogsContainer.GetAllInChildren<LevelUpDialog>();
        foreach (var level in LevelRewards.Owed)
            if (!made.Exists(dialog => dialog.Level == level))
                Pool.GetInstance(gui.LevelUpDialog, gui.DialogsContainer).Add(level);
    }
}
