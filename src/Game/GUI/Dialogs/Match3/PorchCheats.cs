/*
 * Wires three test buttons, shown only if the cheat panel allows them; adding and resetting save
 * afterwards, while the third removes the porch's Timer.
 */
namespace VazuZududuv;

/// <summary>Hidden buttons for whoever tries out the porch's design data.</summary>
public class PorchCheats : Behaviour, IGuiBehaviour
{
    [Field] Button _add = null!;
    [Field] Button _reset = null!;
    [Field] Button _endRest = null!;

    public void Init(Action add, Action reset, Func<Entity> porch)
    {
        Object.Active = CheatPanel.ShowsDialogButtons;
        _add.Init(add + Save, addDefaultSound: true);
        _reset.Init(reset + Save, addDefaultSound: true);
        // The porch is looked up at each click.
        _endRest.Init(() => porch().Remove<Timer>(), addDefaultSound: true);
    }

    static void Save() => Game.Save();
}
