using Engine;

namespace VazuZududuv;

/// <summary>The quests and stages that code names.</summary>
public class QuestsSettings : DataAsset;
