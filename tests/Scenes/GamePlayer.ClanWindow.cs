namespace TestScenes;

// The player's moves in the clans' window, made by taps.
public sealed partial class GamePlayer
{
    /// <param name="tab">"Chat", "Members", "Create" or "Search".</param>
    public ClansDialog OpenClans(string? tab = null)
    {
        if (Find<ClansDialog>() is not { IsOpen: true })
            Answer(Game.FieldView!.Gui, "_clansButton");
        var window = WaitFor<ClansDialog>();
        if (tab != null)
            Tap(window.Object.GetAllInChildren<Tab>().Single(found => found.ID == tab));
        WaitForAnswer();
        return window;
    }

    /// <summary>Plays on until the server has answered and the wait panel has faded.</summary>
    public void WaitForAnswer() => WaitFor(() => Game.Server.IsIdle && !Game.Gui!.WaitPanel.Object.Active);

    public void Write(Behaviour window, string field, string text)
    {
        Tap(window.Object.GetAllInChildren<TextInput>().Single(input => input.Object.Name == field));
        Hand.Type(text);
    }

    /// <summary>The row of a list that shows this text.</summary>
    public T RowWith<T>(string text) where T : Behaviour
    {
        T? row = null;
        WaitFor(() => (row = Stage.Root.GetAllInChildren<T>().Find(found => TextsOf(found).Contains(text))) != null);
        return row!;
    }

    public ClanMemberInfoDialog OpenMember(string name)
    {
        OpenClans("Members");
        Answer(RowWith<ClansDialogClanItem>(name), "button");
        return WaitFor<ClanMemberInfoDialog>();
    }

    /// <summary>Taps a button that asks once more, and says yes.</summary>
    public void Confirm(Behaviour window, string button)
    {
        Answer(window, button);
        Answer(WaitFor<ClanMessageDialog>(), "yes");
        WaitForAnswer();
        Wait(0.4);
    }

    /// <summary>The game gives a visit up after some seconds on its own clock, which this player's outruns any push.</summary>
    public void VisitMember(string name)
    {
        KeepsStepWithServer = true;
        Answer(OpenMember(name), "guestButton");
        WaitFor(() => Game.CurrentWorldType == WorldType.Guest);
        Wait(1.5);
    }
}
