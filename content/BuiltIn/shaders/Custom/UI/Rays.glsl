#blend alpha
// A piece of night with rays of the image's colour from a light in its middle, gone at its edge.
void main()
{
    vec2 place = uv * 2.0 - 1.0;
    float far = length(place), near = max(1.0 - far * 1.7, 0.0);
    float ray = 0.25 + 0.75 * smoothstep(-0.2, 0.2, sin(atan(place.y, place.x) * 14.0));
    fragment = graphic();
    vec3 light = mix(fragment.rgb, vec3(1.0), 0.5);
    fragment.rgb = mix(vec3(0.07, 0.03, 0.2), fragment.rgb, 0.95 * ray * near);
    fragment.rgb = mix(fragment.rgb, light, 0.7 * exp(-220.0 * far * far));
    fragment.a *= 1.0 - smoothstep(0.3, 1.0, far);
}
