// A line around each glyph. The quad is wider than the glyph by the line; so the vertex colours tell where in the picture
// the glyph lies, and nothing beyond is taken for part of it. With the two corners exchanged, there is no line.
uniform vec4 _Color;
uniform vec4 _Outline;
uniform highp vec4 _OutlineSize;  // the line's width in the picture, for x and y

float glyphAt(highp vec2 at) {
    highp vec2 inside = step(min(tint.xy, tint.zw), at) * step(at, max(tint.xy, tint.zw));
    return texture(_MainTex, at).a * inside.x * inside.y;
}

void main() {
    const int STEPS = 12;
    float line = 0.0;
    for (int i = 0; i < STEPS && tint.x < tint.z; ++i) {
        highp float angle = 6.2831853 * float(i) / float(STEPS);
        highp vec2 direction = vec2(cos(angle), sin(angle)) * _OutlineSize.xy;
        line = max(line, max(glyphAt(uv + direction), glyphAt(uv + direction * 0.5)));
    }
    vec4 glyph = vec4(_Color.rgb, 1.0) * glyphAt(uv);
    result = over(glyph, multiplied(_Outline) * line) * _Color.a;
}
