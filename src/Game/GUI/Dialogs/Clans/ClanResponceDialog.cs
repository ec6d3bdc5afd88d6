/*
 * Takes the responses to the player's help requests, finalizes each as a gift and shows the result
 * per request and per donor. Open does the server work first and only then fills the rows and
 * queues the window, so OnOpen has nothing left but sound and motion.
 */
namespace VazuZududuv;

/// <summary>Hands over what clan members have sent, and shows who sent it. Each donation arrives when the server has agreed, whether the dialog is still open or not.</summary>
public class ClanResponceDialog : SingletonWindowBehaviour
{
    [Field] SceneObject itemsTransform = null!;
    [Field] SceneObject resourcesTransform = null!;
    [Field] ClanResponseDialogItem itemTemplate = null!;
    [Field] ClanResponseDialogResource resourceTemplate = null!;
    [Field] Button _thanksButton = null!;

    List<ClanResponseDialogResource> _resources = [];
    List<ClanResponseDialogItem> _donors = [];

    static Server.HelpService Help => Game.Server.Help;

    protected override void OnCreated()
    {
        base.OnCreated();
        _thanksButton.Init(Close, addDefaultSound: true);
    }

    public void Open(IReadOnlyList<Server.HelpResponse> responses)
    {
        List<(Server.HelpRequest Request, Server.HelpResponse Response)> gifts = [];
        // The loop walks a copy, so it holds even if Drop changes the list that was passed in. A
        // response whose request is no longer known can't name a resource, and is dropped.
        foreach (var response in responses.ToList())
            if (Help.TryGetRequest(response.RequestID, out var request))
                gifts.Add((request, response));
            else
                Help.Drop(response);
        // Nothing is left to show, so the window goes before it is ever queued.
        if (gifts.Count == 0)
        {
            Object.Destroy();
            return;
        }

        foreach (var (request, response) in gifts)
            Help.Finalize(response, null, Deal.Gift(request.Resource, response.Count, "clan help"));
        var byRequest = gifts.GroupBy(static gift => gift.Request.ID).ToList();
        var requests = byRequest.ConvertAll(static group => group.First().Request);
        // Only a request that has got all it asked for is finalized: 5 of 5 is, 3 of 5 stays open
        // for more help.
        requests.FindAll(static request => request.Received >= request.Count).ForEach(Help.Finalize);

        _resources = resourcesTransform.Fill(resourceTemplate, requests, static (row, request) => row.Init(request.Resource, request.Received, request.Count));
        // Donors are grouped within each request. Gifts of 2 and 3 from one member to the same
        // request make one row with 5; gifts to two requests make two rows, as the resources may
        // differ.
        _donors = itemsTransform.Fill(itemTemplate, byRequest.SelectMany(static group => group.GroupBy(static gift => gift.Response.UserID)),
            static (row, donor) => row.Init(donor.First().Response.User, donor.First().Request.Resource, donor.Sum(static gift => gift.Response.Count)));
        Enqueue(WindowPriority.OnTop);
    }

    protected override void OnOpen()
    {
        Game.Settings.Sounds.Gui.OpenRewardWindow.Play();
        Motion.Pop(_resources);
        Motion.Deal(_donors);
    }
}
