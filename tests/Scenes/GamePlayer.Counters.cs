namespace TestScenes;

// Whether the counters tell the truth.
public sealed partial class GamePlayer
{
    public static FieldGUI Hud => Game.FieldView!.Gui!;

    public static bool AreCountersSettled => !Game.Gui!.DropProfit.IsFlying && WrongCounters().Count == 0;

    /// <summary>Waits until nothing flies and every counter shows what the player has, and fails aloud when one never does.</summary>
    public void WaitForCounters(double atMost = 15)
    {
        if (!Happens(() => AreCountersSettled, atMost))
            throw Stuck($"The counters don't settle: {string.Join("; ", WrongCounters().DefaultIfEmpty("something keeps flying"))}.");
    }

    /// <summary>Names each shown amount, and each text on the HUD, that differs from what the player has right now.</summary>
    public static List<string> WrongCounters()
    {
        var wrong = new List<string>();
        foreach (var world in new[] { Game.HomeWorld, Game.CurrentWorld }.Distinct())
            foreach (var (_, amount, view) in world.Group().Enumerate<Resource, ResourceView>())
                if (view.Value != amount.Value)
                    wrong.Add($"{amount.Meta!.Name} shows {view.Value} for {amount.Value}");

        var known = Game.Settings.Resources;
        Expect(Hud.Resources.GetRectTransform(known.Hard), $"{Resource.GetValue(known.Hard)}");
        Expect(Hud.Resources.GetRectTransform(known.Energy), $"{Resource.GetValue(known.Energy)} / {Resource.GetValue(known.EnergyCapacity)}");
        Expect(Hud.BombUseButton.Object, $"{Resource.GetValue(known.Bombs)}");
        if (Game.HomeWorld.Singleton.Match(out GlobalStorage storage))
            Expect(Hud.Storage.Object, $"{storage.Size} / {storage.Capacity}");
        return wrong;

        void Expect(SceneObject counter, string text)
        {
            var shown = counter.GetAllInChildren<Label>(includeInactive: true).ConvertAll(label => label.Text);
            if (counter.IsActive && !shown.Contains(text))
                wrong.Add($"{counter.Name} says \"{string.Join(" | ", shown)}\" for \"{text}\"");
        }
    }
}
