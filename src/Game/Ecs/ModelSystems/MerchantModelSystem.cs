namespace VazuZududuv;

public partial class World
{
    /// <summary>A merchant with nothing to wait for makes a new offer, and an offer whose time is over is closed.</summary>
    void MerchantModelSystem()
    {
        Group<Merchant, Timer, Without<IsReady, IsOpen, IsCompleted>>().ForeachDeprecated(static entity => entity.Set(new IsCompleted()));
        Group<Without<Timer, IsReady, IsOpen>>().ForeachDeprecated<Merchant>(static merchant => Game.MerchantSystem.GenerateMerchant(merchant.Type));
        Group<IsOpen, Without<Timer>>().ForeachDeprecated<Merchant>(static merchant => Game.MerchantSystem.CloseMerchant(merchant.Type, cooldown: false));

        // A finished offer ends with its dialog, unless the game was killed first. That may have been on any island.
        Game.HomeWorld.Group<IsOpen>().ForeachDeprecated<Merchant>(static merchant =>
        {
            if (merchant.IsComplete && !Game.Gui!.WindowManager.HasOpen())
                Game.MerchantSystem.CloseMerchant(merchant.Type, cooldown: true);
        });
    }
}
