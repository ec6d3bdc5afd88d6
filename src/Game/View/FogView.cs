using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The cloud over a closed part of the island.</summary>
public class FogView : Behaviour, IViewComponent;
