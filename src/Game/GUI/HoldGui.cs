using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The ring that fills while the player holds an object.</summary>
public class HoldGui : Behaviour, IViewComponent;
