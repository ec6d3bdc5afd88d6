/*
 * Lets the player pick a portrait and a frame, and works out which of them are unlocked. The
 * choice and two counters live in the Avatar component of the Player entity, which is read, copied
 * with changes and set again. Open evens out the counters and shows the current choice, and
 * SetCurrentAvatar stores a new one. The static IsLock holds the rules for the dialog's locks and
 * for the count that RefreshAvatarNew keeps.
 */
namespace VazuZududuv;

/// <summary>Chooses the player's portrait, frame and name. Portraits and frames are earned by levels, quests and islands.</summary>
public class AvatarDialog : AvatarDialog<AvatarDescription, AvatarFrameDescription>
{
    [Field] TextInput nameInput = null!;

    static Entity Player => Game.HomeWorld.Singleton;

    protected override void OnCreated()
    {
        base.OnCreated();
        nameInput.EditEnded += _ => SettingsDialog.OnNameSubmit(nameInput);
        nameInput.Filter = Utils.ValidateInput;
    }

    public void Open()
    {
        Player.Match(out Avatar avatar);
        // Marks all that is available as viewed; the counters differ again once RefreshAvatarNew
        // finds more.
        Player.Set(avatar with { ItemsViewed = avatar.ItemsAvailable });
        Game.Save();
        Open(avatar.AvatarGuid, avatar.FrameGuid);
    }

    protected override void OnAvatarsInitialized()
    {
        // Tuples compare from left to right and false comes before true. An unlocked portrait of
        // level 9 therefore precedes a locked one of level 5, which precedes a locked one of level
        // 12. The Guid settles ties, so the order is the same each time.
        Avatars.Sort(static (a, b) => Compare(a.Guid, a.Description.RequiredPlayerLevel, a.IsLocked, b.Guid, b.Description.RequiredPlayerLevel, b.IsLocked));
        Frames.Sort(static (a, b) => Compare(a.Guid, a.Description.RequiredPlayerLevel, a.IsLocked, b.Guid, b.Description.RequiredPlayerLevel, b.IsLocked));
        if (Player.Match(out PlayerName name))
            nameInput.Text = name;
    }

    /// <summary>What can be had comes first, and then what can be had soonest.</summary>
    public static int Compare(Guid guid1, int level1, bool locked1, Guid guid2, int level2, bool locked2) => (locked1, level1, guid1).CompareTo((locked2, level2, guid2));

    protected override bool IsAvatarLock(AvatarDescription avatar, Label? requiredText) => IsLock(avatar, requiredText);

    protected override bool IsFrameLock(AvatarFrameDescription frame, Label? requiredText) => IsLock(frame, requiredText);

    /// <summary>
    /// Portraits and frames both pass their four conditions to the public overload, so a new
    /// condition has to be added to both calls.
    /// </summary>
    static bool IsLock(AvatarDescription avatar, Label? text) => IsLock(avatar.RequiredPlayerLevel, avatar.RequiredQuest, avatar.RequiredIsland, avatar.ComingSoon, text);

    static bool IsLock(AvatarFrameDescription frame, Label? text) => IsLock(frame.RequiredPlayerLevel, frame.RequiredQuest, frame.RequiredIsland, frame.ComingSoon, text);

    /// <param name="requiredText">Gets the reasons, a line for each.</param>
    public static bool IsLock(int requiredPlayerLevel, Guid requiredQuest, Guid requiredIsland, bool comingSoon, Label? requiredText)
    {
        // A player at level 4 lacks a required level of 5, one at level 5 doesn't. Without a
        // PlayerLevel component the level doesn't lock.
        var needsLevel = Player.Match(out PlayerLevel level) && level < requiredPlayerLevel;
        var needsQuest = !Game.Quests.IsQuestCompleted(requiredQuest);
        // An island that the settings don't know doesn't lock the item.
        var needsIsland = Game.Settings.TryGet(requiredIsland, out ID island) && !Game.IslandsController.IsIslandDone(island.Value, accountDeprecated: true);
        // Callers that only count pass null and skip the building of texts.
        if (requiredText != null)
        {
            var reasons = new List<string>();
            if (needsLevel)
                reasons.Add(Strings.Get("gui/avatar/requiredlevel", ("value", Strings.Number(requiredPlayerLevel))));
            // A quest without settings gives no line here, but it still counts in the result.
            if (needsQuest && Game.Quests.GetQuestSettings(requiredQuest) is { } quest)
                reasons.Add(Strings.Get("gui/avatar/requiredquest", ("value", Strings.Get("quests/" + quest.ID))));
            if (needsIsland)
                reasons.Add(Strings.Get("gui/avatar/requiredisland", ("value", Strings.Islands.IslandName(island.Value))));
            if (comingSoon)
                reasons.Add(Strings.Get("gui/avatar/comingsoon"));
            // Set even without reasons, which empties a label that showed some before.
            requiredText.Text = string.Join('\n', reasons);
        }
        return needsLevel || needsQuest || needsIsland || comingSoon;
    }

    protected override void OnAvatarChanged(Guid avatar, Guid frame) { }

    protected override void SetCurrentAvatar(Guid avatar, Guid frame)
    {
        // Read first so that the counters in the component survive the change of portrait and
        // frame.
        Player.Match(out Avatar before);
        Player.Set(before with { AvatarGuid = avatar, FrameGuid = frame });
        Game.Save();
        Game.UploadUserInfo();
        Game.FieldView?.Gui?.RefreshAvatar();
    }

    /// <summary>
    /// Uses the same IsLock as the dialog, so the count agrees with what is shown as unlocked.
    /// </summary>
    public static int GetItemsAvailableCount() =>
        Game.Settings.Group().Enumerate<AvatarDescription>().Count(static found => !IsLock(found.Component1, null))
        + Game.Settings.Group().Enumerate<AvatarFrameDescription>().Count(static found => !IsLock(found.Component1, null));

    /// <summary>Counts what has been unlocked, for the badge on the HUD. The count never goes down.</summary>
    public static void RefreshAvatarNew()
    {
        // IsLock uses both controllers, so nothing can be counted before they exist.
        if (Game.Quests == null || Game.IslandsController == null || !Player.Match(out Avatar avatar))
            return;
        // With 12 stored, a count of 14 is written and a count of 11 is ignored.
        if (GetItemsAvailableCount() is var count && count > avatar.ItemsAvailable)
            Player.Set(avatar with { ItemsAvailable = count });
    }
}
