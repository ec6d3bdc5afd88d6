// The sea: a tile of small waves that sways, under light and shade that drift over it in large patches. The waves come
// and go with the patches, so that the eye finds no tile.
uniform vec2 _TileSize = vec2(5.12, 2.56);

// What this sea's colour has more than the tile's.
uniform vec4 _Shift = vec4(0.0);

const vec3 Calm = vec3(0.184, 0.655, 0.827);

// Like a sine with the period 1, and much cheaper where there is no graphics card.
vec4 swell(vec4 phase)
{
    vec4 t = 2.0 * fract(phase) - 1.0;
    return 4.0 * t * (1.0 - abs(t));
}

void main()
{
    vec4 bend = swell(position.yxyx * vec4(0.23, 0.17, 0.043, 0.031) + time * vec4(0.09, 0.07, -0.008, 0.006));
    vec4 patches = swell(position.xyxy * vec4(0.037, 0.071, 0.083, 0.151) + bend.zwwz * vec4(0.25, 0.2, 0.45, 0.4) + time * vec4(0.012, -0.01, -0.03, 0.024));

    vec3 waves = texture(_MainTex, (position + 0.07 * bend.xy + bend.zw * vec2(0.9, 0.25) + vec2(time * 0.06, 0.0)) / _TileSize).rgb;
    vec3 water = mix(Calm, waves, clamp(0.45 + 1.1 * patches.z * patches.w, 0.0, 1.0));
    water += (patches.x * patches.y + 0.3 * patches.z * patches.w) * vec3(0.025, 0.045, 0.03);

    // Less than a step of colour, differing from pixel to pixel: else the soft patches show edges.
    water += (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5) / 255.0;
    color = vec4(water + _Shift.rgb, 1.0) * tint;
}
