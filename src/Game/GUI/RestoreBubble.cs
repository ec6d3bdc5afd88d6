using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The button that restores an object, with its price.</summary>
public class RestoreBubble : Behaviour, IViewComponent;
