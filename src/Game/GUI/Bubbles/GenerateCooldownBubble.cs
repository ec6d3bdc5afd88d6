namespace VazuZududuv;

/// <summary>Shows how long a generator still rests.</summary>
public class GenerateCooldownBubble : Behaviour, IViewComponent;
