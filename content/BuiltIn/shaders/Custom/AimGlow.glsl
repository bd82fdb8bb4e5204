#blend add
uniform float _Power = 0.0; // 0 to 1
void main() { fragment = surface() * vec4(1.0, 1.0, 1.0, _Power * (0.8 + 0.2 * sin(Clock.x * 5.0))); }
