namespace Engine;

/// <summary>What letters look like, whatever they say. Lengths count in em, the font size.</summary>
/// <param name="OutlineWidth">Of the whole stroke round the letters; half of it lies outside of them.</param>
/// <param name="Drop">How much lower the outline is drawn once more.</param>
readonly record struct TextLook(Color Color, Color Outline, float OutlineWidth, float Drop);
