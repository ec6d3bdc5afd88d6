namespace VazuZududuv;

/// <summary>The pieces that a road is drawn with.</summary>
public class RoadSettings;
