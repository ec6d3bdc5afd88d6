using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A finished resource over its object, waiting for a tap.</summary>
public class FlyResourceView : Behaviour, IMultiViewComponent;
