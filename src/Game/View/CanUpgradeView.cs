using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The mark over an object that can be upgraded.</summary>
public class CanUpgradeView : Behaviour, IViewComponent;
