namespace VazuZududuv;

/// <summary>
/// Bundles that are on sale for a while. Every offer of the design data has one entity in the home world, and the marks on it
/// are its whole state. Offers are chosen only when somebody asks for it with <see cref="CheckOffers"/>.
/// </summary>
public static partial class OffersSystem
{
    const float ShowOfferPercent = 0.5f;
    const float ShowPiggyPercent = 0.5f;

    /// <summary>Seconds from coming home until an offer shows itself.</summary>
    const float OfferPanelDelay = 3;

    /// <summary>Seconds from the start of a sale until its window opens.</summary>
    const float ActivationDelay = 2;

    static World Home => Game.HomeWorld;

    public static void Initialize()
    {
        foreach (var (name, description) in Game.BalanceManager.OffersBalance)
            if (!KeepOneEntity(name) && description.Type is not (OfferType.Daily or OfferType.Predefined))
                CreateOffer(name, description.Type);
        foreach (var id in Game.BalanceManager.DailyOffers.Offers.Keys)
            if (!KeepOneEntity(id))
                CreateOffer(id, OfferType.Daily);
    }

    /// <summary>False when the name has no entity at all. Predefined offers have one for each giver.</summary>
    static bool KeepOneEntity(string name)
    {
        var listed = Home.Offers[new Offer(name)].ToList();
        foreach (var twin in listed.SkipLast(1).Where(static entity => !entity.Has<PredefinedOfferTag>()))
            twin.Destroy(imidiatly: true);
        return listed.Count > 0;
    }

    static void CreateOffer(string name, OfferType type)
    {
        var entity = CreateOffer(name);
        entity.Add(new WaitForConditionsTag());
        switch (type)
        {
            case OfferType.Usual:
                entity.Add(new UsualOfferTag());
                break;
            case OfferType.Daily:
                entity.Add(new DailyOfferTag());
                break;
            case OfferType.PiggyBank:
                entity.Add(new PiggyBankTag());
                SetFill(entity, 0);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(type), type, $"The offer {name} is of no known type.");
        }
    }

    internal static Entity CreateOffer(string name)
    {
        var entity = Home.CreateEntity();
        entity.Add(new Offer(name));
        entity.Add(new Serializable(nameof(Collections.Types.Offers)));
        return entity;
    }

    public static void Process(World world)
    {
        PredefinedOffersSystem.Process(world);

        // An offer that runs out while it is being paid for waits for the store's answer, over a restart too.
        if (Game.IAP is not { IsSettling: true })
            world.Group<Offer, ActiveTag, Without<Timer>>().ForeachDeprecated(static offer =>
            {
                if (!offer.Has<PiggyBankTag>() || IsLastChanceOver(offer))
                    OnOfferTimeExpire(offer);
            });
        world.Group<Offer, CooldownTag, Without<Timer>>().ForeachDeprecated(static offer => offer.Remove<CooldownTag>());
        world.Group<Offer, ActiveTag, PiggyBankTag>().ForeachDeprecated(FillPiggyBank);
        if (NeedCheckOffers(world))
        {
            CheckAndRunDailyOffers();
            CheckAndRunOffer<UsualOfferTag>(world, packet: false);
            CheckAndRunOffer<PiggyBankTag>(world, packet: false);
        }
    }

    static bool NeedCheckOffers(World world)
    {
        var requests = world.Group<CheckOffers>();
        if (!requests.HasEntities())
            return false;
        requests.ForeachDeprecated(static request => request.Destroy(imidiatly: true));
        return true;
    }

    /// <summary>Now and then one of the things on sale shows itself.</summary>
    public static void OnBaseLoaded()
    {
        var (daily, usual, piggyBank) = (GetOfferEntity<DailyOfferTag>(), GetOfferEntity<UsualOfferTag>(), GetOfferEntity<PiggyBankTag>());
        if (!(usual.IsNull && daily.IsNull) && Dice.Happens(ShowOfferPercent))
            Game.CurrentWorld.CallAfter(OfferPanelDelay, usual.IsNull ? OpenDailyOffersDialogIfNeed : () => OffersDialog.OpenUnasked(usual));
        else if (!piggyBank.IsNull && Dice.Happens(ShowPiggyPercent))
            Game.CurrentWorld.CallAfter(OfferPanelDelay, () => PiggyBankDialog.OpenUnasked(piggyBank));
    }

    // ---- the beginning and the end of a sale

    public static void ActivateOffer(Entity entity, OfferDescription description)
    {
        entity.Remove<WaitForConditionsTag>();
        entity.Remove<Multi<Purchased>>();
        entity.Remove<TimeExpiredTag>();
        PutOnSale(entity, description);
        if (description.Type == OfferType.PiggyBank)
            Game.CurrentWorld.CallAfter(ActivationDelay, () => PiggyBankDialog.OpenUnasked(entity));
        else
            LateOpenDailyQuestsDialog();

        if (!Home.Singleton.Match(out OffersHistory history))
            return;
        var type = description.Type.ToString();
        (history.PreviousOffers ??= []).TryAdd(type, []);
        history.PreviousOffers[type].Add(description.Name);
        Home.Singleton.Set(history);
    }

    internal static void PutOnSale(Entity entity, OfferDescription description)
    {
        var untilEnd = description.TimestampEnd - Game.GetServerTimeStamp();
        var seconds = description.TimestampEnd > 0 && untilEnd > 0 ? untilEnd
            : description is { Type: OfferType.Daily, Duration: >= (int)TimeSpan.SecondsPerDay } ? TimeSpan.SecondsPerDay - (long)Time.LocalNow.TimeOfDay.TotalSeconds
            : description.Duration;
        entity.Set(new Timer(TimeSpan.FromSeconds(seconds)));
        entity.Set(new ActiveTag());
        Game.Save();
    }

    /// <summary>The timer stays, and while it runs no other offer of the kind comes.</summary>
    public static void DeactivateOffer(Entity entity)
    {
        entity.Remove<ActiveTag>();
        if (Home.Singleton.Match(out OffersHistory history) && DescriptionOf(entity) is { } description)
        {
            (history.OffersFinishTime ??= [])[description.Name] = Game.GetServerTimeStamp();
            Home.Singleton.Set(history);
        }
        Home.CreateEntity().Add(new CheckOffers());
    }

    public static void OnOfferTimeExpire(Entity entity)
    {
        if (entity.Has<PredefinedOfferTag>())
        {
            PredefinedOffersSystem.OnOfferTimeExpire(entity);
            return;
        }
        DeactivateOffer(entity);
        entity.Set(new TimeExpiredTag());
        if (DescriptionOf(entity) is { Cooldown: > 0 and var cooldown })
        {
            entity.Set(new Timer(cooldown));
            entity.Set(new CooldownTag());
        }
        ReportPiggyBankEnd(entity, bought: false);
        entity.Remove<Resource>();
        Game.Save();
    }

    /// <summary>Forgets which offers of that type were put on sale last. The bonus belongs to the daily ones alone.</summary>
    public static void CleanHistory(ref OffersHistory history, string typeName)
    {
        (history.PreviousOffers ??= []).GetValueOrDefault(typeName)?.Clear();
        if (typeName == nameof(OfferType.Daily))
            history.BonusCollected = false;
    }

    static void CleanHistory(OfferType type)
    {
        if (!Home.Singleton.Match(out OffersHistory history))
            return;
        CleanHistory(ref history, type.ToString());
        Home.Singleton.Set(history);
    }

    // ---- looking things up

    /// <summary>The offer of that kind which is on sale now; of several the last.</summary>
    public static Entity GetOfferEntity<T>() where T : IFilter
    {
        var last = Entity.Null;
        foreach (var entity in Home.Group<Offer, T, ActiveTag>().Enumerate())
            last = entity;
        return last;
    }

    /// <summary>On sale or not.</summary>
    public static Entity GetOfferEntity<T>(string name) where T : IFilter => Home.Offers[new Offer(name)].LastOrDefault(static entity => entity.Has<T>());

    public static List<Entity> GetAllOfferEntities<T>() where T : IFilter => [.. Home.Group<Offer, T, ActiveTag>().Enumerate()];

    /// <summary>Null when the design data no longer knows the offer.</summary>
    public static OfferDescription? DescriptionOf(Entity entity) => entity.Match(out Offer offer) ? offer.GetBalance() : null;

    /// <summary>The names of the offers of that type which were put on sale together last; null before the first.</summary>
    public static IReadOnlyList<string>? GetBatch(OfferType type) =>
        Home.Singleton.Match(out OffersHistory history) ? history.PreviousOffers?.GetValueOrDefault(type.ToString()) : null;

    public static void Forget() => (_wasShown, _pressed) = (false, Entity.Null);
}
