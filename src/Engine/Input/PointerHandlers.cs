namespace Engine;

// The events of one press come in this order: down, potential drag, begin drag, drag ..., up, click, drop, end drag.
// Each goes to the nearest object at or above the element that was hit on which a running behaviour handles it.
// A press that became a drag gives no click. Where another object takes over the drag, such as a list whose button was
// pressed, the up comes to the pressed one at that moment.

public interface IPointerEnterHandler { void OnPointerEnter(PointerEvent pointer); }
public interface IPointerExitHandler { void OnPointerExit(PointerEvent pointer); }
public interface IPointerDownHandler { void OnPointerDown(PointerEvent pointer); }
public interface IPointerUpHandler { void OnPointerUp(PointerEvent pointer); }
public interface IPointerClickHandler { void OnPointerClick(PointerEvent pointer); }

/// <summary>Told of a press that may become a drag: the moment to stop what still moves. Needs a drag handler beside it.</summary>
public interface IPotentialDragHandler { void OnPotentialDrag(PointerEvent pointer); }
public interface IBeginDragHandler { void OnBeginDrag(PointerEvent pointer); }

/// <summary>Called every frame of a drag, also while the pointer rests.</summary>
public interface IDragHandler { void OnDrag(PointerEvent pointer); }
public interface IEndDragHandler { void OnEndDrag(PointerEvent pointer); }

/// <summary>Something else was let go over this element; see <see cref="PointerEvent.Dragged"/>.</summary>
public interface IDropHandler { void OnDrop(PointerEvent pointer); }
public interface IScrollHandler { void OnScroll(PointerEvent pointer); }

public enum PointerEventKind { Enter, Exit, Down, Up, Click, PotentialDrag, BeginDrag, Drag, EndDrag, Drop, Scroll }
