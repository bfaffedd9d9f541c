// Glyphs by the distance to their edge, which is 0.5 on it and grows inwards. A glow may surround them.
uniform highp mat4 _EdgeParams;  // row 0: low, high and width of the glyph's edge; row 1: of the glow's
uniform vec4 _EffectColor;

void main() {
    highp float distance = texture(_MainTex, uv).a;
    vec4 glyph = vec4(tint.rgb, 1.0) * band(distance, _EdgeParams[0][0], _EdgeParams[2][0]);
    vec4 glow = multiplied(_EffectColor) * band(distance, _EdgeParams[0][1], _EdgeParams[2][1]);
    result = over(glyph, glow) * tint.a;
}
