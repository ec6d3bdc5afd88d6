// Passes 0 and 1 blur, the second more widely; pass 2 lays a blurred picture over the sharp one.
uniform float _BlurAmount = 1.0;
uniform sampler2D _BlurTex;
uniform float _Opacity = 1.0;

void main()
{
#if PASS == 2
    color = mix(texture(_MainTex, uv), texture(_BlurTex, uv), _Opacity) * tint;
#else
    vec2 offset = (PASS == 0 ? 1.0 : 3.0) * _BlurAmount / vec2(textureSize(_MainTex, 0));
    vec4 sum = texture(_MainTex, uv) * 4.0;
    sum += (texture(_MainTex, uv + vec2(offset.x, 0.0)) + texture(_MainTex, uv - vec2(offset.x, 0.0))) * 2.0;
    sum += (texture(_MainTex, uv + vec2(0.0, offset.y)) + texture(_MainTex, uv - vec2(0.0, offset.y))) * 2.0;
    sum += texture(_MainTex, uv + offset) + texture(_MainTex, uv - offset);
    sum += texture(_MainTex, uv + vec2(offset.x, -offset.y)) + texture(_MainTex, uv + vec2(-offset.x, offset.y));
    color = sum / 16.0 * tint;
#endif
}
