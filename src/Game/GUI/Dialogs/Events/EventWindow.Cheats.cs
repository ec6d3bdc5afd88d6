/*
 * Gives the event window buttons for testing, which grant currencies, end the island or start the
 * sweet pass anew. InitializeCheatButtons shows their panel and binds the handlers, which act on
 * the real balances and the real island.
 */
namespace VazuZududuv;

// For whoever tries out the design data.
public partial class EventWindow
{
    [Field] SceneObject _cheats = null!;
    [Field] Button _skip = null!;
    [Field] Button _addIslandCurrency = null!;
    [Field] Button _addCompetitionCurrency = null!;
    [Field] Button _addSweetPassPoints = null!;
    [Field] Button _resetSweetPass = null!;

    public void InitializeCheatButtons()
    {
        _cheats.Active = true;
        _skip.Init(SkipIsland, addDefaultSound: true);
        // The currency is read at the tap, so it has to be known by then, not when the button is
        // bound.
        _addIslandCurrency.Init(() => Give(_addIslandCurrency, _eventCurrency!.Guid), addDefaultSound: true);
        _addCompetitionCurrency.Init(() => Give(_addCompetitionCurrency, Game.Settings.Resources.CompetitionCurrency), addDefaultSound: true);
        _addSweetPassPoints.Init(static () => Resource.Add(SweetPassService.Currency, 9, "", IncomeSource.Cheat), addDefaultSound: true);
        _resetSweetPass.Init(() =>
        {
            Game.SweetPass.InitSweetPass(reset: true);
            // The track and its slots were filled from the pass before the reset, so they are
            // built again.
            InitializeSweetPass();
        }, addDefaultSound: true);

        static void Give(Button button, Guid currency)
        {
            // The sum goes into the model alone and the flight brings it to the counter, so both
            // have to use the same 100.
            Resource.Add(currency, 100, "", IncomeSource.Cheat, UpdateMode.Model);
            Game.Gui!.DropProfit.Fly(button.Object.Position, currency, 100);
        }
    }

    void SkipIsland()
    {
        // An island with a competition, or one on its first local start, is ended through the
        // leagues; the others are closed directly.
        if (ActiveIsland.Has<Competition>() || _description.FirstLocalStart)
            LeaguesSystem.CompleteCurrentIsland(cheat: true);
        else
            Islands.CloseIsland(Islands.activeEventIsland, straightFinish: true);
        Close();
    }
}
