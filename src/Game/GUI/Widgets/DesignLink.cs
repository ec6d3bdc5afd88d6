namespace VazuZududuv;

/// <summary>Tells whoever edits a template where its design is drawn. The game doesn't read it.</summary>
public sealed class DesignLink : Behaviour
{
    [Field] public string Link { get; set; } = "";
}

/// <summary>Tells whoever edits the shared styles where their design is drawn.</summary>
public sealed class DesignStyles : DataAsset
{
    [Field] public string Link { get; set; } = "";
}
