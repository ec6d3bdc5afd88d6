/*
 * Shows the score in the current competition against the points that qualify, and sends the player
 * on to the event island or to a quest there. Open does nothing without a current competition;
 * otherwise OpenInternal fills the window and queues it. The static lookups of a league's name and
 * sprite serve other dialogs too, through ShowLeague, and need no open window.
 */
using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

/// <summary>How far the player still is from a place on the board, and the way to the island where score is earned.</summary>
public class LeagueQualificationDialog : SingletonWindowBehaviour
{
    [Field] TimeGui timerGui = null!;
    [Field] SceneObject leagueIcons = null!;
    [Field] ProgressBar progressBar = null!;
    [Field] Label _rules = null!;
    [Field] Button goToButton = null!;
    [Field] Sprite goldLeagueSprite = null!, silverLeagueSprite = null!, bronzeLeagueSprite = null!;

    /// <summary>
    /// The name is set inside the test itself, so the caller gets a string either way: an unknown
    /// ID gives an empty one and false.
    /// </summary>
    public static bool TryGetLeagueName(int leagueID, out string name) => (name = leagueID switch
    {
        3 => Strings.Get("gui/league_gui/type/1_league_gold"),
        2 => Strings.Get("gui/league_gui/type/2_league_silver"),
        1 => Strings.Get("gui/league_gui/type/3_league_bronze"),
        _ => "",
    }).Length > 0;

    public static bool TryGetLeagueSprite(int leagueID, [NotNullWhen(true)] out Sprite? sprite)
    {
        // The sprites are read from the dialog's template, so no instance is made for them.
        var template = GetTemplate<LeagueQualificationDialog>()!;
        return (sprite = leagueID switch { 3 => template.goldLeagueSprite, 2 => template.silverLeagueSprite, 1 => template.bronzeLeagueSprite, _ => null }) != null;
    }

    /// <summary>A league that isn't known has neither name nor picture.</summary>
    public static void ShowLeague(int leagueID, Label name, Image picture)
    {
        name.Text = TryGetLeagueName(leagueID, out var text) ? text : "";
        // This call also sets the sprite that the next line uses; it is null just when the picture
        // is hidden.
        picture.Object.Active = TryGetLeagueSprite(leagueID, out var sprite);
        picture.Sprite = sprite;
    }

    public static void Open()
    {
        if (LeaguesSystem.TryGetCurrentCompetition(out var competition))
            GetInstance<LeagueQualificationDialog>().OpenInternal(competition.Data!);
    }

    protected override void OnCreated() => goToButton.Init(OnGoToClick, addDefaultSound: true);

    void OpenInternal(CompetitionData competition)
    {
        timerGui.Init(Valdrix.ServerBase.LongToDateTime(competition.EndTime), isActive: true);
        progressBar.SetValues(Game.Server.Leagues.GetScore(competition), competition.QualificationPoints, softText: false, softBar: false);
        _rules.Text = Strings.Get("gui/league_gui/qualification", ("score", Strings.Number(competition.QualificationPoints)));
        foreach (var (index, icon) in leagueIcons.Children.ToArray().Index())
        {
            // Icons count from 0 and leagues from 1. With three islands and league 2, the first
            // three icons show and the second is lit. A player without a league counts as being in
            // league 1.
            icon.Active = index < competition.IslandsCount;
            icon.Get<LeagueQualificationDialogItem>()!.SetActive(index == (competition.LeagueID ?? 1) - 1);
        }
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen() => Game.FieldView?.Gui?.Hide(includeResource: true);

    protected override void OnFrame()
    {
        // The timer runs to the competition's end, after which no score can qualify here.
        if (timerGui.IsEnd)
            Close();
    }

    /// <summary>It closes for a hint too, which would point at something behind it.</summary>
    void OnGoToClick()
    {
        Close();
        // From any other world the button leads to the event island. On that island it points to
        // the first quest that isn't a side quest and has a panel item; if there is none, the
        // window just closes.
        if (Game.CurrentWorld.Name != Game.IslandsController.activeEventIsland.Name)
        {
            Game.IslandsController.OpenAvailableEventIsland();
        }
        else if (Game.CurrentWorld.Group<Quest, Without<SideQuest>>().Enumerate<QuestPanelItem>().ToList() is [var (quest, item), ..])
        {
            item.ShowTooltip();
            // Hints are shown only for a quest that carries a tooltip of its own.
            if (quest.Match(out QuestTooltip tooltip))
                tooltip.ShowHints();
        }
    }

    protected override void OnClosing() => Game.FieldView?.Gui?.Show();
}
