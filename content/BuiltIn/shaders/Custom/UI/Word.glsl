#blend alpha
// Letters lit from above: nearly white there, in their own colour below. Their dark edge stays as it is.
void main()
{
    fragment = graphic();
    float bright = smoothstep(0.55, 0.85, max(fragment.r, max(fragment.g, fragment.b)));
    fragment.rgb += (1.0 - fragment.rgb) * bright * 0.85 * smoothstep(-60.0, 90.0, local.y);
}
