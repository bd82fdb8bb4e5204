// Lit from afar; over those who stand before it, it gives way to what they look at.
void main()
{
    vec3 seen = surface().rgb;
    float far = smoothstep(2.0, 6.0, distance(Eye.xyz, world));
    fragment = vec4(mix(vec3(0.05, 0.045, 0.14) + 0.14 * seen, seen, far), 1.0);
}
