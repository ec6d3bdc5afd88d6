using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using VazuZududuv.Tutorial;

namespace Tests;

/// <summary>Every lesson has steps, and what they say, wait for and point at exists. One that is switched off may point at what is still to come.</summary>
sealed class LessonsPass : ContentPass
{
    /// <summary>A shop card's button gets this name and its kind's id.</summary>
    const string CardButton = "BuildButton";

    IslandStock _stock = null!;
    List<SceneObject> _templates = null!;

    public override void Run()
    {
        if (Assets.LoadFolder<TutorialSettings>("Tutorials") is not { Count: > 0 } lessons)
            return;
        (_stock, _templates) = (new IslandStock(), [.. Assets.Keys.ToList().Select(Assets.Load<SceneObject>).OfType<SceneObject>()]);
        foreach (var lesson in lessons)
        {
            var file = Assets.PathOf(lesson.Key)!;
            var json = DataReader.ReadJson(file)!;
            if (!lesson.IsWhole)
                Report(file, json, "A lesson needs steps, and the windows that they name.");
            foreach (var value in json.Descendants().OfType<JValue>())
                if (value.Path != "guid" && Guid.TryParse(value.Value as string, out var guid))
                    Check.Expect(() => Check.Guids.ContainsKey(guid), file, value, $"Nothing has the guid {guid}.");
            foreach (var (step, at) in lesson.Actions.OfType<Tutorial>().Zip(json["actions"] ?? new JArray()))
            {
                if (step.Character != default)
                    Check.Uses.Add(new KeyUse(KeyKind.Text, "dialogs/" + step.Id, file, ((IJsonLineInfo)at).LineNumber));
                if (lesson.Enabled)
                    Check.Expect(() => HasTarget(lesson.IslandName, step), file, at, $"The target of this {step.GetType().Name} doesn't exist.");
            }
        }
    }

    /// <summary>A lesson without an island is about something that its feature has just made. A quest's button has the quest's id.</summary>
    bool HasTarget(string island, Tutorial step) => step switch
    {
        SelectObjectByTagAction or SelectingObjectByTag => island.Length == 0 || _stock.Tagged(island, Read<string>(step, "tag")).Any(),
        SelectObjectAction or OpenBuildingShop or StartBuildWaitAction => _stock.Has(island, Read<Flow.Settings>(step, "obj")),
        WaitForCollectResources => _stock.Gives(island, Read<Flow.Settings>(step, "resource")),
        UIClickAction click => Check.Guids.Any(named => named.Value == click.UIName)
            || _templates.Exists(template => template.GetAllInChildren<ITutorialGui>(includeInactive: true).Exists(gui => gui.Name == click.UIName)),
        UISelectAction select => _templates.Find(template => template.Behaviours.ToArray().Any(found => found.GetType() == step.WindowType)) is { } window && HasElement(window, select.UIName),
        _ => true,
    };

    /// <summary>Cards and the islands of the chart get their names only when they are shown.</summary>
    bool HasElement(SceneObject window, string path) =>
        window.Get<ShopDialog>() != null && path.StartsWith(CardButton) ? Check.Ids.Contains(path[CardButton.Length..])
        : path.Split('/') is [var island, var rest] && window.GetAllInChildren<MapDialogSlot>(includeInactive: true).Find(slot => slot.GetName() == island) is { } place
            ? UISelectAction.Find(place.Object, rest) != null
            : UISelectAction.Find(window, path) != null;

    static T Read<T>(Tutorial step, string field) => (T)FieldSlot.Find(step.GetType(), field)!.Get(step)!;
}
