// Softens a whole picture: two rings of samples around the middle.
uniform highp float _BlurAmount;  // the outer ring's radius, as a part of the picture's width

void main() {
    const int STEPS = 8;
    highp vec2 size = vec2(textureSize(_MainTex, 0));
    highp vec2 radius = _BlurAmount * vec2(1.0, size.x / size.y);
    vec4 sum = texture(_MainTex, uv) * 4.0;
    for (int i = 0; i < STEPS; ++i) {
        highp float angle = 6.2831853 * float(i) / float(STEPS);
        highp vec2 direction = vec2(cos(angle), sin(angle)) * radius;
        sum += texture(_MainTex, uv + direction * 0.5) * 2.0 + texture(_MainTex, uv + direction);
    }
    result = sum / (4.0 + 3.0 * float(STEPS));
}
