using Newtonsoft.Json.Linq;

namespace VazuZududuv;

// What the support team sends a player: it adds, takes away or sets amounts, and can bring buildings and decorations.
public sealed partial class Game
{
    const string GiftPackage = "u_support";

    /// <summary>The most that one gift can say of a resource, and of a building.</summary>
    const int MaxGiftAmount = 1_000_000;
    const int MaxGiftObjects = 100;

    public enum SupportGiftAction { AddResource = 10, WithdrawResource = 20, SetResource = 30 }

    public static SupportGiftAction GetSupportGiftAction(int actionCode) =>
        actionCode is 20 or 30 ? (SupportGiftAction)actionCode : SupportGiftAction.AddResource;

    static void CheckGiftsFromServer()
    {
        if (!Server.IsStarted || !Server.TryGetPackage(GiftPackage, out var package) || package!["ObjectBundle"] is not JArray { Count: > 0 } gifts)
            return;
        foreach (var gift in gifts.ToList())
            if (gift is not JObject known || TakeGift(known))
                gift.Remove();
        Server.SetPackage(GiftPackage, package);
    }

    /// <summary>
    /// Gives the player all of it, once, or nothing when it makes no sense. False while the game can't be saved: then the
    /// gift has to wait, or it would be gone with the next start. The server has the save before it hears that the gift was
    /// taken, or it would be gone on another computer.
    /// </summary>
    public static bool TakeGift(JObject gift)
    {
        try
        {
            var id = JsonUtils.GetValueSafe<int>(gift, "id");
            var key = $"{Server.SupportID} {id}";
            var known = HomeWorld.Singleton.Match(out TakenGifts taken) ? taken.Keys : [];
            if (!known.Contains(key))
            {
                if (!SaveForce())
                    return false;
                ApplyGift(gift);
                HomeWorld.Singleton.Set(new TakenGifts([.. known, key]));
                SaveForce();
                UploadSave(force: true);
            }
            Server.ConfirmSupportResource(id);
        }
        catch (Exception exception) when (exception is Newtonsoft.Json.JsonException or FormatException or OverflowException or InvalidCastException)
        {
            Log.Error($"A gift can't be read: {exception.Message}");
        }
        return true;
    }

    static void ApplyGift(JObject gift)
    {
        var action = GetSupportGiftAction(JsonUtils.GetValueSafe<int>(gift, "value_action"));
        var (resources, objects) = (new ItemsSet(), new Dictionary<string, int>());
        foreach (var item in JsonUtils.GetListSafe<GiftItem>(gift, "items"))
        {
            var least = action == SupportGiftAction.SetResource ? 0 : 1;
            if (item.quantity < least || item.name == null)
                continue;
            if (BalanceManager.ResourcesBalance.GetDescription(item.name) is { } description)
            {
                var before = resources.TryGetValue(description.Name!, out var meta) ? meta.Count : 0;
                resources[description.Name!] = ResourcesSettings.CreateResourceMeta(description.AssetGuid, Math.Min(before + Math.Min(item.quantity, MaxGiftAmount), MaxGiftAmount));
            }
            else if (action == SupportGiftAction.AddResource)
                objects[item.name] = Math.Min(item.quantity, MaxGiftObjects);
        }

        switch (action)
        {
            case SupportGiftAction.WithdrawResource:
                Resource.RemoveWithoutAnalytics(resources);
                break;
            case SupportGiftAction.SetResource:
                Resource.SetValue(resources);
                break;
            default:
                var entities = new Dictionary<Entity, int>();
                foreach (var (name, count) in objects)
                {
                    var entity = Entity.Null;
                    for (var i = 0; i < count; i++)
                        entity = TryToAddGiftItemAsBuildingOrDecor(name);
                    if (!entity.IsNull)
                        entities.Add(entity, count);
                }
                Resource.Add(resources, "support_gift", IncomeSource.Reward, UpdateMode.Model);
                SingletonWindowBehaviour.GetInstance<SupportDialog>().Show(resources, entities, (string?)(gift["title"] as JValue), (string?)(gift["text"] as JValue));
                break;
        }
    }

    /// <summary>Puts a building or a decoration into the storage at home; the null entity when there is none of that id.</summary>
    static Entity TryToAddGiftItemAsBuildingOrDecor(string giftItemName)
    {
        if (!Settings.TryGet(giftItemName, out Entity settings) || !settings.Has<BuildingBalance>() && !settings.Has<DecorBalance>())
            return Entity.Null;
        var entity = HomeWorld.CreateEntity(settings);
        Store(entity, entity.Has<DecorBalance>() ? Collections.Types.Decor : Collections.Types.Buildings);
        return entity;
    }

    sealed class GiftItem
    {
        public string? name = null;
        public int quantity = 0;
    }
}
