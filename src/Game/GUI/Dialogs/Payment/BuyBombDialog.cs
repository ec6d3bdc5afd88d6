/*
 * Fills its three cards with the packs of the first bomb balance entry each time it is opened, and
 * leaves the buying to the cards.
 */
namespace VazuZududuv;

/// <summary>Sells bombs.</summary>
public class BuyBombDialog : WindowBehaviour
{
    [Field] BuyResourceDialogItem _slot1 = null!;
    [Field] BuyResourceDialogItem _slot2 = null!;
    [Field] BuyResourceDialogItem _slot3 = null!;

    BuyResourceDialogItem[] Slots => [_slot1, _slot2, _slot3];

    public void Open()
    {
        // First throws when the balance is empty, so it needs at least one entry.
        var packs = Game.BalanceManager.BombsBalance.First().Value.PackDescription.Select(static pack => (pack.BombToGet, pack.CrystalCost));
        BuyResourceDialogItem.Fill(Slots, BuyResourceDialogItem.Bombs, Game.Settings.Resources.Bombs, packs, static () => Game.FieldView?.Gui?.UpdateBombButton());
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen() => Motion.Deal(Slots);
}
