namespace VazuZududuv;

/// <summary>Shows an object's countdown.</summary>
public class TimerBubble : Behaviour, IViewComponent;
