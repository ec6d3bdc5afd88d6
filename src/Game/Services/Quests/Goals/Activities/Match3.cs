namespace VazuZududuv.Goals;

/// <summary>Asks for a number of games on the porch.</summary>
public class Match3(int count) : Goal<Match3Played>(count)
{
    public Match3() : this(1) { }

    public override string Description => Strings.Get("quest_goals/match3");

    protected override int CheckEvent(Entity eventEntity, Match3Played e) => 1;

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.Match3Icon);

    public override void ShowHints()
    {
        // No building ever reaches that level, so the hint takes the one that stands, whatever its own.
        if (IsAtHome)
            HintsHelper.ClearStage().Add(new Hints.Building(Game.Settings.FieldEntities.Match3, int.MaxValue));
        else
            ShowWayHome();
    }
}
