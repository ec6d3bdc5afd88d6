// The sea: a tile of water that sways, under light and shade that drift over it in large patches.
uniform vec2 _TileSize = vec2(5.12, 2.56);

void main()
{
    vec2 sway = 0.07 * vec2(sin(position.y * 1.7 + time * 0.6), sin(position.x * 1.3 + time * 0.45));
    vec2 drift = vec2(time * 0.06, 0.0);
    color = texture(_MainTex, (position + sway + drift) / _TileSize) * tint;

    float patches = sin(position.x * 0.31 + time * 0.11 + 1.7 * sin(position.y * 0.23 - time * 0.05))
        * sin(position.y * 0.47 - time * 0.09 + 1.3 * sin(position.x * 0.17 + time * 0.04));
    color.rgb += patches * vec3(0.02, 0.045, 0.04);

    // Less than a step of colour, differing from pixel to pixel: else the soft patches show edges.
    color.rgb += (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5) / 255.0;
}
