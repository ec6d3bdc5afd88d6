// The picture as frosted glass: where it is, the blurred background shows through in its colours.
uniform sampler2D _BlurTex;

void main()
{
    color = texture(_MainTex, uv) * tint;
    color.rgb *= texture(_BlurTex, screen).rgb;
}
