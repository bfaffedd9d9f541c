// A picture without holes, whatever its alpha says.
void main() {
    result = vec4(texture(_MainTex, uv).rgb, 1.0) * multipliedTint;
}
