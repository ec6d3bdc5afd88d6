// A colour laid over the picture: without alpha it changes nothing, with full alpha only the outline remains.
#define KEEPS_ALPHA
uniform vec4 _Color = vec4(0.0);

void main()
{
    color = texture(_MainTex, uv) * tint;
    color.rgb = mix(color.rgb, _Color.rgb * color.a, _Color.a);
}
