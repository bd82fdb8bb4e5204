#blend alpha
uniform float _GrayscaleAmount = 1.0; // 0 leaves the colours
void main()
{
    fragment = graphic();
    fragment.rgb = mix(fragment.rgb, vec3(dot(fragment.rgb, vec3(0.299, 0.587, 0.114))), _GrayscaleAmount);
}
