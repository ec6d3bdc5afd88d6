// Shows the largest ellipse that fits into the picture.
void main()
{
    float distance = length(extra * 2.0 - 1.0);
    color = texture(_MainTex, uv) * tint * clamp((1.0 - distance) / fwidth(distance) + 0.5, 0.0, 1.0);
}
