namespace VazuZududuv;

// Not built yet.
/// <summary>Builds and upgrades. Nothing can be built yet.</summary>
public class UpgradeWindow : WindowBehaviour;
