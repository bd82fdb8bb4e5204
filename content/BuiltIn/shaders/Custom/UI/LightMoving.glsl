#blend alpha
uniform vec4 _LightProgress = vec4(-1.0, 0.5, 0.0, 0.0); // x: how far the band has come; y: its strength
void main()
{
    fragment = graphic();
    float away = abs((uv.x + uv.y) * 0.5 - mix(-0.2, 1.2, _LightProgress.x));
    fragment.rgb += (1.0 - smoothstep(0.0, 0.15, away)) * _LightProgress.y;
}
