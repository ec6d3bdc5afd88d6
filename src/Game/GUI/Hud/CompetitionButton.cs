namespace VazuZududuv;

/// <summary>Leads to the competition that is on. It shows the player's place, or how near he is to having one.</summary>
public class CompetitionButton : Behaviour, IGuiBehaviour
{
    [Field] Label _place = null!;
    [Field] SceneObject _placePlate = null!;
    [Field] PuzzleDialogProgressBar _progressBar = null!;

    int _shownScore = -100, _shownPlace = -1;

    protected override void OnCreated() => Object.Get<Button>()!.Init(OnClick, addDefaultSound: true);

    /// <summary>A bar that is hidden stops on its way.</summary>
    protected override void OnEnabled() => _shownScore = -100;

    protected override void OnFrame()
    {
        if (!LeaguesSystem.TryGetCurrentCompetition(out var competition) || !Game.IslandsController.IsEventIslandActive() || !Game.HomeWorld.Group<Competition, Timer>().HasEntities())
        {
            Object.Active = false;
            return;
        }
        _placePlate.Active = LeaguesSystem.TryGetCurrentCompetitionUserData(out var entry);
        _progressBar.Object.Active = entry == null;
        if (entry != null && entry.Place != _shownPlace)
            _place.Text = Strings.Islands.CompetitionPlace(Strings.Number(_shownPlace = entry.Place));

        // The bar answers a clearing at once, not only when the server has heard of it.
        if (entry == null && Game.Server.Leagues.GetScore(competition.Data!) is var score && score != _shownScore)
            _progressBar.UpdateProgressBar(_shownScore = score, competition.QualificationPoints, withText: true, textToPercentage: true);
    }

    static void OnClick()
    {
        if (LeaguesSystem.TryGetCurrentCompetition(out var competition) && competition.IsQualified())
            LeagueTableDialog.Open();
        else
            LeagueQualificationDialog.Open();
    }
}
