namespace VazuZududuv.Hints;

// Not built yet.
/// <summary>Leads the player to a building, wherever it is: on the field, in the storage or still in the shop.</summary>
public class Building : Hint
{
    public Building(Guid building, int level = 1) { }
}
