uniform sampler2D _CameraDepthTexture;
void main() { fragment = vec4(texture(_CameraDepthTexture, uv).rrr, 1.0); }
