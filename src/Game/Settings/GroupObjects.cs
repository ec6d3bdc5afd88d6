namespace VazuZududuv;

/// <summary>Obstacles that count as one for a quest's goal. The first lends its picture.</summary>
public class ObstacleGroupObjects : DataAsset
{
    [Field] List<ObstacleObjectSettings> settingsObjects = [];

    public IReadOnlyList<ObstacleObjectSettings> SettingsObjects => settingsObjects;
}

/// <summary>Resources that count as one for a quest's goal. The first lends its picture.</summary>
public class ResourceGroupObjects : DataAsset
{
    [Field] List<ResourceSettings> settingsObjects = [];

    public IReadOnlyList<ResourceSettings> SettingsObjects => settingsObjects;
}
