// Bulbs above the pins that light up one after the other, from the middle outwards.
void main()
{
    float lit = 0.5 + 0.5 * cos(15.708 * abs(world.x) - Clock.x * 5.0);
    fragment = vec4(surface().rgb * mix(0.3, 1.0, smoothstep(0.3, 0.8, lit)), 1.0);
}
