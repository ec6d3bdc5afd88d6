namespace VazuZududuv;

/// <summary>The main building of the current world has at least this level.</summary>
public class MainBuildingLevel : BaseCondition
{
    [Field] int _level;

    public int Level { get => _level; init => _level = value; }

    public override bool IsTrue()
    {
        foreach (var (_, level) in Game.CurrentWorld.Group<MainBuilding>().Enumerate<Level>())
            if (level.Value >= _level)
                return true;
        return false;
    }
}
