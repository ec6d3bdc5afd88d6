using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A running quest at the edge of the screen.</summary>
public class QuestPanelItem : Behaviour, IViewComponent;
