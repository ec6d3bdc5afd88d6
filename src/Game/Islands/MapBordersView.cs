namespace VazuZududuv;

/// <summary>The frame around the map.</summary>
public class MapBordersView : ModuleBehaviour;
