// Five samples in a row. TINT keeps only the shape, in one colour.
uniform highp vec4 _vc4;  // from the middle to the first and to the second sample on one side
uniform vec4 _fc0;        // weights of the middle, the first and the second
#ifdef TINT
uniform vec4 _Color;
#endif

void main() {
    vec4 color = texture(_MainTex, uv) * _fc0.x;
    color += (texture(_MainTex, uv + _vc4.xy) + texture(_MainTex, uv - _vc4.xy)) * _fc0.y;
    color += (texture(_MainTex, uv + _vc4.zw) + texture(_MainTex, uv - _vc4.zw)) * _fc0.z;
#ifdef TINT
    color = vec4(_Color.rgb, 1.0) * min(color.a * _Color.a, 1.0);
#endif
    result = color;
}
