namespace Engine;

/// <summary>How a label's text stands.</summary>
/// <param name="Place">The rectangle round its lines, in the label's own space.</param>
/// <param name="FontSize">The size after shrinking.</param>
/// <param name="BreaksWords">A word was too wide for a line, and goes on in the next.</param>
public readonly record struct TextFit(Rect Place, float FontSize, bool BreaksWords);
