namespace VazuZududuv;

// Not built yet.
/// <summary>One marker of a path that leads the player to an object.</summary>
public class Waypoint : Behaviour, IMultiViewComponent;
