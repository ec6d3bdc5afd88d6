namespace VazuZududuv;

/// <summary>The views of the entity change at once in this frame, without fading or moving.</summary>
public struct FastView : IEvent, IViewComponent;
