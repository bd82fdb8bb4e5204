#blend alpha
// A word that comes up to a third only, and is read all the same: pale green letters in their dark edge.
void main()
{
    fragment = graphic();
    float bright = smoothstep(0.55, 0.85, max(fragment.r, max(fragment.g, fragment.b)));
    fragment.rgb *= mix(vec3(1.0), vec3(0.62, 0.95, 0.72), bright);
    fragment.a = min(2.7 * fragment.a, 1.0);
}
