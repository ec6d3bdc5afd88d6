using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The cells under an object that is being placed.</summary>
public class MoveView : Behaviour, IViewComponent;
