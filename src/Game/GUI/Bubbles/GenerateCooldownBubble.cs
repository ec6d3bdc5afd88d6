namespace VazuZududuv;

// Not built yet.
/// <summary>Shows how long a generator still rests.</summary>
public class GenerateCooldownBubble : Behaviour, IViewComponent;
