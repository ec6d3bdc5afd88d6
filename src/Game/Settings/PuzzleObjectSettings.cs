/*
 * Puts a puzzle's balance record on its settings entity, together with a Serializable component
 * named "Puzzles".
 */
namespace VazuZududuv;

public class PuzzleObjectSettings : SettingsObject<IPuzzleSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance)
    {
        entity.Set(balance.GetDescription<PuzzleDescription>(Guid));
        entity.Set(new Serializable("Puzzles"));
    }
}
