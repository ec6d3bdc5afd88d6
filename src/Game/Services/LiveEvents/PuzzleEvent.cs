namespace VazuZududuv;

// Not built yet.
/// <summary>The picture puzzle. It is not running yet.</summary>
public class PuzzleEvent
{
    public bool IsActive => false;
    public bool IsOnline => false;

    public void Initialize() { }

    public void Update() { }

    public void OnLevelUp() { }

    public void ConvertToPuzzlePoints(Guid resource, int amount, Analytics.Source reason) { }
}
