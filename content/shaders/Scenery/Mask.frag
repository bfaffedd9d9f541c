// Only the stencil takes it: what isn't clear leaves its id there.
void main() {
    if (texture(_MainTex, uv).a * tint.a < 0.004) {
        discard;
    }
    result = vec4(0.0);
}
