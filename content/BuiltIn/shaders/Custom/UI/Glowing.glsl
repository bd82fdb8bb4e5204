#blend alpha
// A box with a round glow over its colours: as one around a disc that lies over it, without drawing twice.
// With the value "_KeepsOpacity" its material lets the box hide what is behind it.
uniform vec4 _GlowColor = vec4(0.0);
uniform vec4 _GlowPlace = vec4(0.0, 0.0, 1.0, 1.0);  // from the middle; z: radius of the disc; w: blur
void main()
{
    vec2 middle = Box[0].xy + 0.5 * Box[0].zw + _GlowPlace.xy;
    float outside = length(local - middle) - _GlowPlace.z;
    fragment = graphic();
    float light = _GlowColor.a * (1.0 - smoothstep(-_GlowPlace.w, _GlowPlace.w, outside));
    fragment.rgb = mix(fragment.rgb, _GlowColor.rgb, light);
}
