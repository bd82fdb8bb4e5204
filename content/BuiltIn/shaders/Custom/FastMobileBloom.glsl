uniform vec4 _ThresholdParams = vec4(1.0, -0.5, 0.0, 0.0); // brightness times x, plus y, is what glows
uniform float _Spread = 1.0;                               // pixels from one look to the next
uniform float _BloomIntensity = 1.0;
uniform sampler2D _BloomTex;

vec4 around()
{
    vec2 far = _MainTex_Size.zw * _Spread;
    return (texture(_MainTex, uv + far) + texture(_MainTex, uv - far) + texture(_MainTex, uv + vec2(far.x, -far.y))
            + texture(_MainTex, uv + vec2(-far.x, far.y))) * 0.25;
}
#pass
void main()
{
    vec4 seen = around();
    float brightness = max(seen.r, max(seen.g, seen.b));
    fragment = seen * max(brightness * _ThresholdParams.x + _ThresholdParams.y, 0.0) / max(brightness, 0.001);
}
#pass
void main() { fragment = around(); }
#pass
void main() { fragment = around(); }
#pass
void main() { fragment = texture(_MainTex, uv) + texture(_BloomTex, uv) * _BloomIntensity; }
