namespace VazuZududuv;

public partial class World
{
    /// <summary>A person answers a tap, and never stays selected.</summary>
    void NpcSystem() =>
        Group<Select>().ForeachDeprecated<NpcView>(static (entity, view) =>
        {
            view.PlayAction();
            entity.Remove<Select>();
        });

    void EnemySystem() => Group<Select.Added>().ForeachDeprecated<EnemyView>(static view => view.OnTapped());
}
