/*
 * Fills a board from a competition's entries and keeps it current by comparing it each frame with
 * what LeaguesSystem holds. Both ways of opening end in Fill, which rebuilds the rows and
 * remembers the competition in _shown. When the timer ends, only the texts and the timer change,
 * and the rows stay for reading.
 */
namespace VazuZududuv;

/// <summary>The board of the player's league. It follows the server while it is open, and stays for the results.</summary>
public class LeagueTableDialog : SingletonWindowBehaviour
{
    [Field] Label leagueNameText = null!;
    [Field] Label _outlook = null!;
    [Field] TimeGui timerGui = null!;
    [Field] SceneObject timerTransform = null!;
    [Field] SceneObject resultsTransform = null!;
    [Field] SceneObject ratingContent = null!;
    [Field] PlayerRatingSlot playerRatingSlot = null!;
    [Field] Image ratingImage = null!;
    [Field] EventRatingItem ratingTemplate = null!;

    /// <summary>Stands in the room below a short list.</summary>
    [Field] SceneObject _aloneNote = null!;

    /// <summary>
    /// The competition last drawn. Its ID tells whether news belongs to this table, and its board
    /// whether the rows are out of date.
    /// </summary>
    Competition _shown;

    public static void Open()
    {
        if (LeaguesSystem.TryGetCurrentCompetition(out var competition))
            Open(competition);
    }

    /// <summary>A table of this competition that is open already takes the news.</summary>
    public static void Open(Competition competition)
    {
        var windows = Game.Gui!.WindowManager;
        // An open table is looked for first, then a queued one. If the one found shows another
        // competition, a window is opened for the new one instead.
        if ((windows.TryGet(out LeagueTableDialog? table) || windows.TryGetQueued(out table)) && table._shown.ID == competition.ID)
            table.Fill(competition);
        else
            GetInstance<LeagueTableDialog>().OpenInternal(competition);
    }

    void OpenInternal(Competition competition)
    {
        Fill(competition);
        Enqueue(WindowPriority.Low);
    }

    void Fill(Competition competition)
    {
        _shown = competition;
        timerGui.Init(Valdrix.ServerBase.LongToDateTime(competition.EndTime), isActive: true);
        LeagueQualificationDialog.ShowLeague(competition.Data!.LeagueID ?? 0, leagueNameText, ratingImage);
        // Needs both _shown and the timer set above, since it reads them.
        ShowTime();

        var entries = LeaguesSystem.GetOpponentsOrderedByPlace(competition.Data, competition.Board);
        // Hidden first, because Initialize turns it on again only when a row with the player's own
        // ID comes up. A board without him leaves it hidden.
        playerRatingSlot.Object.Active = false;
        ratingContent.Fill(ratingTemplate, entries, (row, entry) =>
        {
            row.Initialize(entry, competition);
            if (entry.UserId == Game.Server.UserId)
                playerRatingSlot.Initialize(entry, row.Object, competition);
        });
        // A single entry means that nobody else is on the board yet.
        _aloneNote.Active = entries.Length == 1;
    }

    void ShowTime()
    {
        (timerTransform.Active, resultsTransform.Active) = (!timerGui.IsEnd, timerGui.IsEnd);
        // The end of the time outranks the island: a player at the last one also reads that it is
        // over.
        _outlook.Text = Strings.Get(timerGui.IsEnd ? "gui/league_gui/over" : LeaguesSystem.IsAtLastIsland(_shown) ? "gui/league_gui/at_top" : "gui/league_gui/way_up");
    }

    protected override void OnOpen() => Game.FieldView?.Gui?.Hide(includeResource: true);

    protected override void OnFrame()
    {
        // Fill stores the new competition, so the same board isn't drawn again on the next frame.
        // The second branch uses the visible timer as its flag: ShowTime hides it, and so the
        // switch to results happens once.
        if (LeaguesSystem.TryGetCurrentCompetition(out var current) && current.ID == _shown.ID && current.Board != _shown.Board)
            Fill(current);
        else if (timerGui.IsEnd && timerTransform.Active)
            ShowTime();
    }

    protected override void OnClosing() => Game.FieldView?.Gui?.Show();
}
