namespace VazuZududuv;

/// <summary>The picture of a building at its stage or level, without any work to be seen.</summary>
public class BuildingView : LevelView, IViewComponent;
