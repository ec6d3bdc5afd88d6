namespace VazuZududuv;

// Not built yet.
/// <summary>The switches for testing.</summary>
public class CheatPanel : PanelBehaviour;
