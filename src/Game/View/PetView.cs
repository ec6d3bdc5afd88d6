namespace VazuZududuv;

// Not built yet.
/// <summary>A pet on the field.</summary>
public class PetView : AnimalView
{
    public new struct Added : IEventAdded<PetView>;
}
