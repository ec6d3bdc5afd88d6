/*
 * Declares markers without fields: only their presence or absence can carry meaning.
 */
namespace VazuZududuv;

public struct PuzzleObject : IPuzzleSettings;
public struct ColorSettings : IComponent;
public struct BattleTile : IComponent;
public struct Auto : IFieldObjectSettings;
public struct ShowNoDeal : IFieldObjectSettings;
