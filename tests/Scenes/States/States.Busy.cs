namespace TestScenes;

public static partial class States
{
    /// <summary>The most that a frame at home has to carry: level 30, the full HUD, all animals, and 30 bubbles, half of them counting down.</summary>
    public static State BusyKettle => FullHud + WithAnimalsOfLevel(30) + new State("30 bubbles", static () =>
    {
        for (var i = 0; i < 15; i++)
        {
            var kitchen = PutBesideTheHouse("kitchen");
            var done = new ProductionSession("turnip_mash", 1);
            done.Done();
            kitchen.Add(done);
            var cooking = new ProductionSession("porridge", 1);
            cooking.StartProgress();
            kitchen.Add(cooking);
            kitchen.Set(new Timer(TimeSpan.FromMinutes(40 + i)));
        }
    });
}
