// What the player does not have yet, or cannot use now.
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D u_texture;
varying lowp vec4 v_color;
varying vec2 v_texCoord;

void main() {
    vec4 picture = texture2D(u_texture, v_texCoord) * v_color;
    gl_FragColor = vec4(vec3(dot(picture.rgb, vec3(0.3, 0.59, 0.11))), picture.a);
}
