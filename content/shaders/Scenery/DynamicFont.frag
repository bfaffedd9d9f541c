// The picture is white with the glyphs in its alpha.
void main() {
    result = multiplied(tint) * texture(_MainTex, uv).a;
}
