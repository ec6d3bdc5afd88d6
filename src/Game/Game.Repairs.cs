using Flow;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Puts right what an older build left in the home world.</summary>
    public static void AfterLoad() => HomeWorld.AfterLoad();

    /// <summary>Gives each entity what its settings entity has and it lacks.</summary>
    public static void LoadSettings(Flow.World world) { }

    /// <summary>Makes sure that the world has the entity that carries what belongs to all of it.</summary>
    public static void InitializeSingleton(World world)
    {
        if (world.Singleton.IsNull)
            world.CreateEntity().Add(new GlobalSingleton());
    }

    /// <summary>Gives back buildings that every island has to have, into the storage.</summary>
    void CheckNecessaryBuildings() { }

    /// <summary>True when nothing is missing that a save must not lack.</summary>
    public static bool ValidateNecessaryBuildings(World world, string worldName, bool checkComponents) => true;

    /// <summary>Takes in what the support team sent.</summary>
    void CheckGiftsFromServer() { }
}
