// Letters from a distance field: extra.x says how near to the letter's edge the paint begins, extra.y how softly.

// From a distance of 0 to one of 1: (Outside + Inside) * TexelsPerEm of FontGlyph.
const float TexelsAcross = 19.2;

void main()
{
    // From a finer version of the texture than its size asks for: the coarse ones have lost the thin strokes.
    float distance = texture(_MainTex, uv, -1.5).r;

    // The edge is one pixel soft. The distance itself can't tell how much that is: it hardly changes across a thin stroke.
    vec2 texel = uv * vec2(textureSize(_MainTex, 0));
    float texelsPerPixel = sqrt(0.5 * (dot(dFdx(texel), dFdx(texel)) + dot(dFdy(texel), dFdy(texel))));
    float softness = texelsPerPixel / TexelsAcross + extra.y + 0.0001;
    color = tint * clamp((distance - extra.x) / softness + 0.5, 0.0, 1.0);
}
