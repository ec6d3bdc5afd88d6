using System.Diagnostics;
using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Answers a tap on an object of the field. <see cref="Select"/> is both the request and the mark of what is open: a panel
/// or bubble keeps it until it closes, a mere message takes it away at once.
/// </summary>
public static partial class SelectSystem
{
    const float FocusSeconds = 1;

    /// <summary>Who hasn't cleared what is in the way for so many seconds has turned to something else.</summary>
    const float WaySeconds = 30;

    /// <summary>What the player last tried to reach in vain, and what was last found in the way there.</summary>
    static Entity pathEntity, pathBlockedEntity;

    static float pathShownAt;

    public static Entity PathEntity => pathEntity;

    public static void Forget() => (pathEntity, pathBlockedEntity, pathShownAt) = (default, default, 0);

    static Field Field => Game.FieldView!;

    public static void Update()
    {
        if (Game.Gui == null)
            return;
        var world = Game.CurrentWorld;
        if (world.Group<Select>().GetCount() > 1)
        {
            Complain("Multiple Selection is not allowed");
            DeselectAll();
            return;
        }

        world.Group<With<Select, GenerateEnergyBalance, Timer>, WithAny<BuildingBalance, DecorBalance>, Without<GenerateCooldownBubble, UpgradeCompletedGoal>, Without<Upgrading, BuildSession>>()
            .ForeachDeprecated(ShowRest);
        world.Group<With<Select, GenerateResourceBalance, PrefabView, Timer>, Without<WaitBubble>>().ForeachDeprecated(WaitBubble.ShowOver);
        world.Group<Select.Added>().ForeachDeprecated<OfferGiver, ObjectTag>(OnOfferGiver);
        world.Group<Select, BuildingBalance, Without<BuildSession, Upgrading>, Without<Obstacle, Move, BaseFieldGui>>().ForeachDeprecated(OnBuilding);

        world.Group<WithAny<BuildingBalance, DecorBalance>, With<Timer, PrefabView>, WithAny<Upgrading, BuildSession>, Without<HasteBubble>>()
            .ForeachDeprecated(static entity => HasteBubble.ShowOver(entity));
        world.Group<With<Select.Added, Select>, WithAny<Upgrading, BuildSession>, Without<BaseFieldGui>>().ForeachDeprecated<PrefabView>(OnBuildingSite);

        world.Group<Without<Select, AnimalBalance>>().ForeachDeprecated<BaseFieldGui>(ClosePanel);
        world.Group<Without<Select, ShowBubble>>().RemoveView<ObstacleBubble>(CloseObstacleBubble);
        // A bubble that hangs there unasked stays, but the obstacle below it needn't go on pulsing.
        world.Group<Select.Removed, ShowBubble, Without<Select>>().ForeachDeprecated<ObstacleBubble, PrefabView>(static (_, view) => view.ResetRGB());

        var isAgain = UpdateObstacles();
        world.Group<Select.Added, NotMovable, Without<ToRemove, RestorableObjectBalance>>().ForeachDeprecated<ID, PrefabView>(OnFixedObject);
        world.Group<Select.Added, BuildStage, UpgradeCompletedGoal, Without<BaseFieldGui>>().ForeachDeprecated<Level, BuildingBalance>(OnBuildStage);
        world.Group<Select.Added>().ForeachDeprecated<PrefabView, RestorableObjectBalance, Level>(OnRestorable);
        world.Group<Select.Added, PortalObject, PrefabView>().ForeachDeprecated(OnPortal);
        world.Group<With<Select.Added, ID>, Without<Upgrading, Move>>().ForeachDeprecated<PrefabView, DecorBalance>(OnDecor);
        if (isAgain)
            Update();
    }

    // ---- selecting

    public static void SelectEntity(Entity entity)
    {
        if (!entity.IsValid() || ForwardTap(entity))
            return;
        if (entity.Has<Select>())
        {
            Engine.Log.Warning("This Entity already selected");
            return;
        }
        DeselectAll();
        // The reactions look for the one object that was selected in this step.
        if (Game.CurrentWorld.Group<Select.Added>().HasEntities())
            CallNextFrame(SelectEntity, entity);
        else
            entity.Set(new Select());
    }

    /// <summary>What only changes along with another object passes the tap on to that one.</summary>
    static bool ForwardTap(Entity entity)
    {
        if (!entity.Has<NotInteract>() || entity.Has<NotInteractChangeStage>())
            return false;
        Entity target;
        if (entity.Match(out ChangeStageToRemove removal))
            target = GetEntityByTag(removal.TriggerId, removal.TriggerTag);
        else if (entity.Match(out ChangeStageToUpgrade upgrade))
            target = GetEntityByTag(upgrade.TriggerId, upgrade.TriggerTag);
        else
            return false;

        if (target.IsNull || target.Has<NotInteract>())
            return true;
        if (Field.IsReachable(target))
            FocusEntity(target);
        else
            SelectEntity(target);
        return true;
    }

    /// <summary>The first object with that tag in any letter case, or the null entity.</summary>
    public static Entity GetEntityByTag(string? id, string? tag)
    {
        if (!string.IsNullOrEmpty(tag))
            foreach (var (entity, found) in Game.CurrentWorld.Group().Enumerate<ObjectTag>())
                if (tag.Equals(found.Tag, StringComparison.OrdinalIgnoreCase))
                    return entity;
        return default;
    }

    static void DeselectAll() => Game.CurrentWorld.Group<Select>().ForeachDeprecated(static entity => entity.Remove<Select>());

    static void CallNextFrame(Action<Entity> action, Entity entity) => Game.CurrentWorld.CallNextFrame(() => action(entity));

    static void Complain(string error)
    {
        if (Debugger.IsAttached)
            Debugger.Break();
        Engine.Log.Error(error);
    }

    /// <summary>Closes the bubble that a tap has opened. False when there is none, or a lesson needs it.</summary>
    public static bool TryPutAwayBubble()
    {
        if (Game.FieldView == null || Game.Tutorial?.IsTutorialActive() == true
            || !Game.CurrentWorld.Group<Select, WithAny<BaseFieldGui, ObstacleBubble, PetView, WithAny<WaitBubble, GenerateCooldownBubble>>>().HasEntities())
            return false;
        // These two wait for their time to run out, not for the selection to end.
        Game.CurrentWorld.Group<Select>().ForeachDeprecated<WaitBubble>(static (_, bubble) => bubble.Hide());
        Game.CurrentWorld.Group<Select>().ForeachDeprecated<GenerateCooldownBubble>(static (_, bubble) => bubble.Hide());
        Field.ResetSelect();
        return true;
    }

    // ---- leading the player

    /// <summary>Lights an object up and leads the player there: to an obstacle with the camera, to anything else with an arrow.</summary>
    public static void FocusEntity(Entity entity)
    {
        if (!entity.Has<Position>())
            return;
        if (!entity.Has<Highlight>())
            entity.Set(new Highlight());
        if (entity.Has<Obstacle>())
        {
            // A quick hand is on its way to the next thing already, and would miss it.
            if (Hint.IsWellInView(entity))
                Game.Gui?.Hints.Add(new FieldObjectHint(entity) { IsUnasked = true });
            else
                Game.Camera!.MoveTo(entity, FocusSeconds, null);
            if (!entity.Has<Select>() && !entity.Has<ObstacleBubble>())
                SelectEntity(entity);
        }
        else if (Game.Gui is { WindowManager: var windows } gui && !windows.HasAnyWindow() && !windows.HasAnyWindowInQueue())
            gui.Hints.Add(new FieldObjectHint(entity));
    }

    public static void FocusBlockedEntity(Entity entity, Entity blocked)
    {
        (pathEntity, pathBlockedEntity, pathShownAt) = (entity, blocked, Time.Now);
        FocusEntity(blocked);
    }

    /// <summary>Leads to the first thing in the way to an object. False when nothing is.</summary>
    public static bool FocusBlockedEntity(Entity entity)
    {
        var blocked = Field.FindBlockedEntityByPath(entity);
        if (!blocked.IsNull)
            FocusBlockedEntity(entity, blocked);
        return !blocked.IsNull;
    }

    /// <summary>The ways have changed: leads on to the next thing in the way, or to what the player wanted to reach.</summary>
    public static void CheckPathEntity()
    {
        if (!pathEntity.IsValid())
        {
            Forget();
            return;
        }
        // A way that was begun on another island waits for the player's return.
        if (pathEntity.WorldIndex != Game.CurrentWorld.Singleton.WorldIndex || Game.FieldView == null)
            return;
        if (Time.Now - pathShownAt > WaySeconds && IsInTheWay(pathBlockedEntity))
            Forget();
        else if (Field.IsReachable(pathEntity) || Field.FindBlockedEntityByPath(pathEntity) != pathBlockedEntity)
            Game.Gui!.Hints.AddUnasked(GoOnTowardsPathEntity);
    }

    /// <summary>It was neither cleared nor, like a sluice, opened.</summary>
    static bool IsInTheWay(Entity entity) => entity.IsValid() && !entity.Has<Destroy>() && !Field.IsEntityWalkable(entity);

    static void GoOnTowardsPathEntity()
    {
        if (!pathEntity.IsValid())
            return;
        if (!Field.IsReachable(pathEntity))
        {
            FocusBlockedEntity(pathEntity);
            return;
        }
        FocusEntity(pathEntity);
        Forget();
    }

    // ---- answers

    const string RequiredLevelKey = "common/required_level";

    /// <summary>For what stands already. A bare level over it reads as if it didn't work before then.</summary>
    const string NextUpgradeKey = "common/next_upgrade_level";

    /// <summary>Says that the object waits for a quest, and points at the open one that leads there.</summary>
    public static void ShowQuestRequirement(Entity entity, Guid questId)
    {
        if (!FlyMessageView.ShowOver(entity, Strings.Get("common/quest_requirement")))
            return;
        entity.Remove<Select>();
        Game.Quests.HighlightQuestRequirement(questId);
    }

    /// <summary>True when the object waits for a quest; the player has been told then.</summary>
    static bool RefuseForQuest(Entity entity)
    {
        if (!entity.Match(out QuestRequirement requirement) || Game.Quests.IsQuestCompleted(requirement.Quest))
            return false;
        ShowQuestRequirement(entity, requirement.Quest);
        entity.Remove<Select>();
        return true;
    }

    /// <summary>True when the player's level is too low for the step; the player has been told then.</summary>
    static bool RefuseForLevel(FieldObjectLevel step, string key = RequiredLevelKey)
    {
        if (Game.PlayerProfile.GetPlayerLevel() >= step.NeedLevelForUpgrade)
            return false;
        ShowPopup(Strings.Get(key, ("level", Strings.Number(step.NeedLevelForUpgrade))));
        return true;
    }

    /// <summary>Says over the object that no way leads there, and shows what is in the way. True when something is.</summary>
    static bool FlyNoPath(Entity entity)
    {
        Game.Settings.Sounds.Game.PathNotFound.Play(fadeIn: true);
        entity.Remove<Select>();
        return FlyMessageView.ShowOver(entity, Strings.Get("common/cannot_find_path")) && FocusBlockedEntity(entity);
    }

    static void PopUpNoPath()
    {
        Game.Settings.Sounds.Game.PathNotFound.Play(fadeIn: true);
        ShowPopup(Strings.Get("common/cannot_find_path"));
    }

    static void ShowPopup(string text) => Field.Gui!.ShowPopupMessage(text);

    static void FlyName(Entity entity)
    {
        if (entity.Has<ID>())
            FlyMessageView.ShowOver(entity, Strings.Name(entity), FlyMessageView.NameSeconds);
    }

    public static void PlaySelectSound(Entity entity)
    {
        if (!entity.Match(out Obstacle obstacle))
            return;
        var sounds = Game.Settings.Sounds.Game;
        SoundInstanceSettings? sound = obstacle.Type switch
        {
            ObstacleType.Plant => sounds.SelectPlant,
            ObstacleType.Stone => sounds.SelectStone,
            ObstacleType.Tree => sounds.SelectWood,
            ObstacleType.Amphora => sounds.SelectAmphora,
            ObstacleType.Shell => sounds.SelectShell,
            ObstacleType.Construction => sounds.SelectConstruction,
            _ => null,
        };
        sound?.Play(fadeIn: true);
    }

    /// <summary>The object stretches and bounces back.</summary>
    public static void SelectionAnimation(SceneObject view)
    {
        Tween.CompleteAll(view);
        var rest = new Vector3(view.LocalScale.X < 0 ? -1 : 1, 1, 1);
        TweenSequence.Start(view)
            .Append(view.ScaleTo(rest with { Y = 1.2f }, Animation.DefaultDuration / 2).Ease(EaseKind.CubicInOut))
            .Append(view.ScaleTo(rest, Animation.DefaultDuration).Ease(EaseKind.BounceOut));
    }
}
