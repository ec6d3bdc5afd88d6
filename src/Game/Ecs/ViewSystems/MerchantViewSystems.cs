/*
 * Turns the merchants' states into things to see. IsOpen or IsReady brings the ship, IsCompleted
 * replaces it with a timer, and the next visit takes the timer away. Tia works differently: her
 * state is read from her own entity, while the bubble hangs on a TiaHouse without BuildStage.
 */
namespace VazuZududuv;

public partial class World
{
    /// <summary>A merchant shows the ship during a visit, and a countdown between two.</summary>
    void MerchantViewSystem()
    {
        Group<Merchant, MerchantShipTag, WithAny<IsOpen, IsReady>>().AddView<MerchantShip>(static entity =>
        {
            var ship = Pool.GetInstance(Game.Settings.Templates.MerchantShip!, Game.FieldView!.MerchantContainer);
            ship.Show(entity);
            return ship;
        });
        Group<Merchant, IsCompleted>().AddView<MerchantTimer>(static entity =>
        {
            var timer = Pool.GetInstance(Game.Gui!.MerchantTimer, Game.FieldView!.Gui!.Container);
            timer.Show(entity);
            // The ship goes in the same call that makes the timer, so the two don't stand side by
            // side.
            if (entity.Has<MerchantShip>() && entity.Match(out MerchantShip ship))
            {
                ship.Hide();
                entity.Remove<MerchantShip>();
            }
            return timer;
        });
        Group<Merchant, WithAny<IsOpen, IsReady>>().RemoveView<MerchantTimer>(static timer => timer.Hide());
        Group<Merchant, IsCompleted, Hide>().RemoveView<MerchantShip>(static ship => ship.Hide());
    }

    /// <summary>A bubble hangs over Tia's house while she is there.</summary>
    void TiaMerchantViewSystem()
    {
        // Without a house there is nowhere to hang a bubble, so Tia's state isn't asked for.
        if (!Group<TiaHouse>().HasEntities())
            return;
        var tia = Game.MerchantSystem.MerchantTia;
        if (tia.Has<IsReady>() || tia.Has<IsOpen>())
            Group<TiaHouse, Without<BuildStage>>().AddView<MerchantBubble>(static house =>
            {
                var bubble = Pool.GetInstance(Game.Gui!.MerchantBubble, Game.FieldView!.Gui!.Container);
                bubble.Show(house);
                return bubble;
            });
        else
            Group<TiaHouse>().ForeachDeprecated<MerchantBubble>(static bubble => bubble.Hide());
    }
}
