// Folds of cloth over which two spots of light wander, in the colours of the room.
uniform vec4 _LeftSpot = vec4(1.0);
uniform vec4 _RightSpot = vec4(1.0);

vec3 spot(vec3 tint, float phase)
{
    vec2 middle = vec2(0.6 * sin(Clock.x * 0.8 + phase), 0.42 + 0.16 * sin(Clock.x * 1.3 + phase));
    return toLight(tint) * smoothstep(0.45, 0.05, length(world.xy - middle));
}

const float FOLD = 0.12; // metres from one to the next

void main()
{
    float across = fract(world.x / FOLD + 0.5) * 2.0 - 1.0;
    vec3 facing = vec3(across, 0.0, -sqrt(1.0 - across * across)); // half round, towards the lane
    vec3 light = vec3(0.0);
    for (int i = 0; i < LAMPS; ++i) {
        vec3 way = LampPlaces[i].xyz - world;
        float near = clamp(1.0 - length(way) / max(LampPlaces[i].w, 1e-4), 0.0, 1.0);
        light += LampColors[i].rgb * near * near * max(dot(normalize(way), facing), 0.0);
    }
    vec3 cloth = toLight(surface().rgb);
    float fold = 0.25 + 0.75 * facing.z * facing.z;
    light = cloth * (1.8 + 3.0 * light) + (cloth + 0.06) * (spot(_LeftSpot.rgb, 0.0) + spot(_RightSpot.rgb, 2.6));
    fragment = vec4(toPicture(light * fold), 1.0);
}
