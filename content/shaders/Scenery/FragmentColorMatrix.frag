// Each column of _fc0 tells how much of red, green, blue and alpha goes into one channel; _fc4 is added.
uniform mat4 _fc0;
uniform vec4 _fc4;

void main() {
    vec4 color = mainPicture(uv);
    color.rgb /= max(color.a, 0.0001);
    result = multiplied(clamp(color * _fc0 + _fc4, 0.0, 1.0));
}
