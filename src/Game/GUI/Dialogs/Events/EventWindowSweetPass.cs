namespace VazuZududuv;

/// <summary>The page of the pass, which explains itself the first time in each contest.</summary>
public class EventWindowSweetPass : Behaviour, IGuiBehaviour
{
    protected override void OnEnabled()
    {
        var home = Game.HomeWorld.Singleton;
        if (Game.SweetPass.IsActive || !home.Match(out SweetPassGlobal global) || !global.ShowTutorial)
            return;
        Object.GetInChildren<ScrollView>(includeInactive: true)!.HorizontalFraction = 0;
        Game.Tutorial!.SweetPass?.Start();
        home.Set(global with { ShowTutorial = false });
    }
}
