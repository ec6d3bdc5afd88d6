using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>Tells that a friend waits to play.</summary>
public class Match3Bubble : Behaviour, IViewComponent;
