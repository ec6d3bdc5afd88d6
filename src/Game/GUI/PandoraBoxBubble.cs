using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>Tells that the pandora box can be played.</summary>
public class PandoraBoxBubble : Behaviour, IViewComponent;
