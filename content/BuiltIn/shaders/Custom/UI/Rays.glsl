#blend alpha
// A piece of night with rays of the image's colour from its middle, gone at its edge.
void main()
{
    vec2 place = uv * 2.0 - 1.0;
    float far = length(place), near = max(1.0 - far * 1.7, 0.0);
    float ray = 0.3 + 0.7 * smoothstep(-0.25, 0.25, sin(atan(place.y, place.x) * 16.0));
    fragment = graphic();
    fragment.rgb = mix(vec3(0.055, 0.043, 0.165), fragment.rgb, 0.9 * ray * near * near);
    fragment.a *= 1.0 - smoothstep(0.3, 1.0, far);
}
