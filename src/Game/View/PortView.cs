using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The port, which works while a ship is in.</summary>
public class PortView : Behaviour, IViewComponent;
