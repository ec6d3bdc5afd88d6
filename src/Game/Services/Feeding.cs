using System.Numerics;

namespace VazuZududuv;

/// <summary>The deal with an animal or a pet: it gets its food, gives what it has at once, and then rests.</summary>
public static class Feeding
{
    const string HasteItem = "haste_animal";

    public static ResourceMeta? GetFood(Entity creature) =>
        creature.Match(out AnimalBalance animal) ? GetRecipe(animal)?.RequiredItems?.Values.FirstOrDefault()
        : creature.Match(out PetDescription pet) ? pet.FoodResource
        : null;

    static ResourceDescription? GetRecipe(AnimalBalance animal) =>
        animal.ProductionItem is { } product ? Game.BalanceManager.GetDescription<ResourceDescription>(product.Guid) : null;

    /// <param name="from">Where the gains fly from.</param>
    public static void Feed(Entity creature, Vector3 from)
    {
        if (creature.Has<Timer>() || IsAsking || GetFood(creature) is not { } food)
            return;
        if (creature.Match(out AnimalBalance animal))
            Resource.Remove(creature.GetId() ?? "", food, () => OnAnimalFed(creature, animal, from));
        else if (creature.Match(out PetView view) && view.PetEntity.Match(out Pet pet) && pet.State != Pet.Gathering)
            Resource.Remove(creature.GetId() ?? "", food, () => OnPetFed(view, pet.Energy, from));
    }

    /// <summary>A payment waits for the player's answer, and no second one may be lined up behind it.</summary>
    static bool IsAsking =>
        Game.Gui!.WindowManager is var windows && (windows.HasWindowOpenOrQueue(typeof(NoResourcesDialog)) || windows.HasWindowOpenOrQueue(typeof(ConfirmHardDialog)));

    static void OnAnimalFed(Entity creature, AnimalBalance animal, Vector3 from)
    {
        var product = animal.ProductionItem!;
        Give(creature, product.Guid, product.Count, from);
        foreach (var (_, reward) in animal.RequiredResources)
            Give(creature, reward.Guid, reward.Count, from);
        creature.Set(new Timer(GetRecipe(animal)!.Time));

        if (creature.Match(out Settings settings))
            Events.Push(new AnimalFed(settings.Value));
        Events.Push(new CollectEvent(product.Guid, product.Count));
        Events.Push(new ProductionCollectEvent(product.Guid, product.Count));
        Game.Save();

        Game.FieldView!.ResetSelect();
        SelectSystem.SelectEntity(creature);
        if (creature.Match(out AnimalView view))
            view.Eat();
    }

    static void OnPetFed(PetView view, int energy, Vector3 from)
    {
        Give(view.Entity, Game.Settings.Resources.Energy, energy, from);
        view.HidePanel();
        OnPetEmptied(view);
    }

    /// <summary>The player has its energy.</summary>
    public static void OnPetEmptied(PetView view)
    {
        Pet.StartGathering(view.PetEntity);
        view.Fun();
    }

    /// <summary>What fits flies to its counter, the rest lies down beside the giver.</summary>
    static void Give(Entity creature, Guid resource, int count, Vector3 from)
    {
        Resource.SplitOvercapValue(resource, count, out var kept, out var overcap);
        if (kept > 0)
        {
            Resource.Add(resource, kept, creature, IncomeSource.Exchange, UpdateMode.Model);
            Game.Gui!.DropProfit.Drop(from, resource, kept);
        }
        var field = Game.FieldView!;
        field.CreateFieldResource(resource, overcap, field.WorldToFieldPosition((creature.Match(out PrefabView view) ? view.Object.Position : from).XY()));
    }

    /// <summary>Ends the rest for hard currency.</summary>
    public static void Haste(Entity creature)
    {
        if (!IsAsking)
            TimerHaste.Buy(creature, HasteItem, EndRest, (seconds, price) => Analytics.SendOnHasteAnalyticsEvent(HasteItem, creature.GetId() ?? "", seconds, price));
    }

    /// <summary>A pet's countdown runs twice: on its object on the field, and at home.</summary>
    public static void EndRest(Entity creature)
    {
        creature.Remove<Timer>();
        if (creature.Match(out Link link))
            link.Entity.Remove<Timer>();
        Game.Save();
    }
}
