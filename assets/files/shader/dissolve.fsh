// The picture burns away while the threshold goes from 0 to 1, first where the map is dark.
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
varying lowp vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D _DissolveMap;
uniform float _DissolveThreshold;
uniform vec4 _Color;  // of what has gone

const float kEdge = 0.14;  // how much of the way a point burns

void main() {
    vec4 picture = texture2D(u_texture, v_texCoord) * v_color;
    float start = _DissolveThreshold * (1.0 + kEdge) - kEdge;
    float left = clamp((texture2D(_DissolveMap, v_texCoord).r - start) / kEdge, 0.0, 1.0);
    vec4 burning = vec4(mix(vec3(1.0, 0.45, 0.1), vec3(1.0, 0.9, 0.5), left), 1.0) * picture.a;
    vec4 gone = _Color * picture.a;
    gl_FragColor = left < 0.5 ? mix(gone, burning, 2.0 * left) : mix(burning, picture, 2.0 * left - 1.0);
}
