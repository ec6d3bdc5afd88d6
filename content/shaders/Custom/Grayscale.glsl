#define KEEPS_ALPHA
void main()
{
    color = texture(_MainTex, uv) * tint;
    color.rgb = vec3(brightness(color.rgb));
}
