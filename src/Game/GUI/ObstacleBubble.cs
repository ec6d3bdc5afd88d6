using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The button that removes an obstacle, with its price.</summary>
public class ObstacleBubble : Behaviour, IViewComponent;
