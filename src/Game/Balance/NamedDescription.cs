namespace VazuZududuv;

public interface INamedDescription
{
    string Name { get; }
    Guid AssetGuid { get; }
}

/// <summary>A record of the design data.</summary>
public class NamedDescription : INamedDescription
{
    public string Name { get; set; } = null!;

    /// <summary>The settings object that the record belongs to.</summary>
    public Guid AssetGuid { get; set; }

    /// <summary>A: for everybody; B: only for that half of the players.</summary>
    public AbGroupType GroupType { get; set; }
}

/// <summary>A record that stands on the entities of its settings object.</summary>
public class BalanceDescription : NamedDescription, IComponent;
