using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>How much of an enemy is left.</summary>
public class HealthBubble : Behaviour, IViewComponent;
