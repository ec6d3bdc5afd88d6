namespace VazuZududuv;

// Not built yet.
/// <summary>Raises the player's level when experience and buildings allow it. No level can be reached yet.</summary>
public class Olimp
{
    public bool AreAllBuildingsCompleted => false;

    public bool IsExperienceCollected => false;

    public void Initialize() { }

    public void LevelUp() { }
}
