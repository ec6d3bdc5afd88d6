// Letters from a distance field: extra.x says how near to the letter's edge the paint begins, extra.y how softly.
void main()
{
    float distance = texture(_MainTex, uv).r;
    float softness = fwidth(distance) + extra.y + 0.0001;
    color = tint * clamp((distance - extra.x) / softness + 0.5, 0.0, 1.0);
}
