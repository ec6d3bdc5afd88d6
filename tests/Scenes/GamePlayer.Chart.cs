namespace TestScenes;

// What the player does on the chart.
public sealed partial class GamePlayer
{
    public MapWindow OpenChart()
    {
        Tap(Hud.MapButton);
        return WaitFor<MapWindow>();
    }

    /// <summary>Opens the chart, if need be, and turns to the island's page.</summary>
    public MapWindow TurnChartTo(string island)
    {
        var chart = Find<MapWindow>() is { IsOpen: true } open ? open : OpenChart();
        if (chart.GetSlot(island) is { IsRunning: false })
            Answer(chart, Array.Find(["_rightButton", "_leftButton"], name => chart.Object.GetAllInChildren<GameButton>().Exists(button => button.Object.Name == name))!);
        return chart;
    }

    /// <summary>Taps an island on the chart, or the way home, and waits until he has arrived and the overlay is gone.</summary>
    public void SailTo(string island)
    {
        var chart = TurnChartTo(island);
        if (chart.Object.GetAllInChildren<EventMapButton>().Find(slot => slot.IslandName == island) is { } passing)
            Tap(passing);
        else
            Tap(island == Game.HomeIslandName ? chart.HomeButton : chart.GetSlot(island)!.SelfButton);
        WaitFor(() => Game.CurrentWorld.Name == island && Game.Gui!.LoadingAlpha == 0);
    }
}
