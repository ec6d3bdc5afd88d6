namespace VazuZududuv;

// Not built yet.
/// <summary>The small quests of an island, or those of an event. There are none yet.</summary>
public class SideQuests
{
    public bool IsSideQuestEnded() => true;

    public void OnWorldLoaded() { }

    public void Close(Entity entity) { }
}
