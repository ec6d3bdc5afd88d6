namespace TestScenes;

public static partial class States
{
    /// <summary>At a level, with the animals that it allows. They arrive in the next frame.</summary>
    public static State WithAnimalsOfLevel(int level) => AtLevel(level) + new State("with animals", static () => Game.HomeWorld.CreateEntity().Add(new CheckAnimals()));

    /// <summary>A pet, such as "toast", has just been earned.</summary>
    public static State WithNewPet(string id) => new($"new pet {id}", () => AddPet(id, Pet.Create));

    /// <summary>A pet whose rest has just begun, with some energy gathered.</summary>
    public static State WithPet(string id, int energy) => new($"{id} with {energy} energy", () =>
    {
        var pet = AddPet(id, static _ => default);
        Pet.StartGathering(pet);
        foreach (var (shown, link) in Game.CurrentWorld.Group<PetDescription>().Enumerate<Link>())
            if (link.Entity == pet)
                Pet.AddEnergy(shown, pet, energy);
    });

    static Entity AddPet(string id, Func<PetDescription, Pet> getState)
    {
        Game.Settings.TryGet(id, out Entity kind);
        var pet = Game.HomeWorld.CreateEntity(kind);
        pet.Set(getState(Game.BalanceManager.GetDescription<PetDescription>(GuidOf(id))));
        Game.FieldView!.OnActivated();
        return pet;
    }
}
