// A band of light that runs over the picture while _GlarePos goes from 0 to 1. It is outside at both ends.
#define KEEPS_ALPHA
uniform float _GlarePos = 0.0;
uniform float _GlareSize = 2.0;

void main()
{
    color = texture(_MainTex, uv) * tint;
    float halfWidth = 0.08 * _GlareSize;
    float along = extra.x + extra.y * 0.35;
    float center = mix(-halfWidth, 1.35 + halfWidth, _GlarePos);
    float light = 1.0 - smoothstep(0.0, halfWidth, abs(along - center));
    color.rgb = mix(color.rgb, vec3(color.a), light * 0.7);
}
