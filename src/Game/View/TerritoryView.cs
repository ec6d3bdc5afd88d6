using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A territory that can be taken.</summary>
public class TerritoryView : Behaviour, IViewComponent;
