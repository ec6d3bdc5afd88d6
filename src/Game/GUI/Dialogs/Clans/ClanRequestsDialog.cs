namespace VazuZududuv;

/// <summary>Those who ask to join the player's clan. It closes when the last of them has an answer.</summary>
public class ClanRequestsDialog : SingletonWindowBehaviour
{
    [Field] OptimizedScroll requestsScroll = null!;
    [Field] ClanRequestsDialogItem itemTemplate = null!;

    public void Open()
    {
        requestsScroll.Init(this, Game.Server.Clans.Queries, itemTemplate);
        Enqueue(WindowPriority.OnTop);
    }

    protected override void OnFrame()
    {
        if (Game.Server.Clans.Queries.Count == 0)
            Close();
    }
}
