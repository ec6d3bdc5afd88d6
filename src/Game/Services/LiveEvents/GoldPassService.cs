namespace VazuZududuv;

// Not built yet.
/// <summary>The season pass. There is no season yet.</summary>
public class GoldPassService
{
    public bool IsStarted => Game.HomeWorld.Singleton.Has<GoldPass>();
    public virtual bool IsActive => false;

    public void Update() { }

    public void OnLevelUp() { }

    public void ActivateGoldPass() { }
}
