using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The buttons over an object that is being placed.</summary>
public class ConfirmGui : Behaviour, IViewComponent;
