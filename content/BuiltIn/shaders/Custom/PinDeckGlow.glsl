#blend add
uniform float _BallImpact = 0.0; // 0 to 1
void main() { fragment = surface() * vec4(1.0, 1.0, 1.0, _BallImpact * 0.8); }
