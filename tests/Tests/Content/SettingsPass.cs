/*
 * Loads each asset that is a settings object and compares it with the JSON it came from, so that a
 * report can point to the line of the component at fault. Guids, ids, resources and text keys are
 * gathered in the shared Check, where duplicates show up because an earlier object has already
 * entered its own. The checks run from general to special and return early for objects that have
 * no id or need no name.
 */
using System.Numerics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using SettingsObject = Flow.SettingsObject;

namespace Tests;

/// <summary>Every settings object has a Guid and an id of its own, components that it takes, and a name.</summary>
sealed class SettingsPass : ContentPass
{
    public override void Run()
    {
        foreach (var key in Assets.Keys)
            if (Assets.Load<object>(key) is SettingsObject settings)
                CheckSettingsObject(settings, Assets.PathOf(key)!);
    }

    void CheckSettingsObject(SettingsObject settings, string file)
    {
        var json = DataReader.ReadJson(file)!;
        // An empty guid is reported but not entered, so several of them aren't called duplicates
        // of each other as well.
        if (settings.Guid == Guid.Empty)
            Report(file, json, "A settings object needs a guid of its own.");
        else if (!Check.Guids.TryAdd(settings.Guid, settings.Key))
            Report(file, json["guid"]!, $"{settings.Key} has the guid of {Check.Guids[settings.Guid]}.");
        foreach (var component in settings.Components)
            if (!settings.IsComponentType(component.GetType()))
                Report(file, ComponentIn(json, component.GetType().Name), $"{settings.GetType().Name} takes no {component.GetType().Name}.");

        // Drawn about its middle, it would stand on the cell in front of its own.
        if (settings.Match(out Size size) && settings.Match(out PrefabLazyLoad view) && view.RuntimeKey?.Split('[', ']') is [not "Field/Drop", var drawing, _]
            && Sprites.Find(drawing) is { } sprite && (sprite.Footprint != new Vector2(size.x, size.y) || sprite.Outline.Length == 0))
            Report(file, ComponentIn(json, nameof(Size)), $"The picture \"{drawing}\" needs data-footprint=\"{size.x}x{size.y}\", with its origin at the front corner.");

        if (!settings.Match(out ID id))
            return;
        // The id is entered by the same call that tests it: Add gives false for the second object,
        // and that one is reported.
        if (!Check.Ids.Add(id.Value))
            Report(file, ComponentIn(json, nameof(ID)), $"There are two objects with the id \"{id}\".");
        if (settings is ResourceSettings)
            Check.Resources.Add(id.Value);

        // A jigsaw goes by the title of its picture, whatever its lap.
        if (settings is PuzzleObjectSettings && settings.Match(out GuiImageLazyLoad picture))
        {
            Check.Uses.Add(new KeyUse(KeyKind.Text, picture.RuntimeKey!, file, 1));
            return;
        }

        // What the player meets has a name and a line about it.
        if (settings is AvatarSettings or AvatarFrameSettings or GroundObjectSettings or StaticObjectSettings or EmptyObjectSetting
            or FogObjectSettings or FriendSettings or UtilityObjectSettings)
            return;
        // A LocalizationID takes the place of the id in the key. The description's key is the same
        // with "_descr" added, such as "buildings/x" and "buildings/x_descr".
        var name = (settings is ResourceSettings ? "resources/" : "buildings/") + (settings.Match(out LocalizationID other) ? other.Value : id.Value);
        var line = ((IJsonLineInfo)ComponentIn(json, nameof(ID))).LineNumber;
        Check.Uses.Add(new KeyUse(KeyKind.Text, name, file, line));
        Check.Uses.Add(new KeyUse(KeyKind.Text, name + "_descr", file, line));
        if (settings is IslandSettings)
            Check.Uses.Add(new KeyUse(KeyKind.Text, "common/" + id, file, line));
    }

    /// <summary>
    /// A component is written either as an object with its name as a key or as a bare string. First
    /// throws if neither form is there.
    /// </summary>
    static JToken ComponentIn(JObject json, string name) =>
        json["components"]!.First(component => component is JObject fields ? fields.ContainsKey(name) : (string?)component == name);
}
