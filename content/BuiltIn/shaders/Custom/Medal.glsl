// A round medal: the middle of the picture, within a golden rim.
#blend alpha
const float RIM = 0.8; // The share of the medal that is picture.

void main()
{
    vec2 place = uv * 2.0 - 1.0;
    float away = length(place), soft = fwidth(away);
    ivec2 size = textureSize(_MainTex, 0);
    vec2 shown = place / RIM * min(vec2(size.yx) / vec2(size), 1.0) * 0.5 + 0.5;
    vec3 picture = texture(_MainTex, shown * _MainTex_ST.xy + _MainTex_ST.zw).rgb;
    vec3 gold = mix(vec3(0.93, 0.56, 0.09), vec3(1.0, 0.91, 0.52), smoothstep(-0.7, 0.9, place.y - place.x * 0.4));
    float opacity = surface().a * (1.0 - smoothstep(1.0 - soft * 1.5, 1.0, away));
    fragment = vec4(mix(picture, gold, smoothstep(RIM - soft, RIM, away)), opacity);
}
