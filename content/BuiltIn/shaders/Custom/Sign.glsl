// Lit from afar; over those who stand before it, it gives way to what they look at, and only the row of lights at its
// foot shines on it.
void main()
{
    vec3 seen = surface().rgb;
    float far = smoothstep(2.0, 6.0, distance(Eye.xyz, world));
    float shine = smoothstep(1.3, 0.7, world.y);
    vec3 near = mix(vec3(0.05, 0.045, 0.14) + 0.14 * seen, seen * vec3(0.95, 0.85, 0.75), 0.75 * shine * shine);
    fragment = vec4(mix(near, seen, far), 1.0);
}
