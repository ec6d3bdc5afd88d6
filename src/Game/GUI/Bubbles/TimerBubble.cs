namespace VazuZududuv;

// Not built yet.
/// <summary>Shows an object's countdown.</summary>
public class TimerBubble : BaseBubble;
