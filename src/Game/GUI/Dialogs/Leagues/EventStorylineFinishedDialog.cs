namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that the story of an event's island is over.</summary>
public class EventStorylineFinishedDialog : Behaviour
{
    /// <param name="last">No other island follows.</param>
    public static void Open(bool last) { }
}
