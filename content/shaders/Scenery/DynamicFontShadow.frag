// A shadow beside each glyph, thrown by what lies _OutlineSize away in the picture.
uniform vec4 _Outline;
uniform highp vec4 _OutlineSize;

void main() {
    vec4 glyph = vec4(tint.rgb, 1.0) * texture(_MainTex, uv).a;
    vec4 shadow = multiplied(_Outline) * texture(_MainTex, uv + _OutlineSize.xy).a;
    result = over(glyph, shadow) * tint.a;
}
