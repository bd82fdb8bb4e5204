uniform float _Blur = 1.0; // pixels from one look to the next
void main()
{
    const float SHARES[5] = float[](0.227027, 0.194595, 0.121622, 0.054054, 0.016216);
    vec2 way = vec2(0.0, _Blur * _MainTex_Size.w);
    fragment = texture(_MainTex, uv) * SHARES[0];
    for (int i = 1; i < 5; ++i)
        fragment += (texture(_MainTex, uv + way * float(i)) + texture(_MainTex, uv - way * float(i))) * SHARES[i];
}
