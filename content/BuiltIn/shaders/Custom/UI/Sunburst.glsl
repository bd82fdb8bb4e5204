#blend alpha
// Rays of the image's colour from its middle, weaker the farther they reach, and gone at its edge.
void main()
{
    vec2 place = uv * 2.0 - 1.0;
    float far = length(place), wave = sin(atan(place.y, place.x) * float(SUNBURST_RAYS));
    fragment = graphic();
    fragment.a *= smoothstep(-0.08, 0.08, wave) * (1.0 - smoothstep(0.1, 1.0, far));
}
