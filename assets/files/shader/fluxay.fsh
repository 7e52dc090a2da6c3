// A light that runs over the picture again and again. It belongs to the screen and not to the
// picture, whose texture may hold many more.
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
varying lowp vec4 v_color;
varying vec2 v_texCoord;
uniform float act_time;  // seconds, which start again after 5

const float kDistance = 900.0;  // between two lights, in pixels
const float kWidth = 45.0;
const float kSpeed = 2.0 * kDistance / 5.0;

void main() {
    vec4 picture = texture2D(u_texture, v_texCoord) * v_color;
    float way = gl_FragCoord.x + 0.5 * gl_FragCoord.y - kSpeed * act_time;
    float light = 1.0 - smoothstep(0.0, kWidth, abs(mod(way, kDistance) - kWidth));
    gl_FragColor = picture + vec4(vec3(0.6, 0.6, 0.5) * light * picture.a, 0.0);
}
