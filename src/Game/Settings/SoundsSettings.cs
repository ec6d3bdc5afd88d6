using Engine;

namespace VazuZududuv;

/// <summary>The game's sounds.</summary>
public partial class SoundsSettings : DataAsset;
