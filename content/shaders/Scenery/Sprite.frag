// SPLIT_ALPHA takes the alpha from a second picture; GRAYSCALE leaves only the brightness.
#ifdef SPLIT_ALPHA
uniform sampler2D _AlphaTex;
#endif

void main() {
#ifdef SPLIT_ALPHA
    vec4 color = multiplied(vec4(texture(_MainTex, uv).rgb, texture(_AlphaTex, uv).r));
#else
    vec4 color = mainPicture(uv);
#endif
    color *= multipliedTint;
#ifdef GRAYSCALE
    color.rgb = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
#endif
    result = color;
}
