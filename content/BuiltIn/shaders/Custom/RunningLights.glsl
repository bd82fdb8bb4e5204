// Bulbs above the pins that light up one after the other, from the middle outwards.
void main()
{
    float lit = 0.5 + 0.5 * cos(6.2832 * (abs(world.x) * 2.5 - Clock.x * 0.8));
    fragment = vec4(surface().rgb * mix(0.3, 1.0, smoothstep(0.3, 0.8, lit)), 1.0);
}
