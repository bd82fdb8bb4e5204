#blend alpha
// A ribbon of the image's colour with bright hems, darker to its foot and gone at both ends.
uniform vec4 _Tint = vec4(1.0); // for an image whose own colour is set by the game
void main()
{
    vec2 place = uv * 2.0 - 1.0;
    float hem = smoothstep(0.84, 0.88, abs(place.y)) * (1.0 - smoothstep(0.94, 0.98, abs(place.y)));
    fragment = graphic();
    fragment.rgb *= _Tint.rgb * (0.8 + 0.2 * place.y);
    fragment.rgb = mix(fragment.rgb, vec3(1.0), 0.8 * hem);
    fragment.a *= (1.0 - smoothstep(0.94, 0.98, abs(place.y))) * (1.0 - smoothstep(0.75, 1.0, abs(place.x)));
}
