#blend alpha
// A box with rays of light that turn over its colours: as "Custom/UI/Sunburst" over it, without drawing twice.
// With the value "_KeepsOpacity" its material lets the box hide what is behind it.
uniform vec4 _RayColor = vec4(0.0);
uniform vec4 _RayPlace = vec4(0.0, 0.0, 1.0, 0.0);  // from the middle of its upper edge, down; z: how far they reach
void main()
{
    vec2 middle = vec2(Box[0].x + 0.5 * Box[0].z + _RayPlace.x, Box[0].y + Box[0].w - _RayPlace.y);
    vec2 place = (local - middle) / _RayPlace.z;
    float far = length(place), wave = sin((atan(place.y, place.x) + 0.1 * Clock.x) * float(SUNBURST_RAYS));
    fragment = graphic();
    float light = _RayColor.a * smoothstep(-0.08, 0.08, wave) * (1.0 - smoothstep(0.1, 1.0, far));
    fragment.rgb = mix(fragment.rgb, _RayColor.rgb, light);
}
