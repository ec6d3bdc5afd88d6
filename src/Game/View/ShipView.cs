using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A ship on the sea.</summary>
public class ShipView : Behaviour, IViewComponent;
