namespace VazuZududuv;

public struct Pet : IComponent, ISerializable
{
    // States: it gathers energy, is full while a countdown still runs, is ready, or has just arrived with full energy.
    public const int Gathering = 0, Full = 1, Ready = 2, Fresh = 3;

    public int Energy;
    public int State;

    /// <summary>It has just arrived, with full energy.</summary>
    public readonly bool IsNew => State == Fresh;

    public static Pet Create(PetDescription description) => new() { Energy = description.MaxEnergy, State = Fresh };

    /// <summary>The pet has given its energy away. It gathers anew, and rests meanwhile.</summary>
    public static void StartGathering(Entity petEntity)
    {
        if (!petEntity.Match(out PetDescription description))
            return;
        petEntity.Set(new Pet { State = Gathering });
        petEntity.Set(new Timer(TimeSpan.FromMinutes(description.CoolDown)));
        Game.Save();
    }

    /// <summary>Feeds a gathering pet. When it is full, its countdown passes to the object that shows it.</summary>
    public static void AddEnergy(Entity entity, Entity petEntity, int count)
    {
        if (!petEntity.Match(out Pet pet) || !petEntity.Match(out PetDescription description) || pet.State != Gathering)
            return;

        pet.Energy += count;
        if (pet.Energy >= description.MaxEnergy)
        {
            pet.Energy = description.MaxEnergy;
            if (petEntity.Match(out Timer timer))
            {
                pet.State = Full;
                entity.Set(timer);
            }
            else
                pet.State = Ready;
        }
        petEntity.Set(pet);
    }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Energy, "Energy");
        serializer.Serialize(ref State, "State");
    }
}

/// <summary>Asks for the animals to be checked: the player may have earned new ones.</summary>
public struct CheckAnimals : IComponent;
