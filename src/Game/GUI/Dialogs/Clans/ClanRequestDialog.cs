/*
 * Lets the player pick one clan resource and sends the clan a request for it. Open fills the list
 * from the balance and chooses the first entry; a click on another entry comes back through
 * SelectResource, which holds the choice until OnRequestClick sends it. When the server has
 * agreed, the clans' window is told to show requests and this one closes.
 */
namespace VazuZududuv;

/// <summary>Chooses what the clan is asked for.</summary>
public class ClanRequestDialog : SingletonWindowBehaviour
{
    [Field] SceneObject itemsContainer = null!;
    [Field] Label resourceText = null!;
    [Field] ClanRequestDialogItem resourceItem = null!;
    [Field] Label requestLengthText = null!;
    [Field] Button requestButton = null!;
    [Field] ClanRequestDialogItem itemTemplate = null!;
    [Field] SceneObject _nothingToAskFor = null!;

    ClansDialog dialog = null!;
    List<ClanRequestDialogItem> _items = [];
    Guid currentResource;
    int currentCount;

    static Balance.Settings Rules => Game.BalanceManager.Settings;

    protected override void OnCreated()
    {
        base.OnCreated();
        requestButton.Init(OnRequestClick, addDefaultSound: true);
    }

    public void Open(ClansDialog dialog)
    {
        this.dialog = dialog;
        var level = Game.PlayerProfile.GetPlayerLevel();
        // A resource is offered from its unlock level on: at level 5 one that unlocks at 5 is
        // listed, one that unlocks at 6 isn't.
        var resources = Game.BalanceManager.ResourcesBalance.Settings.Values.Where(resource => resource.IsClanResource && resource.UnlockLevel <= level).ToList();
        // The rows have to be there before SelectResource runs below, because it walks _items to
        // mark the chosen one.
        _items = itemsContainer.Fill(itemTemplate, resources, (item, resource) => item.Init(this, resource.AssetGuid, Rules.ClanRequestCount));
        // With nothing to offer the button is off, so no request can go out with a choice that was
        // never made in this opening.
        requestButton.Interactable = resourceItem.Object.Active = resources.Count > 0;
        _nothingToAskFor.Active = resources.Count == 0;
        if (resources.Count > 0)
            SelectResource(resources[0].AssetGuid, Rules.ClanRequestCount);
        requestLengthText.Text = Strings.Time(Rules.ClanRequestLength, shortMode: false);
        Enqueue(WindowPriority.OnTop);
    }

    public void SelectResource(Guid resource, int count)
    {
        (currentResource, currentCount) = (resource, count);
        resourceItem.Init(this, resource, count);
        resourceText.Text = Strings.Name(resource);
        foreach (var item in _items)
            item.ShowChoice(resource);
    }

    void OnRequestClick() => ServerWait.For((done, failed) => Game.Server.Help.Request(currentResource, currentCount, Rules.ClanRequestLength, done, failed), () =>
    {
        // The answer may come after either window has gone, so each is checked on its own.
        if (dialog.Exists())
            dialog.ShowRequests();
        if (this.Exists())
            Close();
    });
}
