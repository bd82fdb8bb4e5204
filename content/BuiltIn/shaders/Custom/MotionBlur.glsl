uniform float _motionBlurPower = 0.0;
uniform float _motionBlurOffset = 0.001;    // of the screen, from one look to the next at full power
uniform float _motionBlurScreenFade = 0.2;  // around the middle, where things hardly move, it stays sharp
uniform int _CopyFrameMipCount = 1;
uniform sampler2D _CopyFrame;               // the frame before
void main()
{
    vec2 fromMiddle = uv - 0.5;
    float strength = _motionBlurPower * smoothstep(_motionBlurScreenFade * 0.5, 0.7, length(fromMiddle));
    vec4 seen = texture(_MainTex, uv);
    for (int i = 1; i < 8; ++i)
        seen += texture(_MainTex, uv - fromMiddle * float(i) * strength * _motionBlurOffset * 12.0);
    vec4 before = textureLod(_CopyFrame, uv, min(strength, float(_CopyFrameMipCount - 1)));
    fragment = mix(seen / 8.0, before, 0.2 * clamp(strength, 0.0, 1.0));
}
