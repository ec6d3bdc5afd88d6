namespace VazuZududuv;

// Not built yet.
/// <summary>A gift for every day. There is no calendar yet.</summary>
public class CalendarGiftSystem
{
    public void Initialize() { }

    public void CheckGiftAvailable() { }
}
