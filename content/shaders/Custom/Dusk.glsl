// What is locked: grey with a violet tint.
void main()
{
    color = texture(_MainTex, uv) * tint;
    color.rgb = mix(vec3(0.36, 0.31, 0.46) * color.a, vec3(0.90, 0.88, 0.94) * color.a, brightness(color.rgb) / max(color.a, 0.001));
}
