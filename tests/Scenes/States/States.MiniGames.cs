namespace TestScenes;

public static partial class States
{
    /// <summary>A sluice at home whose first step is this board of the swipe puzzle and waits for no quest.</summary>
    public static State SluiceWithBoard(int board) => new($"sluice with board {board}", () =>
    {
        var sluice = PutBesideTheHouse("sluice_middle");
        sluice.Set(new UpgradeCompletedGoal([]));
        var step = FieldObjectLevel.GetLevelsFromEntity(sluice)![0];
        (step.MiniGameLevel, step.RequiredQuest) = (board, Guid.Empty);
    });

    public static State ParcelOffice(int level) => AtLevel(20) + BuildingStanding("pandora_box", level);

    public static State IceArguedWith(int points) => AtLevel(28) + new State($"ice with {points} points", () =>
    {
        var ice = PutBesideTheHouse("stubborn_ice");
        if (points > 0)
            ice.Set(new VazuZududuv.Index(points));
    });
}
