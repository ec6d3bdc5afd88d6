namespace VazuZududuv;

// Not built yet.
/// <summary>Shows that an object needs time.</summary>
public class WaitBubble : Behaviour, IViewComponent;
