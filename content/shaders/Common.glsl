// Comes in front of every fragment shader. Colours that go out are multiplied by their alpha; so are those of pictures,
// unless STRAIGHT is defined.
precision mediump float;

uniform sampler2D _MainTex;

in highp vec2 uv;  // the place in the main texture
in vec4 tint;      // not multiplied
in vec4 multipliedTint;

out vec4 result;

vec4 multiplied(vec4 color) {
    return vec4(color.rgb * color.a, color.a);
}

vec4 mainPicture(highp vec2 at) {
#ifdef STRAIGHT
    return multiplied(texture(_MainTex, at));
#else
    return texture(_MainTex, at);
#endif
}

vec4 over(vec4 top, vec4 below) {
    return top + below * (1.0 - top.a);
}

// From 0 at `low` to 1 at `low + width`.
float band(highp float value, highp float low, highp float width) {
    return clamp((value - low) / max(width, 0.0001), 0.0, 1.0);
}
