namespace VazuZududuv;

/// <summary>What an island's bell tells: how much of its story, its secrets and its favours is done, and the stars for that.</summary>
public class PortalDialog : WindowBehaviour
{
    [Field] Label _title = null!;
    [Field] Image _picture = null!;
    [Field] SceneObject starsContainerRectTransform = null!;
    [Field] PortalDialogRow questsRow = null!;
    [Field] PortalDialogRow secretsRow = null!;
    [Field] PortalDialogRow sidesRow = null!;
    [Field] Button goButton = null!;

    World world = null!;

    protected override void OnCreated() => goButton.Init(OnGoClick, addDefaultSound: true);

    public void Open(World world)
    {
        // The story's end opens it unasked, perhaps while the player is looking at it.
        if (Game.Gui!.WindowManager.TryGet(out PortalDialog? older))
            older.Close(hard: true);

        this.world = world;
        (_title.Text, _picture.Sprite) = (Strings.Islands.IslandName(world.Name), Game.IslandsController.GetIslandIcon(world.Name));
        IslandsController.GetQuests(world.Name, out var done, out var all);
        questsRow.Init(done, all, null);
        IslandsController.GetSecrets(world, out done, out all);
        secretsRow.Init(done, all, PointAtSecret);
        IslandsController.GetSideQuests(world, out done, out all);
        sidesRow.Init(done, all, ShowSideQuests);

        var stars = IslandsController.GetIslandStars(world);
        for (var i = 0; i < starsContainerRectTransform.ChildCount; i++)
            starsContainerRectTransform.GetChild(i).GetChild(0).Active = i < stars;
        Enqueue(WindowPriority.OnTop);
    }

    void OnGoClick()
    {
        Close();
        if (!Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(MapWindow)))
            SingletonWindowBehaviour.GetInstance<MapWindow>().Open();
    }

    void PointAtSecret()
    {
        var secret = world.Group().Enumerate<ObjectTag>().ToList().Find(static found => IslandsController.IsHiddenSecret(found.Entity)).Entity;
        if (secret.IsNull)
            return;

        // The dialog would hide what the arrow points at.
        Close();
        Game.Gui!.Hints.Add(new FieldObjectHint(secret));
    }

    void ShowSideQuests()
    {
        Close();
        SingletonWindowBehaviour.GetInstance<SideQuestsDialog>().Show();
    }
}
