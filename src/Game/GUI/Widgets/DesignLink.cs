namespace VazuZududuv;

/// <summary>Tells whoever edits a template where its design is drawn. The game doesn't read it.</summary>
public sealed class DesignLink : Behaviour
{
    [Field] public string Link { get; set; } = "";
}

/// <summary>The same for the shared styles.</summary>
public sealed class DesignStyles : DataAsset
{
    [Field] public string Link { get; set; } = "";
}
