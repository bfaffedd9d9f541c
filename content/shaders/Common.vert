// The vertex half of every shader that has none of its own.
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 color;

uniform vec4 _View;          // from the world to the target: scale and offset
uniform vec4 _MainTexPlace;  // scale and offset
uniform vec4 _TargetSize;    // in pixels
uniform float PixelSnap;

out highp vec2 uv;
out vec4 tint;
out vec4 multipliedTint;

void main() {
    uv = place * _MainTexPlace.xy + _MainTexPlace.zw;
    tint = color;
    multipliedTint = vec4(color.rgb * color.a, color.a);
    vec2 at = position * _View.xy + _View.zw;
    if (PixelSnap > 0.0) {
        vec2 pixels = _TargetSize.xy * 0.5;
        at = floor(at * pixels + 0.5) / pixels;
    }
    gl_Position = vec4(at, 0.0, 1.0);
}
