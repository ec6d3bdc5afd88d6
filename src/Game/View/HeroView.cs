using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A hero on the field.</summary>
public class HeroView : Behaviour, IViewComponent;
