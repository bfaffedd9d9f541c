// The picture is white with the glyphs in its alpha.
void main() {
    result = multipliedTint * texture(_MainTex, uv).a;
}
