// As SDFFont, with a shadow beside the glyph in place of the glow around it.
uniform highp mat4 _EdgeParams;  // row 3: from a place to the one that throws its shadow there
uniform highp vec4 _MainTexPlace;
uniform vec4 _EffectColor;

void main() {
    highp vec2 caster = uv + vec2(_EdgeParams[0][3], _EdgeParams[1][3]) * _MainTexPlace.xy;
    vec4 glyph = vec4(tint.rgb, 1.0) * band(texture(_MainTex, uv).a, _EdgeParams[0][0], _EdgeParams[2][0]);
    vec4 shadow = multiplied(_EffectColor) * band(texture(_MainTex, caster).a, _EdgeParams[0][1], _EdgeParams[2][1]);
    result = over(glyph, shadow) * tint.a;
}
