namespace VazuZududuv;

// Not built yet.
/// <summary>Tells about an object what only its makers want to know.</summary>
public class DebugBubble : BaseBubble;
