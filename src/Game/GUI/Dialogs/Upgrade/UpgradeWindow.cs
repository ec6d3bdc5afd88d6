namespace VazuZududuv;

/// <summary>Builds and upgrades. Nothing can be built yet.</summary>
public class UpgradeWindow : WindowBehaviour;
