// 0: grey, 1: all colours.
#define KEEPS_ALPHA
uniform float _Saturation = 1.0;

void main()
{
    color = texture(_MainTex, uv) * tint;
    color.rgb = mix(vec3(brightness(color.rgb)), color.rgb, _Saturation);
}
